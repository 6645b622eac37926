/*
 * Makes the activities known to the rest of the program: their types to the content system, their
 * services to the level's makers. The kinds have to be added before content that names them is
 * loaded, while the services are added for a level. Nothing is created here.
 */
#include "activities/Kinds.h"

#include "activities/battle_areas/BattleAreaFlowService.h"
#include "activities/daily_quests/DailyQuestService.h"
#include "activities/daily_quests/UIDailyQuestsView.h"
#include "activities/deliveries/CargoDeliveryService.h"
#include "activities/deliveries/DeliveryPoints.h"
#include "activities/deliveries/TransportDeliveryService.h"
#include "activities/races/CompetitiveRaceService.h"
#include "activities/races/CompetitiveRaceTrack.h"
#include "activities/races/RaceConfigs.h"
#include "activities/robbery_missions/RobberyMissionsService.h"
#include "activities/street_robbery/StreetRobberyService.h"
#include "activities/taxi/TaxiAssets.h"
#include "activities/taxi/TaxiPoints.h"
#include "activities/taxi/TaxiPointsService.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "world/props/Pile.h"

namespace Vantor {

// In each call the first type is the base under which the others are registered: Component for
// parts of objects, Content for records that are looked up by type.
void AddActivityKinds() {
    AddKinds<Content, TaxiAssets>();
    AddKinds<Component, TaxiPassengerPoint, TaxiTargetPoint, TaxiTransportSpawnPoint>();
    AddKinds<Component, RobberySpawnPoint, SprayRobberyItem, StreetRobberyItem>();
    AddKinds<Component, UIDailyProgress, UIDailyQuestElement, UIDailyQuestHeader, UIDailyQuestsView>();
    AddKinds<Component, CargoDeliveryDestinationView, CargoDeliverySourcePoint, DeliveryTransportSpawnPoint, TransportDeliveryBusinessSpot,
        TransportDeliveryDestinationView, TransportDeliverySpawnPoint>();
    AddKinds<Content, CargoDeliveryAssets>();
    AddKinds<Content, DailyQuestAssets, DailyQuestsConfig, RobberyObjectConfig>();
    AddKinds<Component, RobberyMissionPoint, UIRobberyMissionReward, UIRobberyMissionRewardItem, UIRobberyMissions,
        UIRobberyMissionsElement>();
    AddKinds<Content, RobberyMissionsAssets, RobberyMissionsConfig>();
    AddKinds<Component, CompetitiveRaceTrack, RacePoint, RaceTransportSpawnPoint>();
    // BattleAreaFlowService fetches the single record of this kind when it starts.
    AddKinds<Content, BattleAreaFlowConfig>();
    // What a OneOf<IOneTimeSegmentConfig> in a segment can hold. CreateOneTimeController tests for
    // these same four, so a new kind needs a branch there too, or it gets no controller.
    AddKinds<IOneTimeSegmentConfig, OneTimeBattleAreaConfig, OneTimeSprayGraffitiConfig, OneTimeLootCollectableConfig,
        CompetitiveRaceLocalQuestConfig>();
    AddKinds<Content, CompetitiveRaceConfig>();
    Described<DailyQuestPopupModel>(); // for the diagnostic panel
    Described<StreetRobberyService>(); // for scripts
}

// The setup is not used: every level gets the same services. A service names those it must follow
// in its own ComesAfter, as BattleAreaFlowService does with QuestLineService, which is not added
// here.
void AddActivityServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<TransportDeliveryService>();
    makers.Add<BattleAreaFlowService>();
    makers.Add<CargoDeliveryService>();
    makers.Add<RobberyMissionsService>();
    makers.Add<TaxiPointsService>();
    makers.Add<CompetitiveRaceService>();
    makers.Add<StreetRobberyService>();
    makers.Add<DailyQuestService>();
}

} // namespace Vantor
