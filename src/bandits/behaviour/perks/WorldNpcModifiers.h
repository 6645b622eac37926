#pragma once

#include "bandits/behaviour/perks/NpcModifier.h"
#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "combat/hazards/NpcModifierAssets.h"
#include "core/pools/SceneObjectPool.h"

namespace Vantor {

// Shows a perk's aura on its bandit. Multi-shot and berserk need nothing more: the states get their numbers from the service.
class AuraNpcModifier : public INpcModifier {
public:
    AuraNpcModifier(const std::string& assetId, Character& character, const Object& auraPrefab)
        : _character(character), _assetId(assetId), _auraPrefab(auraPrefab) {}

    const std::string& AssetId() const override { return _assetId; }

    void Init() override { _characterAura = _pool->Pop(_auraPrefab, _character->GetObject()); }

    void Destroy() override {
        if (_characterAura) _pool->Push(*_characterAura);
    }

protected:
    static const NpcModifierAssets& Assets() { return Content::Only<NpcModifierAssets>(); }

    Uses<SceneObjectPoolStorage> _pool;
    Ref<Character> _character;

private:
    const std::string& _assetId;
    const Object& _auraPrefab;
    Ref<Object> _characterAura;
};

// Burns the player inside a ring around the bandit, calm or not.
class FireAuraNpcModifier final : public AuraNpcModifier {
public:
    FireAuraNpcModifier(const FireAuraNpcModifierConfig& config, Character& character, NpcModifierDamageCollector& collector)
        : AuraNpcModifier(config.AssetId, character, *Assets().FireCharacterAura), _config(config), _damageCollector(collector) {}

    void Init() override;
    void Update() override;
    void Destroy() override;

private:
    const FireAuraNpcModifierConfig& _config;
    NpcModifierDamageCollector& _damageCollector;
    Ref<Object> _fireAreaView;
    double _lastDamageTime = 0; // game time
};

// A bullet hit may send an orb back to the bandit, which heals it on arrival.
class VampirismNpcModifier final : public AuraNpcModifier {
public:
    VampirismNpcModifier(const VampirismNpcModifierConfig& config, Character& character)
        : AuraNpcModifier(config.AssetId, character, *Assets().VampireCharacterAura), _config(config) {}

    void OnHit(IUnitView& target, float damageValue, DamageType damageType) override;
    void Destroy() override;

private:
    float CalculateHealValue(float damageValue) const;
    Routine OrbRoutine(Ref<Object> orb, float heal);

    const VampirismNpcModifierConfig& _config;
    OrderedMap<Ref<Object>, RoutineHandle> _projectileRoutines; // by orb in flight
};

// Leaves toxic puddles along the bandit's way.
class ToxicNpcModifier final : public AuraNpcModifier {
public:
    ToxicNpcModifier(const ToxicNpcModifierConfig& config, Character& character)
        : AuraNpcModifier(config.AssetId, character, *Assets().ToxicCharacterAura), _config(config) {}

    void Update() override;

private:
    const ToxicNpcModifierConfig& _config;
    Vector3 _lastPos; // of the last puddle
};

// While the bandit fights it throws lava around itself. A drop lands even if the bandit dies meanwhile.
class LavaNpcModifier final : public AuraNpcModifier {
public:
    LavaNpcModifier(const LavaNpcModifierConfig& config, Character& character)
        : AuraNpcModifier(config.AssetId, character, *Assets().LavaCharacterAura), _config(config) {}

    void Init() override;
    void Update() override;

private:
    Vector3 CalculateEndProjectilePosition(Vector3 startPosition) const;

    const LavaNpcModifierConfig& _config;
    double _lastSpawnTime = 0; // game time
};

} // namespace Vantor
