#pragma once

#include "platform/scene/Scenes.h"

#include <array>
#include <string_view>
#include <vector>

namespace Vantor {

// A service that registers objects from the level's parts. AddScene is called once for each part.
struct ISceneReceiver {
    virtual ~ISceneReceiver() = default;
    virtual void AddScene(Platform::Scene scene) = 0;
};

// A service whose objects exist only while their part is active. It is called after a part is switched on, and before it is switched off.
struct ISceneContent {
    virtual ~ISceneContent() = default;
    virtual void SetSceneActive(Platform::Scene scene, bool isActive) = 0;
};

// The order in which receivers are told of a new part. Later ones rely on earlier ones.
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
