/*
 * Opens districts, buildings, homes, activities and HUD features as the story reaches them. Most
 * steps are a single call on the service that owns the feature. Districts and world blockers take
 * longer, so their steps pass a static routine to RunDetached, which plays the camera moves and
 * animations in order. AddUnlockSteps makes the step types known to the segment factory.
 */
#include "activities/daily_quests/DailyQuestService.h"
#include "activities/robbery_missions/RobberyMissionsService.h"
#include "activities/street_robbery/StreetRobberyService.h"
#include "app/dungeon/DungeonService.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/home/HomeService.h"
#include "core/utility/StringConstants.h"
#include "economy/progression/QuestLineDistrictUnlocker.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryButton.h"
#include "quest_steps/switches/SwitchSteps.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/map/MapService.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/steps/StepRoutines.h"
#include "quests/world/QuestWorldBlockerService.h"
#include "story/LastingSteps.h"
#include "story/SwitchConfigs.h"
#include "ui/root/UISystem.h"
#include "world/districts/DistrictConfigs.h"

// Steps that open a place or a part of the game.
namespace Vantor {

namespace {

struct UnlockDistrict final : RoutineSegment<UnlockDistrictConfig> {
    using RoutineSegment::RoutineSegment;

    // The routine is static and gets only the config pointer, so it never touches the step object
    // and can go on without it. The config itself must outlive the routine.
    Routine Run() override { return RunDetached(UnlockRoutine(&_config)); }

    static Routine UnlockRoutine(const Config* config) {
        auto& districts = Services::Get<QuestLineDistrictUnlocker>();
        // States are applied in list order. In the animated case each change is awaited, so two
        // districts are shown one after the other and not at the same time.
        for (const DistrictState& state : config->NewDistrictStates) {
            if (config->UnlockInstantly) {
                // The instant path shows the welcome for every state in the list, whatever its
                // lock state, and needs no wait.
                districts.ChangeStateInstant(state);
                UISystem::Get<UIAnnouncerPanel>().ShowCityWelcome(Content::Only<DistrictConfigs>().GetIdBinding(state.DistrictId).Title);
            } else {
                co_await districts.ChangeStateRoutine(state);
                // Other lock states change without a victory scene. For a captured district the
                // scene must end before the next state, or the first business, has its turn.
                if (state.DistrictLockState == DistrictLockState::Captured)
                    co_await Services::Get<MapService>().PresentVictory(state.DistrictId);
            }
        }
        // Businesses come after all districts. The quest loop of each is started before its spot
        // is unlocked, and in the animated case the next business waits until the spot's routine
        // has ended.
        for (const std::string& value : config->BusinessIdValues) {
            BusinessId id{value};
            Services::Get<LocalQuestService>().RunBusinessQuestLoop(id);
            if (config->UnlockInstantly)
                Services::Get<BusinessSpotService>().UnlockSpotInstantly(id);
            else
                co_await Services::Get<BusinessSpotService>().SpotsUnlockRoutine(id);
        }
    }
};

struct UnlockWorldBlocker final : RoutineSegment<UnlockWorldBlockerConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override { return RunDetached(UnlockRoutine(&_config)); }

    // LookTime counts from the end of the camera's move and includes the unlock delay. With a
    // LookTime of 2 s the blocker starts to open after 0.33 s and the camera stays for another
    // 1.67 s. With 0.2 s the second wait is dropped, and the camera turns back as soon as the
    // opening has been started, after 0.33 s.
    static Routine UnlockRoutine(const Config* config) {
        constexpr float unlockDelay = 0.33f; // s
        auto& camera = Services::Get<CameraAnchorService>();
        co_await camera.LookGranularRoutine(config->CameraAnchorId);
        co_await Seconds(unlockDelay);
        Services::Get<QuestWorldBlockerService>().AnimateUnblockBlocker(config->BlockerId);
        if (config->LookTime > unlockDelay) co_await Seconds(config->LookTime - unlockDelay);
        co_await camera.ReturnRoutine();
    }
};

struct UnlockBuilding final : InstantSegment<UnlockBuildingConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<BuildingLockService>().Unlock(_config.Id); }
};

struct UnlockDailyQuests final : InstantSegment<UnlockDailyQuestsConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<DailyQuestService>().UnlockIds(_config.UnlockedDailyIds); }
};

struct UnlockDungeon final : InstantSegment<UnlockDungeonConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<DungeonService>().EnableEntrance(); }
};

struct UnlockFeature final : InstantSegment<UnlockFeatureConfig> {
    using InstantSegment::InstantSegment;

    // The button belongs to the HUD, while salvage and upgrade are modes of the inventory service.
    // There is no default case, so a feature type without a case here does nothing.
    void Act() override {
        switch (_config.Feature) {
        case FeatureType::Inventory: UISystem::Get<UIInventoryButton>().SetActive(true); break;
        case FeatureType::Salvage: Services::Get<InventoryService>().EnableSalvageMode(); break;
        case FeatureType::Upgrade: Services::Get<InventoryService>().EnableUpgrade(); break;
        }
    }
};

struct UnlockHome final : RoutineSegment<UnlockHomeConfig>, IQuestsViewHandler {
    using RoutineSegment::RoutineSegment;

    std::string_view GetQuestAnnouncerText() const override { return StringConstants::GoHome; }

    // The announcement follows the unlock directly, and the wait of 0.7 s then holds the story so
    // that the next step does not start on top of it.
    Routine Run() override {
        Services::Get<HomeService>().UnlockHome(_config.HomeId);
        UISystem::Get<UIAnnouncerPanel>().ShowUnlockHome();
        co_await Seconds(HomeChangeTime);
    }
};

// Only marks the place in the story from which businesses give work.
struct UnlockLocalQuest final : InstantSegment<UnlockLocalQuestConfig> {
    using InstantSegment::InstantSegment;

    // Empty on purpose: the step has to exist and be registered so that the story can contain it,
    // but it changes no service.
    void Act() override {}
};

struct UnlockRobberyMissions final : InstantSegment<UnlockRobberyMissionsConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<RobberyMissionsService>().Unlock(); }
};

struct UnlockStreetRobbery final : InstantSegment<UnlockStreetRobberyConfig>, IQuestsViewHandler {
    using InstantSegment::InstantSegment;

    std::string_view GetQuestAnnouncerText() const override { return StringConstants::RobAtm; }

    void Act() override { Services::Get<StreetRobberyService>().Unlock(); }
};

struct UnlockBanditDifficulty final : InstantSegment<UnlockBanditDifficultyConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<BanditDifficultyService>().UnlockService(); }
};

} // namespace

// A new step type in this file must be added to this list, since nothing else here registers it.
void AddUnlockSteps() {
    AddSegments<UnlockBanditDifficulty, UnlockBuilding, UnlockDailyQuests, UnlockDistrict, UnlockDungeon, UnlockFeature, UnlockHome,
        UnlockLocalQuest, UnlockRobberyMissions, UnlockStreetRobbery, UnlockWorldBlocker>();
}

} // namespace Vantor
