/*
 * Registers the talent module's concrete classes under the base or tag they belong to, and hands
 * its two services to the given makers. A new feature kind goes into the IFeature list.
 */
#include "economy/talents/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "economy/talents/TalentBonusRewardService.h"
#include "economy/talents/TalentFeatures.h"
#include "economy/talents/TalentsService.h"
#include "economy/talents/UITalentsScreenView.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddTalentKinds() {
    AddKinds<IFeature, FakeTalent, GiveBonusResourceReward, IncreaseResourceDamage, PlayerStatModificator, UnlockTalentSkill>();
    // ICondition is merely a tag: ResourceCondition does not derive from it.
    AddKinds<ICondition, ResourceCondition>();
    AddKinds<Content, TalentsAssets, TalentsConfig>();
    AddKinds<Component, UITalentElement, UITalentsScreenView>();
}

void AddTalentServices(ServiceMakers& makers) {
    makers.Add<TalentBonusRewardService>();
    makers.Add<TalentsService>();
}

} // namespace Vantor
