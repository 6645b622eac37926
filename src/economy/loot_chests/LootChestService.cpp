/*
 * Routes a chest request to the flow that fits it and owns the presenters behind those flows. Ids
 * bound as roll chests go to the roll presenter, other ids spawn a chest that opens by itself, and
 * general chests go through the bonus presenter. OnStart has to run before a roll or general chest
 * is requested, because it creates the presenters they are handed to. For self-opening chests the
 * saved unlock count is raised here and picks the reward table.
 */
#include "economy/loot_chests/LootChestService.h"

#include "core/persistence/StateServices.h"
#include "core/utility/DeveloperSwitch.h"
#include "economy/loot_chests/ButtonChestPresenters.h"
#include "economy/loot_chests/LootChestPlacementCalculator.h"
#include "economy/loot_chests/LootChestWithRollPresenter.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "units/character/Player.h"

namespace Vantor {

LootChestService::LootChestService() = default;

// Defined here because the header only forward-declares the presenters, and destroying the owning
// members needs their complete types from the includes above.
LootChestService::~LootChestService() = default;

void LootChestService::OnStart() {
    _bonusPresenter = Make<LootChestWithBonusPresenter>();
    _rollPresenter = Make<LootChestWithRollPresenter>();
    _singleUnlockPresenter = Make<SingleUnlockLootChestPresenter>();
    _singleUnlockPresenter->Run();
}

Routine LootChestService::LootChestPresenter(
    std::string chestId, std::string placementId, int level, Vector3 worldPoint, Vector3 hintLookDirection) {
    if (Content::Only<LootChestsConfig>().IsRollChest(chestId))
        co_await StartRoutine(_rollPresenter->RollLoot(chestId, placementId, level, worldPoint, hintLookDirection));
    else
        co_await StartRoutine(AutoOpenRoutine(chestId, level, worldPoint, hintLookDirection));
}

Routine LootChestService::LootGeneralChestRoutine(
    std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection, bool withTutorial, bool withSelfDestruct, bool isFree) {
    Ref<LootChestView> view = _bonusPresenter->SpawnChest(chestId, level, worldPoint, hintLookDirection);
    co_await StartRoutine(_bonusPresenter->LootRoutine(view, withTutorial, withSelfDestruct, isFree));
}

Routine LootChestService::AutoOpenRoutine(std::string chestId, int level, Vector3 worldPoint, Vector3 hintLookDirection) {
    Ref<LootChestView> view = LootChestPlacementCalculator::SpawnChest(chestId, worldPoint, hintLookDirection);
    view->Appear();
    co_await Seconds(0.2f);
    LootChestsState& counters = SavedGame().LootChestsState;
    // The count is read before it is raised, so the first chest of an id uses index 0 and the
    // second index 1. Nothing suspends between the two calls, so two chests of one id that open
    // together still get different indexes.
    int unlockIndex = counters.GetUnlockCount(chestId);
    counters.IncrementUnlockCount(chestId);
    UnlockLootChestHelper::Unlock(*view);
    co_await UnlockLootChestHelper::ApplyRewardsRoutine(chestId, level, unlockIndex, view);
    LootChestViewFactory::Destroy(*view);
}

void LootChestService::OnUpdate() {
    const auto* player = Services::TryGet<Player>();
    if (!DeveloperSwitch::KeyWentDown(Key::J) || !player) return;
    StartRoutine(_rollPresenter->RollLoot("TEST_TEST", "ABOBA", 0, player->Position(), player->GetObject().Forward()));
}

} // namespace Vantor
