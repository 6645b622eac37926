#include "quest_steps/Kinds.h"

#include "platform/data/Describe.h"
#include "quest_steps/LastingSteps.h"
#include "quests/line/QuestConfig.h"

namespace Vantor {

void AddQuestStepKinds() {
    AddKinds<ISegmentConfig, ActivateStaticNpcConfig, AddOneTimeBattleAreaConfig, AddRemoveConstructsConfig, BlockOnTalentSkillConfig,
        BuildHomeRoomConfig, BuildWorkbenchConfig, ChangeClothesConfig, ChangeRespawnPointConfig, DayNightTimeScheduleConfig,
        DisableBlackScreenOnStartConfig, DisableCameraFlightConfig, EnableBannerConfig, EnableDailyQuestsWithTutorConfig,
        EnableGameStateAutoSaveConfig, EnableGoldBatsConfig, EnableInterstitialsConfig, EnableMotorbikesRewardedConfig,
        EnableResourceRewardedCollectablesConfig, EnableWeaponCollectablesConfig, HudVisibilitySwitchConfig, NewLevelConfig,
        QuestNpcShowTextConfig, SalvageTutorialConfig, SendTutorialStepConfig, SetCollectableRewardConfig, SetEnabledTransportSpawnConfig,
        SetHomeStateConfig, SetOpenedDoorEntranceConfig, SetParkourEffectActivityConfig, SetPlayerClothConfig, ShowCharacterWithTextConfig,
        TutorialSpawnCarConfig, UnlockBanditDifficultyConfig, UnlockBuildingConfig, UnlockDailyQuestsConfig, UnlockDistrictConfig,
        UnlockHomeConfig, UnlockRobberyMissionsConfig, UnlockStreetRobberyConfig, AllowHeavyFarmConfig, UnlockWorldBlockerConfig,
        UpgradeTutorialFirstStageConfig, WeaponPanelActivatorConfig>();
}

} // namespace Vantor
