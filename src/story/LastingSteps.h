#pragma once

#include "core/Core.h"
#include "core/persistence/BodyPartType.h"
#include "core/utility/Reward.h"
#include "platform/math/Math.h"
#include "story/DistrictState.h"
#include "story/HudElementType.h"
#include "story/PlayerSkillType.h"

#include <string>
#include <vector>

// The configs of steps with a permanent effect. At every level start, the services concerned read the finished ones and restore that
// effect.
namespace Vantor {

struct EnableGameStateAutoSaveConfig {};

struct UnlockDistrictConfig {
    std::vector<DistrictState> NewDistrictStates;
    std::vector<std::string> BusinessIdValues;
    bool UnlockInstantly = false; // a sign welcomes the player instead of a flight over the district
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

void Check(const SetPlayerClothConfig& config, Problems& problems);

struct HudVisibilitySwitchConfig {
    bool IsVisible = false;
    bool IsAnimated = true;
    std::vector<HudElementType> Elements; // empty: the whole HUD, temporarily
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
    bool DisableCharacterLock = false; // of that workbench
    std::string WorkbenchId;
};

struct QuestNpcShowTextConfig {
    std::string PointId;
    bool IsShowing = false;
    std::string Text;
    float OffsetY = 0;
};

struct DisableBlackScreenOnStartConfig {};

struct WeaponPanelActivatorConfig {};

struct NewLevelConfig {}; // its quest takes the player to the next level

struct UnlockWorldBlockerConfig {
    std::string BlockerId;
    std::string CameraAnchorId;
    float LookTime = 0; // seconds
};

struct ShowCharacterWithTextConfig {
    Vector3 Position, RotationEuler;
    bool IsActive = false;
    std::string Text;
};

// Requests or releases the car of a quest's spawn point.
struct SetEnabledTransportSpawnConfig {
    std::string Id;
    bool Enabled = false;
    bool IsPassengerThrowAllowed = true;
    bool ForceDestroy = false; // on release: destroy the car instead of leaving it in the world

    bool DestroysCar() const { return !Enabled && ForceDestroy; }
};

struct UnlockHomeConfig {
    std::string HomeId;
};

struct SetHomeStateConfig {
    std::string HomeId;
    bool IsBuild = false;
    bool IsActiveEnterFx = false;
    float Delay = 0; // seconds
};

struct BuildHomeRoomConfig {
    std::string HomeId;
    std::string RoomId;
};

struct BuildWorkbenchConfig {
    std::string WorkbenchId;
    bool HasRewardPile = false;
    std::vector<Vector3> PilePositions;
    bool HasSkillBlocker = false;
    Vantor::PlayerSkillType PlayerSkillType = PlayerSkillType::BatAttack;
    std::string TalentKey;
    std::string TalentTitle;
    bool HasCharacterBlocker = false; // it waits for an assistant
};

struct AddRemoveConstructsConfig {
    enum class Mode { None, Add, Remove, AddInteractable, DisableInteractability };

    Mode SelectedMode = Mode::None;
    std::vector<std::string> ConstructIds;
};

struct BlockOnTalentSkillConfig {
    std::string WorkbenchId; // its skill blocker is lifted at the end
    PlayerSkillType SkillType = PlayerSkillType::BatAttack;
    float PauseBeforeDaily = 0; // seconds before the step starts guiding
    std::string RequirementTitle;
};

struct SetCollectableRewardConfig {
    std::vector<std::string> RewardSpawnPointIds;
    Reward NewReward;
};

struct EnableGoldBatsConfig {
    std::vector<std::string> GoldenBatSpawnPointIds;
};

struct EnableResourceRewardedCollectablesConfig {
    std::vector<std::string> ResourceCollectableSpawnPointIds;
};

struct EnableWeaponCollectablesConfig {
    std::vector<std::string> WeaponCollectableSpawnPointIds;
};

struct EnableMotorbikesRewardedConfig {
    std::vector<std::string> MotorbikeSpawnPointIds;
};

struct EnableDailyQuestsWithTutorConfig {
    std::string WaitForId; // a one-time daily quest
    std::vector<std::string> UnlockQuestsIds;
};

struct UnlockDailyQuestsConfig {
    std::vector<std::string> UnlockedDailyIds;
};

struct UnlockBuildingConfig {
    std::string Id;
};

struct AddOneTimeBattleAreaConfig {
    std::string BattleAreaId;
};

struct SetParkourEffectActivityConfig {
    bool Activate = false;
};

struct ChangeClothesConfig {
    std::vector<std::string> Ids; // the player buys these, unless one of them is owned already
};

void Check(const ChangeClothesConfig& config, Problems& problems);

// These have no settings: services only check whether the step is finished.
struct UnlockStreetRobberyConfig {};

struct UnlockRobberyMissionsConfig {};

struct UnlockDungeonConfig {};

struct UnlockBanditDifficultyConfig {};

struct EnableBannerConfig {};

struct EnableInterstitialsConfig {};

struct TutorialSpawnCarConfig {};

struct UpgradeTutorialFirstStageConfig {};

struct SalvageTutorialConfig {};

} // namespace Vantor
