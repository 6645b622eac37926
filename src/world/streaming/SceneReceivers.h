#pragma once

#include "platform/scene/Scenes.h"

#include <array>
#include <string_view>
#include <vector>

namespace Vantor {

// A service that keeps what stands in the parts of a level. It is told of each part once.
struct ISceneReceiver {
    virtual ~ISceneReceiver() = default;
    virtual void AddScene(Platform::Scene scene) = 0;
};

// One whose things live only while their part is on: told whenever a part was switched on, or is about to go off.
struct ISceneContent {
    virtual ~ISceneContent() = default;
    virtual void SetSceneActive(Platform::Scene scene, bool isActive) = 0;
};

// The order in which they hear of a new part: later ones rely on what earlier ones know.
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

// A part's contents come and go over six frames, so that none has to bear all of it.
inline const std::array<std::vector<std::string_view>, 6> SceneContentSteps = {{
    {"FarmService", "QuestWorldBlockerService"},
    {"PropsService"},
    {"TrafficTransportService"},
    {"TrafficNpcService"},
    {"CollectablesService", "CollectablesSpawnService"},
    {"HomeService", "QuestNpcService", "MotorbikeRewardedService", "BanditsNpcService"},
}};

} // namespace Vantor
