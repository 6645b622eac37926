/*
 * Plays out how rewards travel to the player as items in the world, and compares what is paid,
 * what still lies about and what a save would hold. Tests create items through the collectables
 * service, the apply routine or the kill rewards, then run frames until no item is left. Payment
 * and flight are separate: the wallet is often credited at the start, so an empty item count and
 * the right balance are checked side by side. The second half adds spawn points that pay out for a
 * watched video, go through a cooldown and refill.
 */
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "economy/collectables/CollectableOverheads.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/collectables/RepeatedCollectablesController.h"
#include "economy/rewards/BanditKillRewardService.h"
#include "economy/rewards/GeneratedWeaponRewardGenerator.h"
#include "economy/rewards/HealthChangeRewardGiver.h"
#include "economy/rewards/RewardApplyService.h"
#include "inventory/InventoryService.h"
#include "online/ads/IRewardedVideoService.h"
#include "player/combat/PlayerCombatController.h"
#include "support/PlayerStage.h"
#include "ui/root/UISystem.h"
#include "units/model/UnitService.h"
#include "world/streaming/LevelStreamingService.h"

namespace Vantor {

namespace {

class Collectables : public PlayerStage {
protected:
    // Far is beyond the player's reach from the start position: an item thrown there stays until
    // the player is put beside it.
    static constexpr Vector3 Close{2, 0.5f, 0}, Far{0, 0.5f, -12};

    // Any error logged during a test fails it, even if the test itself doesn't look, and this is
    // checked while the stage still stands.
    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    static CollectablesService& Items() { return Services::Get<CollectablesService>(); }

    static GameState& Game() { return Services::Get<GameStateService>().GetGameState(); }

    static int Wallet(ResourceType type = ResourceType::Plank) { return Services::Get<ResourceService>().Get(type); }

    static Reward Planks(int amount) { return Reward::CreateWithResource(ResourceType::Plank, amount); }

    // Runs on the coroutine host and returns the handle, so that a test can stop the caller while
    // the reward is under way.
    static RoutineHandle Apply(const Reward& reward, Vector3 point) {
        return Services::Get<CoroutineHost>().StartRoutine(
            Services::Get<RewardApplyService>().ApplyCollectableRewardRoutine({reward, point}));
    }

    // Counts items, not payment: true means that none is left, false that the time ran out first.
    // The balance needs its own check.
    static bool RunUntilCollected(float mostSeconds = 30) {
        return RunUntil([] { return Items().ItemCount() == 0; }, mostSeconds);
    }

    // Looks only below the UI root, so overheads are found but not objects in the world. Pass
    // Include to learn whether something is gone and not merely hidden.
    template <class T> static std::vector<T*> All(Inactive inactive) {
        std::vector<T*> found;
        UISystem::Instance().GetObject().FindAllDown(found, inactive);
        return found;
    }
};

} // namespace

TEST_F(Collectables, ThePlayerHasWhatFliesInFromTheStartAndOnce) {
    CollectableRewardRequest request{.Reward = Planks(10), .Position = Far, .BatchCount = 3};
    std::function<void()> modes[] = {[&] { Items().CreateFreeFlightReward(request); },
        [&] { Items().CreateFarmFlightReward(Far, request.Reward, 3); }, [&] { Items().CreateFreeRewardWithAttractionDelay(request); },
        [&] { Items().CreateAttractedReward(request, 1); }, [&] { Apply(request.Reward, Far); }};
    // The five ways share one wallet. Each must pay its 10 within the call itself, giving 10, 20
    // and so on up to 50, and the balance must be the same once the items have arrived; paying
    // again on arrival would show up here.
    for (int before = 0; const auto& create : modes) {
        create();
        EXPECT_EQ(Wallet(), before += 10);
        EXPECT_GT(Items().ItemCount(), 0);
        ASSERT_TRUE(RunUntilCollected());
        EXPECT_EQ(Wallet(), before);
    }
}

TEST_F(Collectables, ThrownItemsWaitInTheAirUntilThePlayerComes) {
    Items().CreateFarmFlightReward(Far, Planks(5), 3);
    // Ten seconds are far more than a flight takes, so the three items are really waiting and not
    // just slow.
    Run(10);
    EXPECT_EQ(Items().ItemCount(), 3);
    Put(Flat(Far));
    ASSERT_TRUE(RunUntilCollected(5));
    EXPECT_EQ(Wallet(), 5);
}

TEST_F(Collectables, NothingIsLostOrPaidTwiceWhileThePartIsOff) {
    Scene part = *Services::Get<LevelStreamingService>().TryGetLoadedScene(Far);
    Items().CreateFarmFlightReward(Far, Planks(5), 0);
    Items().CreateAttractedReward({.Reward = Planks(7), .Position = Far}, 0.5f);
    Apply(Planks(3), Far);
    // Switches the part off at two moments, after 0.3 s and after another 0.7 s of play, to catch
    // the three rewards in different phases. Twenty seconds pass each time with the part off, in
    // which the items must not all vanish. In the end 5 + 7 + 3 makes 15, no more and no less.
    for (float seconds : {0.3f, 0.7f}) {
        Run(seconds);
        Items().SetSceneActive(part, false);
        Run(20);
        EXPECT_GT(Items().ItemCount(), 0);
        Items().SetSceneActive(part, true);
    }
    ASSERT_TRUE(RunUntilCollected());
    EXPECT_EQ(Wallet(), 15);
}

TEST_F(Collectables, ARewardArrivesThoughItsCallerIsStopped) {
    RoutineHandle caller = Apply(Planks(137), Close);
    Run(0.1f);
    // The caller ends after 0.1 s with the items still on their way; the flights must not depend
    // on it.
    caller.Stop();
    ASSERT_TRUE(RunUntilCollected());
    EXPECT_EQ(Wallet(), 137);
}

TEST_F(Collectables, AnItemThatIsRemovedTwiceServesOneRewardOnly) {
    auto old = Items().CreateManualFlightReward({.Reward = Planks(1), .Position = Far});
    // Frees the item, so the next reward may get the same object. The second removal with the
    // outdated handle must then do nothing: otherwise the item would be taken from its new reward,
    // or be handed out twice.
    Items().RemoveItems(old);
    auto next = Items().CreateStaticFlightReward({.Reward = Planks(2), .Position = Close, .BatchCount = 2});
    Items().RemoveItems(old);
    ASSERT_TRUE(next[0].Item && next[1].Item);
    EXPECT_NE(next[0].Item.Get(), next[1].Item.Get());

    // Two planks on two items make one each. Both items disappear, but the wallet ends at 1, so
    // just one of these two ways of collecting pays on arrival.
    next[0].Item->StartRoutine(Items().ManualFlightCollectRoutine(next[0], 0, true));
    next[1].Item->StartRoutine(Items().StaticFlightCollectRoutine(next[1]));
    ASSERT_TRUE(RunUntilCollected());
    EXPECT_EQ(Wallet(), 1);
}

TEST_F(Collectables, AHiddenItemLandsAndIsVisibleForTheNextReward) {
    auto thrown = Items().CreateStaticFlightReward({.Reward = Planks(1), .Position = Far});
    CollectableItem& item = *thrown[0].Item;
    const auto& model = item.GetObject().FindChild("renderersRoot/model")->Get<MeshRenderer>();
    Items().SetVisible(false);
    EXPECT_FALSE(model.IsEnabled());
    RoutineHandle landing = item.StartRoutine(item.LandingRoutine());
    // The landing has to go on while the item can't be seen: it still runs at 0.5 s and must end
    // near the ground.
    Run(0.5f);
    EXPECT_TRUE(landing.IsRunning());
    ASSERT_TRUE(RunUntil([&] { return !landing.IsRunning(); }, 3));
    EXPECT_LT(item.Position().y, 0.6f);
    item.GetObject().SetLocalScale(Vector3(0.25f)); // as after a flight into a chest
    // Visibility is never switched back on here. Removal itself has to restore the renderer and
    // the scale, or the next reward to use the item would be invisible or too small.
    Items().RemoveItems(thrown);
    EXPECT_TRUE(model.IsEnabled());
    EXPECT_EQ(item.GetObject().LocalScale(), Vector3(1));
}

TEST_F(Collectables, HitsDropSetsAndAHealthPackHeals) {
    HitReward reward{{Planks(2)}, 4};
    CharacterHealthRewardGiver giver(reward, Me().GetObject());
    giver.SpawnReward(1, 0.4f);
    EXPECT_EQ(Items().ItemCount(), 4);

    // The pack needs damage to heal, as at full health no gain could be seen. An amount of 25
    // brings back a quarter of the health, and 0.249 leaves room for rounding.
    Services::Get<UnitService>().TakeDamage({.Receiver = Me(), .Damage = 60});
    float before = Units().GetHealthPercentage(Me());
    Items().CreateAttractedReward({.Reward = {.RewardType = RewardType::HealthPack, .Amount = 25}, .Position = Close}, 0);
    ASSERT_TRUE(RunUntil([&] { return Units().GetHealthPercentage(Me()) > before + 0.249f; }, 2));
}

TEST_F(Collectables, AWeaponThatDoesNotFitWaitsForRoom) {
    Reward gun = CreateNewWeaponReward("weapon_smg", Rarity::Epic);
    // Fills the bag up to 15, which leaves a single place for the two guns that follow.
    auto& bag = Game().InventoryState.InventoryWeapons;
    while (bag.size() < 15) Services::Get<InventoryService>().AddWeapon(gun.Weapon);
    Apply(gun, Close);
    Apply(gun, Close);
    EXPECT_EQ(bag.size(), 16); // the first is the player's at once
    Run(2.6f); // epic ones lie for 2.7 s
    // Both guns still lie on the ground and show their overheads, although the first is already in
    // the bag.
    EXPECT_EQ(All<UIWeaponCollectOverhead>(Inactive::Skip).size(), 2);
    Run(10);
    EXPECT_EQ(bag.size(), 16);
    EXPECT_EQ(Items().ItemCount(), 1);
    // The saved list holds only the gun without a place; the other one is already in the saved
    // bag.
    EXPECT_EQ(Game().CollectablesState.WaitingWeapons.size(), 1) << "a save holds both";

    Items().OnPlayStarted(); // it is thrown out again after a restart, and is still one gun
    // The gun that lay there and the one thrown out again are two items for one waiting weapon.
    EXPECT_EQ(Items().ItemCount(), 2);
    Run(10);
    EXPECT_EQ(bag.size(), 16);
    // Makes two places, enough for a gun counted twice to show itself: 16 - 2 + 1 is 15, and a
    // duplicate would make it 16.
    bag.RemoveAt(0);
    bag.RemoveAt(0);
    ASSERT_TRUE(RunUntilCollected(10));
    EXPECT_EQ(bag.size(), 15);
    EXPECT_THAT(Game().CollectablesState.WaitingWeapons, testing::IsEmpty());
    // Hidden overheads are included, so they have to be gone and not just switched off.
    EXPECT_THAT(All<UIWeaponCollectOverhead>(Inactive::Include), testing::IsEmpty());
}

TEST_F(Collectables, ARequestedWeaponDropsAtTheLastKillOfItsGang) {
    auto& rewards = Services::Get<BanditKillRewardService>();
    auto& inventory = Services::Get<InventoryService>();
    EventBuffer<GangType> completed;
    std::vector<GangType> gangs;
    rewards.AddRequestCompletedEventBuffer(completed);
    // Without this a kill could drop a weapon by chance, and the checks for the requested one
    // would mean nothing.
    rewards.SetGeneratedWeaponProbableRewardsEnabled(false);
    rewards.RequestReward(GangType::Razors, CreateNewWeaponReward("weapon_smg", Rarity::Rare).Weapon, 3);

    BanditKillContext razor{.WorldPoint = Close, .GangType = GangType::Razors}, moretti{.WorldPoint = Far, .GangType = GangType::Moretti};
    // Two of the three kills count for the request, because the Moretti one is another gang's.
    // That leaves one of the three kills asked for, and no weapon yet.
    rewards.RewardKills(std::array{razor, moretti, razor});
    ASSERT_TRUE(RunUntilCollected());
    EXPECT_GE(Wallet(ResourceType::Dollar), 35);
    EXPECT_FALSE(inventory.HasEquippedWeapons());
    EXPECT_EQ(Game().BanditKillRewardState.RequestStates.Get(GangType::Razors).KillsRemaining, 1);

    // The third kill completes the request: the weapon arrives and is equipped, the event is
    // buffered once, and the request leaves the saved state.
    rewards.RewardKills(std::array{razor});
    ASSERT_TRUE(RunUntilCollected());
    completed.Flush(gangs);
    EXPECT_THAT(gangs, testing::ElementsAre(GangType::Razors));
    EXPECT_EQ(inventory.GetEquippedSlots(), 1);
    EXPECT_TRUE(Game().BanditKillRewardState.RequestStates.empty());
    // The buffer is a local of this test, so the service must let go of it before it is destroyed.
    rewards.RemoveRequestCompletedEventBuffer(completed);
}

namespace {

class CollectablePoints : public Collectables {
protected:
    void SetUp() override {
        Collectables::SetUp();
        // The near point can be taken twice and cools down for 4 s. The far point copies all that
        // and changes only its place and id.
        Content::Read("templates/test_points.txt", R"(
            {name: near_point, at: [3, 0.6, 0], CollectableSpawnPoint: {id: a, reward: {ResourceType: Plank, Amount: 5}, collectionCount: 2,
                respawnCooldownInSeconds: 4}}
            {name: far_point, from: near_point, at: [3, 0.6, -8], CollectableSpawnPoint: {id: b}})");
        Point = Clone(Content::Get<CollectableSpawnPoint>("near_point"));
        Controller = Make<RepeatedCollectablesController>(Me());
        // Looked up after the controller is made, hidden ones included, and the last one found is
        // taken as the overhead of this controller.
        Overhead = All<UIRepeatedCollectableOverhead>(Inactive::Include).back();
        Controller->AddSpawnPoint(*Point);
    }

    // The overhead is updated first so that the click applies to the point near the player, and a
    // video has to be available before the offer is accepted.
    void WatchVideo() {
        Controller->OverheadUpdate();
        RunUntil([] { return Services::Get<IRewardedVideoService>().IsVideoAvailable(); });
        Overhead->Clicked.Raise();
    }

    // Waits for both the payment and one item less. The wallet alone isn't enough, since it can
    // rise while the planks still fly.
    bool Take() {
        WatchVideo();
        int before = Wallet(), lying = Items().ItemCount();
        return RunUntil([&] { return Wallet() > before && Items().ItemCount() < lying; }, 20);
    }

    // Active items in the scene that the service doesn't count: what a point leaves standing in
    // its place during the cooldown.
    static size_t Ghosts() {
        std::vector<CollectableItem*> items;
        Scenes::FindAll(items, Inactive::Skip);
        return items.size() - Items().ItemCount();
    }

    bool IsOfferShown() const { return Overhead->GetObject().FindChild("activeContainer")->IsActiveSelf(); }

    Ref<CollectableSpawnPoint> Point;
    Ref<UIRepeatedCollectableOverhead> Overhead;
    Own<RepeatedCollectablesController> Controller;
};

} // namespace

TEST_F(CollectablePoints, RefillUntilTheyAreUsedUp) {
    ASSERT_TRUE(Take());
    // The point refills between 5 and 6 s after the take, later than the bare cooldown of 4 s.
    // Until then the ghost stands there and nothing is offered.
    Run(5);
    EXPECT_EQ(Ghosts(), 1);
    EXPECT_FALSE(IsOfferShown());
    Run(1);
    EXPECT_EQ(Ghosts(), 0);
    EXPECT_TRUE(IsOfferShown());
    ASSERT_TRUE(Take());
    Run(7);
    // Both takes are used up, so adding the point anew must bring neither an item nor a ghost. The
    // wallet stays at 2 x 5.
    Controller->AddSpawnPoint(*Point);
    EXPECT_EQ(Wallet(), 10);
    EXPECT_EQ(Items().ItemCount() + Ghosts(), 0);
}

TEST_F(CollectablePoints, ARewardSetAfterATakeIsTheNextOne) {
    WatchVideo();
    ASSERT_TRUE(RunUntil([] { return Wallet() == 5; }, 20));
    // The planks in flight are already paid, so the new reward must not change them: the wallet
    // stays at 5 until the next take adds 100.
    Controller->TrySetReward(*Point, Planks(100)); // while the planks still fly
    Run(8);
    EXPECT_EQ(Wallet(), 5);
    ASSERT_TRUE(Take());
    EXPECT_EQ(Wallet(), 105);
    Run(2);
    // A reward set while the point cools down waits for the refill as well. This is the third take
    // on a point made for two, so setting a reward also allows a further take.
    Controller->TrySetReward(*Point, Planks(200)); // in the cooldown
    Run(4);
    EXPECT_EQ(Items().ItemCount(), 1);
    ASSERT_TRUE(Take());
    EXPECT_EQ(Wallet(), 305);
}

TEST_F(CollectablePoints, TheCooldownLeavesTheNeighbourAloneAndNoGhostBehind) {
    Controller->AddSpawnPoint(Clone(Content::Get<CollectableSpawnPoint>("far_point")));
    ASSERT_TRUE(Take());
    Put({0, 0, -8});
    Controller->OverheadUpdate();
    // The near point is still cooling down, but beside the far one the offer must show. Removing
    // the near point in this state has to take its ghost along.
    Run(2);
    EXPECT_TRUE(IsOfferShown());
    Controller->RemoveSpawnPoint(*Point);
    Run(0.1f);
    EXPECT_EQ(Ghosts(), 0);
}

} // namespace Vantor
