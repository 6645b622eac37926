#pragma once

#include "combat/hazards/HazardConfigs.h"
#include "core/pools/SceneObjectPool.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

class UnitService;

struct DamageOverTimeStartContext {
    DamageOverTimeConfig Config;
    Ref<Character> Source, Receiver;
};

// Runs the poisons and burns that stick to characters, and spreads the contagious ones among enemies.
class DamageOverTimeService final : public Owner, public IService, public IUpdate {
public:
    using EffectType = DamageOverTimeEffectType;
    using OverlapType = DamageOverTimeOverlapType;

    void AddDot(const DamageOverTimeStartContext& start); // refreshes a run of the same kind if both are Replace
    void AddContagiousDot(
        const DamageOverTimeStartContext& start, float contagiousRadius, float contagiousDamage, float contagiousLifeTime);

    int RunCount() const { return static_cast<int>(_contexts.size()); }

    void OnUpdate() override;

private:
    struct Contagion {
        float Radius = 0; // m; 0: the run does not spread
        float Damage = 0, LifeTime = 0; // of the runs it starts
        uint32_t UniqueId = 0; // shared by all runs that come from one first victim
    };

    struct RunContext : DamageOverTimeStartContext {
        Contagion Contagious;
        Ref<Object> Effect;
        float TimeElapsed = 0; // s
        bool HasEnded = false;
    };

    struct Contaged {
        Ref<Character> Victim;
        uint32_t UniqueId = 0;
    };

    void StartRun(const DamageOverTimeStartContext& start, const Contagion& contagion);
    bool Tick(size_t index);
    Character* FindContamination(const RunContext& run) const;
    void Contaminate(RunContext run, Character& victim);
    void RemoveEndedRuns();

    Uses<SceneObjectPoolStorage> _pool;
    Uses<UnitService> _unitService;
    std::vector<RunContext> _contexts; // in start order
    std::vector<Contaged> _contaged; // every character that a living contagion has reached
    uint32_t _uniqueId = 0;
};

} // namespace Vantor
