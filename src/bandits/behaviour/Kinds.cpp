/*
 * Registers the configs, content and component of bandit moves and perks, and the services behind
 * the perks, in two separate calls.
 */
#include "bandits/behaviour/Kinds.h"

#include "bandits/behaviour/guns/SniperDamageAnimationFeedback.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "bandits/behaviour/moves/NpcAttackStateFactory.h"
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"
#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "combat/weapons/SniperLineView.h"
#include "combat/weapons/WeaponView.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddBanditBehaviourKinds() {
    // The first type in a call is the common base, and the rest are the concrete kinds listed
    // under it. A new move config belongs in this list, a new perk config in the next one.
    AddKinds<NpcAttackStateConfig, DashNpcAttackStateConfig, AoeNpcAttackStateConfig, AcidShotsNpcAttackStateConfig,
        ArenaAttackNpcStateConfig, ShootNpcAttackStateConfig, MeleeNpcAttackStateConfig, GrenadeNpcAttackStateConfig,
        ArcShootNpcAttackStateConfig, ArcShotgunNpcAttackStateConfig>();
    AddKinds<NpcModifierConfig, FireAuraNpcModifierConfig, VampirismNpcModifierConfig, ToxicNpcModifierConfig, LavaNpcModifierConfig,
        MultiShootModifierConfig, BerserkNpcModifierConfig>();
    AddKinds<Content, NpcAttackStatesCollection, NpcModifierConfigPool>();
    AddKinds<Component, SniperDamageAnimationFeedback>();
}

void AddBanditBehaviourServices(ServiceMakers& makers) {
    // MovementState and PointsWalkNpcState ask for this service in Init, so it must be available
    // before a bandit's states are initialized.
    makers.Add<NpcModifiersService>();
    makers.Add<NpcModifierConfigProvider>();
}

} // namespace Vantor
