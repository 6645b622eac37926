#pragma once

#include "units/character/Character.h"

#include <string>
#include <vector>

namespace Vantor {

// One perk on one bandit, driven by NpcModifiersService.
class INpcModifier : public Owner {
public:
    virtual const std::string& AssetId() const = 0;
    virtual void Init() = 0;
    virtual void Destroy() = 0;

    virtual void Update() {} // once a frame

    virtual void OnHit(IUnitView& /*target*/, float /*damageValue*/, DamageType) {} // every hit that the bandit deals
};

enum class NpcModifierDamageTag { FireAura };

// Gathers the damage of aura perks, so that one kind hurts a unit once per period however many bandits carry it.
class NpcModifierDamageCollector {
public:
    bool TryAdd(NpcModifierDamageTag tag, const DamageContext& ctx, float duration); // s; false: the receiver is still blocked
    void ClearOutdatedRunningDamageEntries();
    void Flush(std::vector<DamageContext>& buffer);

private:
    struct RunningDamageEntry {
        NpcModifierDamageTag Tag;
        Ref<IUnitView> Receiver;
        double StopGameTime;
    };

    std::vector<RunningDamageEntry> _runningDamageEntries;
    std::vector<DamageContext> _damageContexts;
};

} // namespace Vantor
