#pragma once

#include "core/services/NameOrder.h"

#include <array>
#include <string_view>
#include <vector>

namespace Vantor {

// The order in which receivers are told of a new part. LevelStreamingService refuses a list that lacks a receiver.
inline constexpr std::string_view SceneReceiverOrder[] = {
    "DistrictService",
    "WalkPointService",
    "TrafficNpcService",
    "TrafficTransportService",
    "PropsService",
    "SceneBattleAreaActivities",
    "QuestTransportService",
    "BattleAreaService",
    "ClothShopService",
    "CompetitiveRaceService",
    "ConstructService",
    "HomeService",
    "DirectionAreaService",
    "RoadNavigationService",
    "StreetRobberyService",
    "RobberyMissionsService",
    "TransportDeliveryService",
    "BuildingService",
    "BuildingObjectsService",
    "BuildingLockService",
    "CameraHiddenObjectsService",
    "PlayerService",
    "SceneObjectActivateByIdService",
    "CinematicLodGroupService",
    "TimelineCinematicService",
    "IDebugBanditSpawnerService",
    "BusinessSpotService",
    "CameraAnchorService",
    "CollectablesSpawnService",
    "FarmService",
    "GoldBatService",
    "WeaponCollectablesService",
    "ResourceRewardedCollectablesService",
    "MotorbikeRewardedService",
    "BezierSplineInitter",
    "HeavyFarmService",
    "CameraPresentationService",
    "DoorEntranceService",
    "QuestWorldBlockerService",
    "DayNightCycle",
    "QuestNpcService",
};

// What matters in that order.
inline constexpr NamePair SceneReceiverPairs[] = {
    {"SceneBattleAreaActivities", "BattleAreaService"}, // which asks it for the handles of the part's areas

    // This one switches off objects that quests show later. The others must have seen what lies in them.
    {"DistrictService", "SceneObjectActivateByIdService"},
    {"WalkPointService", "SceneObjectActivateByIdService"},
    {"TrafficNpcService", "SceneObjectActivateByIdService"},
    {"TrafficTransportService", "SceneObjectActivateByIdService"},
    {"PropsService", "SceneObjectActivateByIdService"},
    {"CompetitiveRaceService", "SceneObjectActivateByIdService"},
    {"RoadNavigationService", "SceneObjectActivateByIdService"},
    {"PlayerService", "SceneObjectActivateByIdService"},
};

// A part's contents are switched over six frames to spread the cost.
inline const std::array<std::vector<std::string_view>, 6> SceneContentSteps = {{
    {"FarmService", "QuestWorldBlockerService"},
    {"PropsService"},
    {"TrafficTransportService"},
    {"TrafficNpcService"},
    {"CollectablesService", "CollectablesSpawnService"},
    {"HomeService", "QuestNpcService", "MotorbikeRewardedService", "BanditsNpcService"},
}};

} // namespace Vantor
