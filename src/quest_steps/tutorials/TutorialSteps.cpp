#include "quest_steps/Kinds.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/InventoryTutorials.h"
#include "inventory/screen/UIInventoryButton.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "quest_steps/tutorials/TutorialConfigs.h"
#include "quests/steps/SegmentFactory.h"
#include "story/LastingSteps.h"

// The steps that teach a control or a screen. The hints themselves belong to the HUD and the inventory.
namespace Vantor {

namespace {

class ShowPlayerMovementTutorial final : public RoutineSegment<ShowPlayerMovementTutorialConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override { return UILoopedTutorialPresenter::PresentLoopedTutorial<UIPlayerMovementTutorial>(); }
};

// The camera can't be turned, so there is nothing to teach.
class CameraRotateTutorial final : public InstantSegment<CameraRotateTutorialConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override {}
};

// The quest goes on at once; the hint comes with the next fight.
class EnableWeaponPanelSwitchTutorial final : public InstantSegment<EnableWeaponPanelSwitchTutorialConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override { Services::Get<CoroutineHost>().StartRoutine(HintInNextFight()); }

    static Routine HintInNextFight() {
        while (!Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea()) co_await NextFrame();
        co_await Seconds(0.6f);
        Services::Get<PlayerWeaponsManager>().TryEnableWeaponPanelTutorial();
    }
};

// The base of the lessons that take place in the bag.
template <class C> class BagLesson : public RoutineSegment<C> {
public:
    using RoutineSegment<C>::RoutineSegment;

protected:
    static Undo PointAtBag() { // until the result is dropped
        Ref button = UISystem::Get<UIInventoryButton>();
        button->StartTutorial();
        button->SetInteractable(true);
        return Undo([button] {
            if (button) button->StopTutorial();
        });
    }

    // Gives the player a moment before the hint. A bag that is open already stops the time, and needs no hint.
    Routine WaitForBag(float seconds) {
        co_await UntilWithin(seconds, [this] { return _inventory->IsInventoryShown(); });
    }

    Routine UntilBagIs(bool isOpen) {
        while (_inventory->IsInventoryShown() != isOpen) co_await NextFrame();
    }

    Uses<InventoryService> _inventory;
};

// Points at the bag and guides the first weapon upgrade.
class UpgradeTutorialFirstStage final : public BagLesson<UpgradeTutorialFirstStageConfig>, public IQuestsViewHandler {
public:
    using BagLesson::BagLesson;

    std::string_view GetQuestAnnouncerText() const override { return {}; }

private:
    Routine Run() override {
        if (_inventory->HasEquippedUpgradedWeapons()) co_return _inventory->EnableUpgrade(); // the game ended right after the lesson
        co_await WaitForBag(1.5f);
        Undo hint = PointAtBag();
        _inventory->EnableUpgrade();
        co_await UntilBagIs(true);
        if (!_inventory->HasEquippedWeapons()) _inventory->AddEquippedWeapon(TutorialWeapon());
        hint.Now();
        if (!_inventory->HasEquippedUpgradedWeapons()) co_await _inventory->PresentUpgradeEquippedWeaponTutorialRoutine();
    }
};

// The player upgrades a gun without a guide, and closes the bag. Not used in this city.
class UpgradeTutorialLastStage final : public BagLesson<UpgradeTutorialLastStageConfig>, public IQuestsViewHandler {
public:
    using BagLesson::BagLesson;

    std::string_view GetQuestAnnouncerText() const override { return _config.Title; }

private:
    Routine Run() override {
        co_await WaitForBag(1);
        Undo hint = PointAtBag();
        for (bool hasUpgraded = false; !hasUpgraded;) {
            co_await UntilBagIs(true);
            int before = _inventory->GetWeaponsUpgradeAmount();
            co_await Until([&] {
                hasUpgraded = _inventory->GetWeaponsUpgradeAmount() != before;
                return hasUpgraded || !_inventory->IsInventoryShown();
            });
        }
        co_await UntilBagIs(false);
    }
};

// Points at the bag and guides the salvaging of a spare pistol, once per saved game.
class SalvageTutorial final : public BagLesson<SalvageTutorialConfig> {
public:
    using BagLesson::BagLesson;

private:
    Routine Run() override {
        if (SavedGame().TutorialsState.IsSalvageCompleted) co_return;
        UISystem::Get<UIInventoryButton>().SetInteractable(true);
        GiveSimpleWeapons(1);
        if (!_inventory->HasActiveEquipVisualisations()) _inventory->StartRoutine(_inventory->VisualiseWeaponsDropIn());
        co_await WaitForBag(1.5f);
        Undo hint = PointAtBag();
        _inventory->EnableUpgrade();
        co_await UntilBagIs(true);
        co_await _inventory->PresentSalvageSimpleWeaponTutorialRoutine(1, 2);
        SavedGame().TutorialsState.IsSalvageCompleted = true; // the bag's own lesson would repeat this one
    }
};

} // namespace

void AddTutorialSteps() {
    AddSegments<SalvageTutorial, UpgradeTutorialFirstStage, UpgradeTutorialLastStage, CameraRotateTutorial, EnableWeaponPanelSwitchTutorial,
        ShowPlayerMovementTutorial>();
}

} // namespace Vantor
