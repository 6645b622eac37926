/*
 * Places the once-only chests and carries each from spawning to its reward. Run collects the
 * active spawn points, skips those whose saved count shows an opening, and starts an independent
 * routine for each of the others. That routine waits for the player's hack, records the opening,
 * gives the rewards and destroys the chest.
 */
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"

#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void Check(const SingleUnlockLootChestSpawnPoint& point, Problems& problems) {
    if (point.PointId.find_first_not_of(" \t") == std::string::npos) problems.Add("id", "pointId must not be null or whitespace");
    // A roll chest is refused because its rewards are looked up among the free and priced tables,
    // which throw for a roll id.
    for (const LootChestsConfig* chests : Content::All<LootChestsConfig>())
        if (!Contains(chests->GetAllChestIds(), point.ChestId) || chests->IsRollChest(point.ChestId))
            problems.Add("chestId", Format("{0} is no free or priced chest", point.ChestId));
}

void SingleUnlockLootChestPresenter::Run() {
    const auto& opened = SavedGame().SingleUnlockLootChestsState;
    std::vector<Ref<SingleUnlockLootChestSpawnPoint>> spots;
    Scenes::FindAll(spots, Inactive::Skip);
    for (const auto& spot : spots)
        if (opened.GetPointChestUnlockCount(spot->PointId) < 1) Services::Get<CoroutineHost>().StartRoutine(PresentRoutine(spot));
}

Routine SingleUnlockLootChestPresenter::PresentRoutine(Ref<SingleUnlockLootChestSpawnPoint> spot) {
    const LootChestView& prefab = Content::Only<LootChestAssets>().GetChestViewPrefab(spot->ChestId);
    Ref<LootChestView> view = LootChestViewFactory::Create(prefab, spot->GetObject().GetPose());
    co_await UnlockLootChestHelper::AcquireUnlockPermissionRoutine(view);
    UnlockLootChestHelper::Unlock(*view);

    GameState& saved = SavedGame();
    // Two counters serve two purposes: the one by chest id is shared with self-opening chests and
    // picks the table, the one by point id keeps this spot empty at later starts. Both are raised
    // before the rewards are awaited, so a routine stopped midway still leaves the point marked as
    // opened.
    int unlockIndex = saved.LootChestsState.GetUnlockCount(spot->ChestId);
    saved.LootChestsState.IncrementUnlockCount(spot->ChestId);
    saved.SingleUnlockLootChestsState.IncrementPointChestUnlockCount(spot->PointId);
    co_await UnlockLootChestHelper::ApplyRewardsRoutine(spot->ChestId, spot->ChestLevel, unlockIndex, view);
    LootChestViewFactory::Destroy(*view);
}

} // namespace Vantor
