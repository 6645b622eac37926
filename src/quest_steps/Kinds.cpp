/*
 * Registers the config types that a quest step can hold, so that each is known as a kind of
 * ISegmentConfig, and then calls the sub-folders to add their own parts. The steps with a lasting
 * effect are listed once, in LastingStepKinds, which serves both the registration in
 * AddQuestStepKinds and the test in IsLastingStep. The other steps are registered in groups by
 * subject, and for these the test answers false.
 */
#include "quest_steps/Kinds.h"

#include "economy/collectables/CollectableItem.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "player/hub/BackpackObject.h"
#include "quest_steps/deliveries/DeliveryConfigs.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quest_steps/outfit/OutfitConfigs.h"
#include "quest_steps/presentation/PresentationConfigs.h"
#include "quest_steps/rescues/RescueConfigs.h"
#include "quest_steps/talents/TalentConfigs.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "quest_steps/tutorials/TutorialConfigs.h"
#include "quest_steps/workbenches/WorkbenchConfigs.h"
#include "story/FightConfigs.h"
#include "story/LastingSteps.h"
#include "story/LootConfigs.h"
#include "story/QuestConfig.h"
#include "story/SwitchConfigs.h"
#include "units/character/Character.h"

namespace Vantor {

namespace {

// Ties one list of types to two uses, so a type cannot be registered as lasting and then be missed
// by the test, or the other way round.
template <class... Configs> struct StepKinds {
    static void Add() { AddKinds<ISegmentConfig, Configs...>(); }

    // The fold tries the types in list order and stops at the first that matches. With an empty
    // list it would be false.
    static bool Contains(const OneOf<ISegmentConfig>& step) { return (step.As<Configs>() || ...); }
};

using LastingStepKinds = StepKinds<ActivateStaticNpcConfig, AddOneTimeBattleAreaConfig, AddRemoveConstructsConfig, BlockOnTalentSkillConfig,
    BuildHomeRoomConfig, BuildWorkbenchConfig, ChangeClothesConfig, ChangeRespawnPointConfig, DayNightTimeScheduleConfig,
    DisableBlackScreenOnStartConfig, DisableCameraFlightConfig, EnableBannerConfig, EnableDailyQuestsWithTutorConfig,
    EnableGameStateAutoSaveConfig, EnableGoldBatsConfig, EnableInterstitialsConfig, EnableMotorbikesRewardedConfig,
    EnableResourceRewardedCollectablesConfig, EnableWeaponCollectablesConfig, HudVisibilitySwitchConfig, NewLevelConfig,
    QuestNpcShowTextConfig, SalvageTutorialConfig, SetCollectableRewardConfig, SetEnabledTransportSpawnConfig, SetHomeStateConfig,
    SetOpenedDoorEntranceConfig, SetParkourEffectActivityConfig, SetPlayerClothConfig, ShowCharacterWithTextConfig, TutorialSpawnCarConfig,
    UnlockBanditDifficultyConfig, UnlockBuildingConfig, UnlockDailyQuestsConfig, UnlockDistrictConfig, UnlockDungeonConfig,
    UnlockHomeConfig, UnlockRobberyMissionsConfig, UnlockStreetRobberyConfig, UnlockWorldBlockerConfig, UpgradeTutorialFirstStageConfig,
    WeaponPanelActivatorConfig>;

} // namespace

// Looks only at the type of the step, not at its fields: an UnlockDistrictConfig counts as lasting
// whatever districts it names, and a PhoneCallConfig does not.
bool IsLastingStep(const OneOf<ISegmentConfig>& step) { return LastingStepKinds::Contains(step); }

// A new config type goes either into LastingStepKinds or into one of the groups below. The choice
// matters, because a type that is put only into a group is registered just as well but is not a
// lasting step for IsLastingStep.
void AddQuestStepKinds() {
    // TrafficPoints is registered under Content, as it is not a step; the other lists here are
    // under ISegmentConfig.
    AddKinds<Content, TrafficPoints>();
    LastingStepKinds::Add();
    // These also unlock or switch things, but they are outside the lasting list, so IsLastingStep
    // returns false for them.
    AddKinds<ISegmentConfig, UnlockFeatureConfig, UnlockLocalQuestConfig, IncreaseRankConfig, SetQuestSceneObjectActivityConfig,
        ActivateHomeFxConfig, ActivateTrafficSpawnPointConfig>();
    AddKinds<ISegmentConfig, PhoneCallConfig, PlayTimelineCinematicConfig, CameraFlightConfig, ShowCameraPresentationConfig,
        NpcPresentationConfig, SendTutorialStepConfig, ShowAnnouncerConfig, WaitForTimeSegmentConfig>();
    AddKinds<ISegmentConfig, ShowPlayerMovementTutorialConfig, CameraRotateTutorialConfig, EnableWeaponPanelSwitchTutorialConfig,
        UpgradeTutorialLastStageConfig>();
    AddKinds<ISegmentConfig, TalentsTutorialConfig>();
    AddKinds<ISegmentConfig, GoToPointConfig, GoToPointByCarConfig, CarTutorialConfig, SpawnPlayerCarAtInitialPointConfig,
        TeleportPlayerToSpawnPointConfig>();
    AddKinds<ISegmentConfig, TransportDeliveryConfig, TransportDeliveryWithCombatConfig, CargoDeliveryConfig>();
    AddKinds<ISegmentConfig, DriveTaxiConfig, KillBanditsAndRescueConfig, KillBanditsAndRescueShortConfig,
        KillBanditsAndRescueSimpleConfig>();
    AddKinds<ISegmentConfig, ClothesSalesConfig, ChangeEquippedWeaponConfig, SetPlayerWeaponConfig, UpgradeAnyWeaponConfig>();
    AddKinds<ISegmentConfig, KillBanditGroupConfig, KillBanditGroupWithWeaponDropConfig, AppearBanditGroupConfig,
        RequestBanditKillWeaponRewardConfig, CompleteBattleAreaActivityConfig, CompleteBattleAreaActivityLocalQuestConfig,
        KillBattleAreaActivityBanditsConfig, StartBattleAreaActivityConfig, StopBattleAreaActivityConfig, BattleAreaActivityBlockerConfig,
        WaitForBattleAreaCompletionConfig, WaitHealthForBattleAreaCompletionConfig, RobberyMissionBattleAreaCompleteConfig>();
    AddKinds<ISegmentConfig, OpenLootChestConfig, DropAndLootBackpackConfig, DestroyBackpackConfig, LootCollectableConfig,
        WaitForLootCollectableConfig, SprayGraffitiConfig>();
    AddKinds<ISegmentConfig, FarmRespawnableItemsConfig, FarmSpecificItemsConfig, SetFarmCullingItemsConfig, AllowHeavyFarmConfig,
        WaitForResourceGatherConfig, TakeResourceConfig>();
    AddKinds<ISegmentConfig, BringResourceToWorkbenchConfig, ProduceResourceInWorkbenchConfig, UpgradeToolConfig>();

    // Nothing here finds the sub-folders by itself, so a new one needs its own call in this list.
    AddSwitchSteps();
    AddPresentationSteps();
    AddTutorialSteps();
    AddTalentSteps();
    AddTravelSteps();
    AddRaceSteps();
    AddOutfitSteps();
    AddTaxiSteps();
    AddRescueSteps();
    AddFightSteps();
    AddLootSteps();
    AddDeliverySteps();
    AddFarmSteps();
    AddWorkbenchSteps();
    AddHomeSteps();
}

} // namespace Vantor
