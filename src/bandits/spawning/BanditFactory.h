#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditNpcContext.h"
#include "core/services/Services.h"
#include "units/bars/BanditFeatureFlags.h"

namespace Vantor {

class Bandit;
struct BanditConfig;
class HealthBarView;

// Builds a bandit from a pooled character and takes it apart again, for BanditsNpcService.
class BanditFactory final : public Owner, public IService {
public:
    // Fills in the character, the behaviour and the level. The behaviour does not run yet.
    BanditNpcContext Instantiate(const Character& prefab, const BanditConfig& config, const Pose& pose, int level, bool hasHitRewards,
        bool isBoss, const NpcModifierConfigList& modifierConfigs);
    void Destroy(BanditNpcContext& context); // after its unit was removed

    static int GetBanditCombatPower(const BanditConfig& config, int level);
    static float GetBanditHealth(const BanditConfig& config, int level);
    static BanditFeatureFlags CreateFeatureFlags(const BanditConfig& config, bool isBoss);

private:
    static Own<IBanditNpcBehaviour> CreateBanditBehaviour(Character& character, const BanditConfig& config);
    static HealthBarView& CreateHealthBar(Bandit& bandit, int level, BanditFeatureFlags featureFlags);
};

} // namespace Vantor
