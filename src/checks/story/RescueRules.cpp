/*
 * Rejects taxi and rescue steps that could not be finished in this level. The lambdas state the
 * demands that several kinds of step share, and each block applies them to one kind of config,
 * together with the segment, layout and spawn point ids it names. A failed demand is reported and
 * the checking goes on, so one step can bring up several problems.
 */
#include "activities/taxi/TaxiPoints.h"
#include "checks/story/StoryChecker.h"
#include "platform/navigation/NavAgent.h"
#include "quest_steps/rescues/RescueConfigs.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "quests/world/QuestTransportSpawnPoint.h"

namespace Vantor {

void StoryChecker::CheckPassengers(const Step& step) {
    auto needWalker = [this](const Character* prefab) {
        // An unset PassengerPrefab arrives here as null and fails the demand instead of being
        // dereferenced.
        Need(prefab && prefab->GetObject().Find<NavAgent>(), "needs a captive who can walk");
    };
    auto needRide = [this](const PassengerConfig& passenger) {
        Need(passenger.Health > 0 && passenger.MinCarSpeed > 0, "needs a passenger with Health and MinCarSpeed above 0");
    };
    auto needReach = [this](float distance) { Need(distance > 0, "needs a FreeDistance above 0"); };
    auto needExit = [this](Vector3 place, Vector3 angles) {
        Need(_level.HasRoomToGetOut({place, FromEuler(angles)}), "needs 7 m free to the right of its target");
    };

    if (const auto* taxi = step.As<DriveTaxiConfig>()) {
        NeedId("QuestTransportSpawnPoint", taxi->TransportId);
        needRide(taxi->BasicConfig);
        Need(!All<TaxiPassengerPoint>().empty() && !All<TaxiTargetPoint>().empty(), "needs a passenger point and a target point");
    }
    if (const auto* rescue = step.As<KillBanditsAndRescueSimpleConfig>()) {
        AwaitSegment(rescue->ActivityId);
        needReach(rescue->FreeDistance);
        NeedWalkable(rescue->FinalPosition, "target");
        needWalker(rescue->FollowerConfig.PassengerPrefab.value_or(nullptr));
        if (rescue->HasDialog) NeedId("QuestNpcSpawnPoint", rescue->NpcSpawnPointId);
    }
    if (const auto* rescue = step.As<KillBanditsAndRescueConfig>()) {
        AwaitSegment(rescue->Id);
        needReach(rescue->FreeDistance);
        NeedLayout(rescue->ActivityId, 0);
        needWalker(rescue->FollowerConfig.PassengerPrefab.value_or(nullptr));
        needRide(rescue->FollowerConfig);
        needExit(rescue->BringPoint, rescue->BringRotation);
        NeedWalkable(rescue->RescuePosition, "captive");
        if (rescue->HasDialog) NeedId("QuestNpcSpawnPoint", rescue->NpcSpawnPointId);
        // The spawn point is looked up only when NeedCallTransport is off; otherwise TransportId
        // may hold anything.
        if (!rescue->NeedCallTransport) NeedId("QuestTransportSpawnPoint", rescue->TransportId);
    }
    if (const auto* rescue = step.As<KillBanditsAndRescueShortConfig>()) {
        AwaitSegment(rescue->Id);
        needReach(rescue->FreeDistance);
        NeedLayout(rescue->Id, 0);
        Need(rescue->MinCarSpeed > 0, "needs a MinCarSpeed above 0");
        needExit(rescue->FinalPointPosition, rescue->FinalPointRotation);
        const auto* member = NeedThing(rescue->NpcSpawnPointId, &QuestNpcSpawnPoint::Id);
        const auto* car = NeedThing(rescue->CarSpawnPointId, &QuestTransportSpawnPoint::Id);
        // NeedThing has already reported what is absent, and everything below dereferences both.
        if (!member || !car) return;
        needWalker(&member->CharacterPrefab());
        const RescueMemberConfig& team = rescue->RescueTeamConfig;
        Need(team.FollowConfig.RunSpeed > 0 && team.ReturnConfig.Arrives(), "needs a RescueTeamConfig whose member can run and return");
        // The member follows up to MaxFollowDistance and bridges the rest by boarding. With 10 and
        // 3 the reach is 13: a car 12.9 away passes, one at exactly 13 does not.
        float reach = team.MaxFollowDistance + RescueBoardingDistance;
        Need(Distance(member->GetObject().Position(), car->Position()) < reach, "has its car farther away than the member follows");
    }
}

} // namespace Vantor
