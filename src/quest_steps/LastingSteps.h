#pragma once

#include "hud/HudElementType.h"
#include "inventory/BodyPartType.h"
#include "world/districts/DistrictState.h"

#include <string>
#include <vector>

// Steps that leave something behind for good. The services that they change read them again at the start of every level.
namespace Vantor {

struct EnableGameStateAutoSaveConfig {};

struct UnlockDistrictConfig {
    std::vector<DistrictState> NewDistrictStates;
    std::vector<std::string> BusinessIdValues;
    bool UnlockInstantly = false; // without a flight over it
};

struct ChangeRespawnPointConfig {
    std::vector<std::string> AvailableSpawnPointIds;
};

struct SetPlayerClothConfig {
    struct ClothToEquip {
        BodyPartType BodyPart = BodyPartType::Body;
        std::string ClothId;
    };

    std::vector<ClothToEquip> ClothToGive;
};

struct HudVisibilitySwitchConfig {
    bool IsVisible = false;
    bool IsAnimated = true;
    std::vector<HudElementType> Elements; // none: the whole HUD, for a while
};

struct DisableCameraFlightConfig {
    bool IsActive = false; // whether quests may fly the camera
};

struct SetOpenedDoorEntranceConfig {
    std::string Id;
    bool IsOpened = false;
};

struct DayNightTimeScheduleConfig {
    float TimeOfDay = 0; // hours
    float TransitionDurationLimit = 0; // seconds
};

struct ActivateStaticNpcConfig {
    std::string NpcSpawnPointId;
    bool IsActive = false;
    bool DisableCharacterLock = false;
    std::string WorkbenchId;
};

struct QuestNpcShowTextConfig {
    std::string PointId;
    bool IsShowing = false;
    std::string Text;
    float OffsetY = 0;
};

struct SendTutorialStepConfig {
    std::string Name;
};

struct DisableBlackScreenOnStartConfig {};

struct WeaponPanelActivatorConfig {};

struct NewLevelConfig {}; // its quest takes the player to the next level

} // namespace Vantor
