/*
 * Gives scripts their words for island missions, button chests, the dungeon and a toll barrier. A
 * mission can be played in steps: "offer" fixes the island, "rob" lets a test player reach the
 * exit, and "cashin" taps the button and compares the wallet. Commands return their routine to the
 * runner, while actions that need one start it on the coroutine host. The barrier keeps its state
 * in one shared object that the lock facts read, so it serves one lock at a time.
 */
#include "activities/robbery_missions/RobberyMissionsService.h"
#include "app/dungeon/DungeonService.h"
#include "app/flow/LevelFlows.h"
#include "core/persistence/ResourceService.h"
#include "core/services/CoroutineHost.h"
#include "economy/locks/LootChestResourceTaker.h"
#include "economy/locks/ResourcesLockPresenter.h"
#include "economy/loot_chests/ButtonChestPresenters.h"
#include "economy/loot_chests/LootChestPlacementCalculator.h"
#include "economy/loot_chests/LootChestService.h"
#include "player/hub/PlayerService.h"
#include "playtest/player/Screen.h"
#include "playtest/player/TestPlayer.h"
#include "playtest/player/Toll.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/levels/SceneService.h"

namespace Vantor {

// Actions are plain functions and cannot await anything, so their long work is handed to the
// coroutine host and goes on after the action has returned.
static void StartBesideScript(Routine routine) { Services::Get<CoroutineHost>().StartRoutine(std::move(routine)); }

// The offer is random, so a script that wants one island writes it into the first entry.
static void OfferIsland(const std::string& index) { SavedGame().RobberyMissionsState.CurrentMissions[0] = {std::stoi(index), 0, false}; }

static Routine PlayToIslandExit(std::string rest) {
    constexpr float patience = 150, settling = 6; // seconds
    auto player = Make<TestPlayer>(TestPlayer::WayToPlay(rest));
    Toll toll;
    auto isLost = [] { return Services::Get<SceneService>().IsChangingLevel(); };
    // The toll is taken inside the condition, so it looks each time the condition is tested. The
    // wait ends when the reward window appears or a level change begins, and gives false if
    // neither happens within 150 seconds.
    bool isOver = co_await UntilWithin(patience, [&] {
        toll.Look();
        return isLost() || UISystem::Get<UIRobberyMissionReward>().IsActiveInTree();
    });
    // Printed before the tests that throw, so that a failed run leaves its toll in the output too.
    std::printf("%s\n", toll.Text().c_str());
    if (!isOver) throw InvalidData("the test player has not reached the exit");
    // Reaching the exit shows the reward window without leaving the level, so a level change at
    // this point is taken as death.
    if (isLost()) throw InvalidData("the test player has died on the island");
    player = {};
    co_await Seconds(settling); // the stick is let go, and the last drops arrive
}

// Taps the button that ends a mission: back in the city the wallet must have grown by that multiple of the dollars that were held.
static Routine CheckPayout(std::string factor, std::string button) {
    auto dollars = [] { return SavedGame().ResourcesState.GetResource(ResourceType::Dollar); };
    // Worked out before the tap, as the payout changes the wallet. The held dollars count as
    // already in the wallet, hence the factor minus one: with 500 in the wallet and 80 of them
    // held, factor 2 expects 580, factor 1 expects 500 and factor 0 expects 420.
    int expected = dollars() + (std::stoi(factor) - 1) * Services::Get<RobberyMissionsService>().GetHeldAmount(ResourceType::Dollar);
    Control* control = Screen::FindControl(button);
    if (!control) throw InvalidData("there is no button " + button);
    co_await TapAt(control->GetObject());
    // The wait has two parts: first for the level change to begin, then for it to end.
    // UntilLevelStands alone would return at once if the change had not begun yet.
    if (!co_await UntilWithin(60, [] { return Services::Get<SceneService>().IsChangingLevel(); }))
        throw InvalidData("the mission has not ended");
    co_await UntilLevelStands();
    if (dollars() != expected) throw InvalidData(Format("the wallet holds {0} dollars instead of {1}", dollars(), expected));
}

// Lets the player pay for a chest by standing in its area. The overhead shows the price, the taker
// runs while the player is inside, and once the taker reports the chest unlocked, both the
// overhead and the chest are removed.
static Routine PayForChestRoutine(Ref<LootChestView> view, ResourceAmount price) {
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    auto& overhead = *overheads.Add<UIUnlockRequirementOverhead>(view->RequirementPivot());
    overhead.SetAmount(price.Amount, price.Amount);
    overheads.Show(overhead);
    view->ShowEntranceArea();
    auto taker = Make<LootChestResourceTaker>(*view, price, overhead);
    for (bool wasInside = false; !taker->IsUnlocked(); co_await NextFrame()) {
        bool isInside = view->IsInside(Services::Get<PlayerService>().Player().Position());
        // exchange returns the value of the frame before, so Run and Stop are called only when the
        // player crosses the edge, not on every frame. As the first value is false, a player who
        // already stands inside starts the taker at once.
        if (std::exchange(wasInside, isInside) != isInside) isInside ? taker->Run() : taker->Stop();
    }
    overheads.HideAndRemove(overhead);
    LootChestViewFactory::Destroy(*view);
}

static void PlaceButtonChest(const std::string& rest) {
    std::istringstream words(rest);
    std::string kind, id;
    Vector3 place;
    // All four words must be there and the last two must be numbers, as in "paid some_chest 10
    // 20". The height is not read and keeps its default.
    if (!(words >> kind >> id >> place.x >> place.z)) throw InvalidData("this takes a kind, a chest id and a place");
    const Vector3 facing(0, 0, -1);
    // Six kinds share four routines: "tutorial" is "resource" with the last flag set, and "bonus"
    // is "video" with the last flag set. The "paid" kind has a fixed price of 20 dollars.
    if (kind == "free")
        StartBesideScript(FreeLootChestsPresenter::SpawnAndLootRoutine(id, 0, place, facing));
    else if (kind == "resource" || kind == "tutorial")
        StartBesideScript(ResourceLootChestsPresenter::SpawnAndLootRoutine(id, 0, place, facing, kind == "tutorial"));
    else if (kind == "bonus" || kind == "video")
        StartBesideScript(Services::Get<LootChestService>().LootGeneralChestRoutine(id, 0, place, facing, false, true, kind == "bonus"));
    else if (kind == "paid")
        StartBesideScript(PayForChestRoutine(LootChestPlacementCalculator::SpawnChest(id, place, facing), {ResourceType::Dollar, 20}));
    else
        throw InvalidData("there is no such kind of chest");
}

namespace {

// A toll barrier that takes tokens.
struct ScriptedLock final : IResourcesLockDelegate {
    int GetUnlockUsedResourceCount() const override { return Paid; }

    void AddUnlockUsedResourceCount(int count) override { Paid += count; }

    Vector3 GetUnlockCollectablesTargetPoint() const override { return Target; }

    // The running total, which the presenter can both read and add to. It outlives the barrier, so
    // "lock.paid" still reports it until the next lock sets it back to 0.
    int Paid = 0;
    Vector3 Target;
    // Set by ScriptedLockRoutine when the presenter's routine has ended, not by any of the methods
    // above.
    bool IsOpen = false;
} scriptedLock;

} // namespace

static Routine ScriptedLockRoutine(Vector3 place, int price) {
    Object& root = Clone(Content::Get<Object>("toll_barrier"), nullptr);
    root.SetPosition(place);
    Object& pivot = *root.FindChild("pivot");
    // Clears what an earlier lock has left. This must come before the target is set, which it
    // would wipe, and before the presenter starts to read the paid count.
    scriptedLock = {};
    scriptedLock.Target = pivot.Position();
    auto lock = Make<ResourcesLockPresenter>(
        ResourceType::Token, price, *root.FindDown<AreaChecker>(Inactive::Include), pivot, scriptedLock, "lock", "ScriptedLock");
    co_await lock->RunRoutine();
    scriptedLock.IsOpen = true;
    root.Destroy();
}

void AddIslandWords() {
    ScriptRunner::AddAction("offer", OfferIsland);
    ScriptRunner::AddCommand("rob", PlayToIslandExit);
    // The whole text is passed as the factor too, because stoi stops at the first character that
    // is no digit: "2 Claim Now" gives factor 2. The button is everything after the first space,
    // so its name may contain spaces.
    ScriptRunner::AddCommand("cashin", [](std::string rest) { return CheckPayout(rest, rest.substr(rest.find(' ') + 1)); });
    ScriptRunner::AddAction("exitflow", [](const std::string&) { StartBesideScript(Services::Get<IExitFlow>().RunRoutine()); });
    ScriptRunner::AddAction("buttonchest", PlaceButtonChest);
    ScriptRunner::AddAction("lock", [](const std::string& rest) {
        auto [x, z, price] = ReadNumbers<3>(rest);
        StartBesideScript(ScriptedLockRoutine({x, 0, z}, int(price)));
    });

    // "changing" also covers the time in which no dungeon service is registered. That is tested
    // first, so the service is asked for its state only when it exists.
    GameFacts::Add("level", [] {
        const auto* dungeon = Services::TryGet<DungeonService>();
        if (!dungeon || Services::Get<SceneService>().IsChangingLevel()) return std::string("changing");
        return dungeon->IsInside() ? std::string("dungeon") : Format("city_{0}", SavedGame().CityLoadState.ActiveCityIndex);
    });
    GameFacts::Add("mission.isListed", [] { return UISystem::Get<UIRobberyMissions>().IsActiveInTree(); });
    GameFacts::Add("mission.isAtExit", [] { return UISystem::Get<UIRobberyMissionReward>().IsActiveInTree(); });
    GameFacts::Add("mission.held", [] { return double(Services::Get<RobberyMissionsService>().GetHeldAmount(ResourceType::Dollar)); });
    // Reads the first entry, the same one that "offer" writes.
    GameFacts::Add("mission.isDone", [] { return SavedGame().RobberyMissionsState.CurrentMissions[0].IsCompleted; });
    GameFacts::Add("dungeon.isWaiting", [] { return Services::Get<DungeonService>().IsCooldownRunning(); });
    GameFacts::Add("dungeon.count", [] { return double(SavedGame().DungeonState.CompletedDungeonCount); });
    GameFacts::Add("lock.paid", [] { return double(scriptedLock.Paid); });
    GameFacts::Add("lock.isOpen", [] { return scriptedLock.IsOpen; });
}

} // namespace Vantor
