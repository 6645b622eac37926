/*
 * Checks the quest steps that bring a vehicle or cargo somewhere, and the step that unlocks a
 * district with its businesses. CheckDelivery tries the step as each of these kinds and reports
 * through the helpers of StoryChecker. NeedFree, NeedLayout and AwaitSegment, defined in
 * FightRules.cpp, read and change what earlier steps left behind, so steps have to arrive in story
 * order.
 */
#include "activities/deliveries/CargoDeliveryService.h"
#include "activities/deliveries/DeliveryPoints.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "checks/story/StoryChecker.h"
#include "quest_steps/deliveries/DeliveryConfigs.h"
#include "quests/business/BusinessAssets.h"
#include "quests/business/BusinessesConfig.h"
#include "story/LastingSteps.h"
#include "vehicles/body/Car.h"
#include "world/props/Pile.h"

namespace Vantor {

void StoryChecker::CheckDelivery(const Step& step) {
    if (const auto* delivery = step.As<TransportDeliveryConfig>()) {
        NeedId("QuestTransportSpawnPoint", delivery->TransportPointID);
        NeedWalkable(delivery->Position, "bay");
    }
    if (const auto* theft = step.As<TransportDeliveryWithCombatConfig>()) {
        NeedId("QuestTransportSpawnPoint", theft->TransportId);
        NeedWalkable(theft->TargetPosition, "bay");
        NeedFree(theft->AreaId);
        Need(theft->ExitDistance > 0, "needs a distance at which the bandits get out");
        const BattleAreaActivity* activity = NeedLayout(theft->AreaId, theft->LayoutIndex);
        // NeedLayout has already reported a missing area or a wrong index. The range is tested
        // again because it returns the activity even then, and GetGroups needs a valid index.
        if (activity && theft->LayoutIndex >= 0 && theft->LayoutIndex < activity->LayoutCount()) {
            size_t count = 0;
            // Points are added up over all groups, so two groups with one bandit each are enough.
            for (const auto& group : activity->GetGroups(theft->LayoutIndex)) count += group->Points().size();
            Need(count >= 2, "needs two bandits or more");
        }
    }
    if (const auto* cargo = step.As<CargoDeliveryConfig>()) {
        // Not only a test: it also marks the segment as awaited, which frees its battle area for
        // later steps.
        AwaitSegment(cargo->WaitForBattleAreaCompletionConfig.Id);
        // A missing pile counts as too small, so a car without a trunk pile is reported too.
        auto holdsCargo = [&](const Pile* pile) { return pile && pile->GetTotalItemsAmount() >= cargo->RequiredTransferAmount; };
        if (const auto* van = NeedThing(cargo->StartPointId, &QuestTransportSpawnPoint::Id))
            Need(holdsCargo(van->CarPrefab().GetObject().FindDown<Pile>(Inactive::Include)), "needs a car whose trunk holds its cargo");
        Need(holdsCargo(Content::Only<CargoDeliveryAssets>().SimplePilePrefab), "needs a pile that holds its cargo");
        Need(cargo->TransferAmount > 0, "needs an amount to carry");
        std::vector<CargoDeliverySourcePoint*> sources = All<CargoDeliverySourcePoint>();
        Need(sources.size() == 1, "needs one cargo point");
        // Runs for any number of points, so when there are several, each one's distance is still
        // checked.
        for (const CargoDeliverySourcePoint* source : sources)
            Need(
                Distance(source->GetObject().Position(), source->PilePosition()) <= cargo->MaxDistanceToCar, "needs its pile near the car");
    }
    if (const auto* unlock = step.As<UnlockDistrictConfig>())
        for (const std::string& id : unlock->BusinessIdValues) {
            const auto& businesses = Content::Only<BusinessesConfig>();
            Need(businesses.Has({id}), Format("names {0}, which is no business", id));
            Need(Content::Only<BusinessAssets>().IdBindings.Contains(id), Format("needs a {0} in BusinessAssets", id));
            NeedId("BusinessSpotView", id);
            // GetBinding is asked only for a known id; an unknown one has been reported above. The
            // steps of the business are then checked as a side quest.
            if (businesses.Has({id})) CheckSideQuest(id, "the business " + id, businesses.GetBinding({id}).SegmentConfigs);
        }
}

} // namespace Vantor
