/*
 * Covers loot chests from the reward table to the claimed roll. The advertised chance, the choice
 * of table and the placement are plain calculations compared by value, while opening runs as a
 * routine over frames, with clicks raised on the roll overhead. One chest is presented at a time
 * and goes on without its caller, so the tests follow it by which button is shown, by the saved
 * unlock count and by the views left in the scene.
 */
#include "combat/weapons/WeaponAssets.h"
#include "core/persistence/StateServices.h"
#include "economy/loot_chests/ButtonChestPresenters.h"
#include "economy/loot_chests/LootChestPlacementCalculator.h"
#include "economy/loot_chests/LootChestService.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/loot_chests/UIChestRollOverhead.h"
#include "economy/loot_chests/UnlockLootChestHelper.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/StubAd.h"
#include "support/PlayerStage.h"
#include "ui/root/UISystem.h"

namespace Vantor {

namespace {

class LootChestTest : public PlayerStage {
protected:
    // The handle belongs to the caller's routine on the player. Stopping it ends the caller, not
    // the chest.
    static RoutineHandle Present(const std::string& id) {
        return Me().StartRoutine(Services::Get<LootChestService>().LootChestPresenter(id, "place", 0, {0, 1, 3}, {0, 0, -1}));
    }

    template <class T> static std::vector<T*> All() {
        std::vector<T*> found;
        Scenes::FindAll(found, Inactive::Skip);
        return found;
    }

    static UIChestRollOverhead& Widget() { return UISystem::Instance().GetObject().GetDown<UIChestRollOverhead>(Inactive::Include); }

    static bool Shows(std::string_view button) { return Widget().GetObject().FindChild(button)->IsActiveSelf(); }

    // Measures from the tiles' anchor, the middle of the reel. Without any tile the result is
    // infinite, so a check for a small distance fails rather than passes.
    static float DistanceOfNearestTile() {
        float least = INFINITY;
        for (const UIRollingItem* tile : All<UIRollingItem>()) least = std::min(least, tile->Rect().AnchoredPosition().Length());
        return least;
    }
};

TEST_F(LootChestTest, ABonusChestAdvertisesItsBestWeapon) {
    auto expect = [](const RewardGeneratorConfig& table, int chance, int level, Rarity rarity) {
        WeaponChestModel model = LootChestWithBonusPresenter::CreateModel(table, 0);
        EXPECT_EQ(model.Chance, chance);
        EXPECT_EQ(model.WeaponLevel, level);
        EXPECT_TRUE(model.BackgroundColor == Content::Only<WeaponAssets>().GetInventoryBackgroundColor(rarity)) << chance;
    };
    RewardGeneratorConfigEntry dollars{.Probability = 1};
    // With no weapon in the table the model falls back to zero chance, level 0 and the common
    // colour.
    expect({{dollars}}, 0, 0, Rarity::Common);

    RewardGeneratorConfigEntry definite{.EntryType = RewardGeneratorEntryType::DefiniteWeapon, .Probability = 0.125f};
    definite.Weapon.Level = 4;
    definite.Weapon.Rarity = Rarity::Rare;
    expect({{dollars, definite}}, 12, 4, Rarity::Rare); // 12.5 goes to the even neighbour

    RewardGeneratorConfigEntry generated{.EntryType = RewardGeneratorEntryType::GeneratedWeapon, .Probability = 0.5f};
    for (auto [rarity, weight] : {std::pair(Rarity::Common, 90), {Rarity::Rare, 10}, {Rarity::Legendary, 0}}) {
        WeightedRarity& added = generated.WeaponGenerationConfig.RarityWeights.emplace_back();
        added.Value = rarity;
        added.Weight = weight;
    }
    // Half the rolls generate a weapon and 10 of 100 of those are rare: 0.5 x 0.1 is 5%. Legendary
    // has no weight and is not advertised although it ranks higher. The definite weapon is just as
    // rare but comes second, so it doesn't replace the first, even with its higher chance.
    expect({{generated, definite}}, 5, 0, Rarity::Rare);
}

TEST_F(LootChestTest, TheTableGoesByLevelAndByHowManyWereOpened) {
    // Bands begin at levels 1, 5 and 10 and hold three, one and one tables.
    FreeLootChestConfig config{{{1, {{}, {}, {}}}, {5, {{}}}, {10, {{}}}}};

    struct {
        int Level, Index, Band, Table;
    } cases[] = {{0, 0, 0, 0}, {4, 1, 0, 1}, {1, 7, 0, 2}, {5, 2, 1, 0}, {9, 0, 1, 0}, {99, 0, 2, 0}};

    // Compares addresses, because the empty tables are all alike. A level below the first band
    // uses that band, and an index past the end stays on the last table: 7 gives table 2, where
    // wrapping round would give 1.
    for (auto [level, index, band, table] : cases)
        EXPECT_EQ(&config.GetRewardGeneratorConfig(level, index), &config.LevelBindings[band].IndexedRewardGeneratorConfigs[table])
            << level;
    EXPECT_THROW(Content::Only<LootChestsConfig>().GetRewardGeneratorConfig("chest_big", 0, 0), OutOfRange);
}

TEST_F(LootChestTest, AChestLandsOnFreeGroundInSight) {
    const auto& prefab = Content::Get<LootChestView>("loot_chest");
    auto place = [&](Vector3 wanted, Vector3 player) {
        return LootChestPlacementCalculator::Calculate(wanted, {0, 1, -1}, player, prefab);
    };
    // The wanted point hangs 2 above the ground; the chest is set down on it and stands upright
    // although the hint is slanted.
    EXPECT_LT(Distance(place({3, 2, 0}, WorldUp).Position, {3, 0, 0}), 0.01f);
    EXPECT_GT((place({3, 2, 0}, WorldUp).Rotation * WorldUp).y, 0.99f);
    EXPECT_LT(Distance(place({8, 1, 6.2f}, {8, 1, 0}).Position, {8, 0, 5.2f}), 0.01f); // out of the house's wall, along the hint
    EXPECT_EQ(place({10, 1, 9}, {8, 1, 0}).Position, Vector3(10, 1, 9)); // no way out of its middle
}

TEST_F(LootChestTest, AChestOpensEvenWhenItsCallerIsStopped) {
    // The first caller is stopped at once, and the second asks for the same chest right after it.
    // Both must count as unlocked, with no chest left in the scene.
    Present("chest_small").Stop();
    Present("chest_small");
    Run(2);
    EXPECT_EQ(Services::Get<GameStateService>().GetGameState().LootChestsState.GetUnlockCount("chest_small"), 2);
    EXPECT_THAT(All<LootChestView>(), testing::IsEmpty());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(LootChestTest, AnUnlockThatIsGivenUpEndsItsHack) {
    LootChestView& chest = LootChestViewFactory::Create(Content::Get<LootChestView>("loot_chest"), {{0, 0, 1}});
    // Counted after the chest is made, so that overheads of its own don't blur the result: the
    // hack adds one, and stopping the unlock must remove it within a few frames.
    size_t widgets = All<UIOverheadElement>().size();
    RoutineHandle unlock = Me().StartRoutine(UnlockLootChestHelper::AcquireUnlockPermissionRoutine(chest));
    Run(1.5f);
    EXPECT_EQ(All<UIOverheadElement>().size(), widgets + 1);
    unlock.Stop();
    Run(0.1f);
    EXPECT_EQ(All<UIOverheadElement>().size(), widgets);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(LootChestTest, ClaimStaysReachableAfterAnEarlyRerollWhoseVideoFails) {
    // A reroll is paid with a video, so one has to be ready before the chest is shown.
    ASSERT_TRUE(RunUntil([] { return Services::Get<IRewardedVideoService>().IsVideoAvailable(); }));
    RoutineHandle chest = Present("chest_big"), second = Present("chest_big");
    ASSERT_TRUE(RunUntil([] { return Shows("roll"); }, 1));
    // The second request waits its turn and must not put up a chest of its own.
    EXPECT_EQ(All<LootChestView>().size(), 1u);
    Widget().ClaimClicked.Raise(); // nothing to claim yet
    Widget().RollClicked.Raise();
    ASSERT_TRUE(RunUntil([] { return Shows("reroll"); }, 6));
    // The reel must come to rest with a tile in the middle, not between two.
    EXPECT_LT(DistanceOfNearestTile(), 0.5f);
    // Reroll appears before claim, and the test depends on that: it clicks in the gap where
    // claiming is not possible yet.
    ASSERT_FALSE(Shows("claim"));

    Widget().RerollClicked.Raise();
    // A double click must not upset the roll or log an error.
    Widget().RerollClicked.Raise();
    Run(0.1f);
    // Closing the ad early makes the video fail. The reroll is lost, but the first result must
    // remain claimable.
    All<StubAdView>().at(0)->CloseClicked.Raise();
    ASSERT_TRUE(RunUntil([] { return Shows("claim"); }, 1));
    Widget().ClaimClicked.Raise();
    ASSERT_TRUE(RunUntil([&] { return !chest.IsRunning(); }, 4));
    // Once the first chest is claimed and its caller done, the waiting one takes over the same
    // widget. Eight tiles in all show that none of the first chest's were left behind.
    ASSERT_TRUE(RunUntil([] { return Shows("roll"); }, 1));
    Run(0.1f);
    EXPECT_TRUE(second.IsRunning());
    EXPECT_EQ(All<UIRollingItem>().size(), 8u);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace

} // namespace Vantor
