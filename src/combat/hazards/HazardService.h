#pragma once

#include "combat/hazards/HazardConfigs.h"
#include "core/pools/SceneObjectPool.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/model/Unit.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

namespace Vantor {

class Character;

// One lava or toxic puddle.
struct PuddleHazard {
    HazardType Type = HazardType::None;
    UnitRole Role = UnitRole::None; // of the characters it hurts
    Vector3 Position;
    float Damage = 0, AttackRange = 0, Delay = 0;
    double EndTime = 0; // game time
    Ref<Object> PuddleObject;

    bool CanDamageByDistance(Vector3 position) const { return Dot(position - Position, position - Position) <= AttackRange * AttackRange; }

    bool CanDamageByTime(double currentTime, double lastDamageTime) const { return lastDamageTime + Delay < currentTime; }
};

// Keeps the puddles that lie in the world. Overlapping puddles of one type hurt a character once per delay together.
class HazardService final : public Owner, public IService, public IUpdate {
public:
    // Only the roles Player and Enemy are ever hurt.
    void AddHazardInWorld(const LavaPuddleHazardConfig& config, UnitRole unitRoleMask, Vector3 position);
    void AddHazardInWorld(const ToxicPuddleHazardConfig& config, UnitRole unitRoleMask, Vector3 position);
    void RemoveHazardsFromCharacter(const Character& character); // forgets when it was last hurt

    std::span<const PuddleHazard> Hazards() const { return _hazards; }

    void OnUpdate() override;

private:
    using DamageTimes = std::array<std::optional<double>, 4>; // by HazardType

    template <class Config> void AddPuddle(HazardType type, const Config& config, UnitRole role, Vector3 position, const Object& prefab);
    void RemoveDeadHazards();
    void DamageRole(UnitRole role);
    void TryDamage(const PuddleHazard& hazard, Character& target);

    Uses<SceneObjectPoolStorage> _pool;
    std::vector<PuddleHazard> _hazards;
    OrderedMap<Ref<Character>, DamageTimes> _characterLastDamageTimes;
};

} // namespace Vantor
