/*
 * Plays the game at random with touches, keys and the stick, and checks that the player can still
 * get free afterwards. PlayAsMonkey draws up to five whims in a row from a table and runs each
 * through Attempt, which limits its time, while a stray finger and the tallies run beside it.
 * After each such row GetBackToStreet must bring the player to a free walk, or it throws with a
 * picture and the facts. FollowHabit plays a single act from a second table, chosen among those
 * possible at that moment. The tallies are shared by the whole program run.
 */
#include "playtest/player/Monkey.h"

#include "activities/robbery_missions/RobberyMissionsService.h"
#include "activities/street_robbery/RobberyItem.h"
#include "app/dungeon/DungeonEntrances.h"
#include "app/dungeon/DungeonService.h"
#include "app/life/PlayerLifeLoop.h"
#include "bandits/battle_areas/BattleArea.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/buildings/Building.h"
#include "city_life/bots/BotVisualizer.h"
#include "city_life/bots/UIBotProfileView.h"
#include "city_life/police/PoliceSystem.h"
#include "construction/constructs/WorkbenchView.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/heists/HeistService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/random/RandomExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "hud/input/RawInput.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/shop/ClothShopView.h"
#include "platform/navigation/Navigation.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/hub/PlayerService.h"
#include "player/movement/ParkourObject.h"
#include "player/movement/SwimState.h"
#include "playtest/player/Driving.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/TestPlayer.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"
#include "world/buildings/DoorEntrance.h"
#include "world/levels/LoadingViewService.h"
#include "world/levels/SceneService.h"

#include <cstdio>

namespace Vantor::Monkey {

namespace {

PlayerService& Players() { return Services::Get<PlayerService>(); }

// The service is asked for with TryGet, since it may be missing between levels. IsPlaying tests
// this first, so that Players() is not called without a level.
bool HasLevel() { return !Services::Get<SceneService>().IsChangingLevel() && Services::TryGet<PlayerService>(); }

bool IsPlaying() { return HasLevel() && Players().HasPlayer(); }

bool IsInDungeon() { return Services::Get<DungeonService>().IsInside(); }

bool IsInFight() { return Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea(); }

bool IsCovered() { return UISystem::Instance().IsAnyWindowOpened() || !Services::Get<RawInput>().CanSteer(); }

Routine Pause(float from, float to) { co_await Seconds(GameRandom().Between(from, to), TimeKind::Real); }

// What has happened

template <PresenterType Window> bool IsWindowOpen() { return UISystem::Instance().IsAnyOfPresenterOpen({Window}); }

bool HasJustCrashed() {
    constexpr float suddenLoss = 5; // m/s between two checks
    static float lastSpeed = 0;
    const Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    float speed = car ? car->Velocity().Length() : 0;
    // 12 m/s at the last check and 4 now is a loss of 8 and counts. Stepping out of a car also
    // drops the speed to 0, which the test for a car keeps from counting. The exchange stores the
    // new speed in either case.
    return std::exchange(lastSpeed, speed) - speed > suddenLoss && car;
}

bool IsAlarmed() {
    const auto* police = Services::TryGet<PoliceSystem>(); // islands have none
    return (police && police->Alarmed()) || Services::Get<HeistService>().IsAlarmed();
}

struct Tally {
    const char* Name;
    bool (*IsHappening)() = nullptr; // null: counted by Count
    bool WasHappening = false;
    int Times = 0;
};

// KeepTallies watches the rows that have a condition. The others are raised by Count, which finds
// them by name, so a name passed to it must stand here.
Tally tallies[] = {
    {"rides", IsPlayerInCar},
    {"crashes", HasJustCrashed},
    {"fights", IsInFight},
    {"deaths", [] { return Services::Get<PlayerLifeLoop>().IsReviving(); }},
    {"climbs", [] { return dynamic_cast<const IClimbState*>(&*Players().Movement().State()) != nullptr; }},
    {"swims", [] { return Players().IsInMovementState<SwimState>(); }},
    {"swings", [] { return Players().Farmer().IsHitting(); }},
    {"houses", [] { return Players().IsInsideBuilding(); }},
    {"heists", [] { return Services::Get<BuildingLockService>().IsInsideBuilding(); }},
    {"alarms", IsAlarmed},
    {"bags", IsWindowOpen<PresenterType::Inventory>},
    {"shops", IsWindowOpen<PresenterType::ClothShop>},
    {"dailies", IsWindowOpen<PresenterType::DailyQuests>},
    {"talents", IsWindowOpen<PresenterType::Talents>},
    {"settings", [] { return Screen::FindPlace("settings_view/closeButton").has_value(); }},
    {"maps", [] { return Screen::FindPlace("map_view/closeButton").has_value(); }},
    {"videos", [] { return Screen::FindPlace("test_rewarded_video/closeButton").has_value(); }},
    {"rivals", [] { return UISystem::Get<UIBotProfileView>().IsOpened(); }},
    {"dungeons", IsInDungeon},
    {"levels"},
    {"overheads"},
    {"taps"},
    {"keys"},
    {"escapes"},
};

void Count(std::string_view name) { ++std::ranges::find(tallies, name, &Tally::Name)->Times; }

// Time must stop while the bag or the talents are open, because the player can't fight back then.
void CheckTimeUnderWindows() {
    if (Clock::Scale() > 0 && UISystem::Instance().IsAnyOfPresenterOpen({PresenterType::Inventory, PresenterType::Talents}))
        throw InvalidData(Format("time runs at {0} behind a window, in step {1}", Clock::Scale(), TextOf(*GameFacts::Find("quest.step"))));
}

Routine KeepTallies() {
    // hadLevel begins as true, so a level that is there at the start isn't counted; the count
    // rises when a level goes away. The wait stands in the loop's head, so that `continue` also
    // passes through it.
    for (bool hadLevel = true;; co_await Frames(12)) {
        if (std::exchange(hadLevel, HasLevel()) && !hadLevel) Count("levels");
        if (!IsPlaying()) continue;
        CheckTimeUnderWindows();
        // The exchange gives the old state and stores the new one, so a count rises only when a
        // thing begins: false, true, true, false, true counts 2.
        for (Tally& tally : tallies)
            if (tally.IsHappening && !std::exchange(tally.WasHappening, tally.IsHappening()) && tally.WasHappening) ++tally.Times;
    }
}

// Small moves

Routine Gesture(int finger, float aimedShare) {
    Count("taps");
    return RandomGesture(finger, aimedShare);
}

Routine PressRandomKey() {
    using enum Key;
    // E stands twice among the 20 and so comes up in 1 of 10 presses.
    static constexpr Key keys[] = {E, E, C, I, T, J, Escape, Enter, Space, Digit1, Digit2, Digit3, W, A, S, D, Up, Down, Left, Right};
    Count("keys");
    Key key = Next(GameRandom(), keys);
    return HoldKey(key, 1 + GameRandom().Below(30));
}

Routine TapControl(const Control* control) { // null: does nothing
    if (!control) co_return;
    Count("taps");
    Vector2 place = *FindTouchPlace(control->GetObject());
    co_await DragFinger(place, place, 2);
}

// Gestures and keys at random moments, whatever else goes on; now and then a burst of them.
Routine StrayFinger(float longestPause) {
    for (;;) {
        // Half of the pauses stay below 0.3 s, which makes the bursts.
        co_await Pause(0, Chance(0.5f) ? 0.3f : longestPause);
        // Taps and drags of the other routines use finger 3, so this one can be down at the same
        // time.
        co_await (Chance(0.3f) ? PressRandomKey() : Gesture(4, 0.5f));
    }
}

// One try at getting rid of whatever covers the game.
Routine TryToClose() {
    Control* way = Chance(0.7f) ? Screen::PointedControl() : nullptr; // the hand may lie under the window
    if (!way) way = Screen::WayOut();
    if (!way) way = Screen::FindControl("skipButton");
    // With a way out, 90 of 100 tries tap it, 3 press Escape and 7 are random gestures. Without
    // one it is 30 and 70. The misses help when the control that was found does not close the
    // window.
    co_await (way && Chance(0.9f) ? TapControl(way) : Chance(0.3f) ? HoldKey(Key::Escape) : Gesture(3, 0.9f));
    co_await Pause(0.3f, 0.8f);
}

Routine Fumble(float seconds) {
    // Returns at once when nothing covers the game, so callers need not ask first.
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end && IsCovered();) {
        co_await (Chance(0.15f) ? PressRandomKey() : Gesture(3, 0.85f));
        co_await Pause(0, Chance(0.3f) ? 0.8f : 0);
    }
}

// Plays a little with a window that has opened, and closes it.
Routine DealWithWindow() {
    // The loop below has no time limit of its own; Attempt, which runs the whims and habits, ends
    // it if a window never closes.
    co_await Fumble(GameRandom().Between(0, 5));
    while (IsCovered()) co_await TryToClose();
}

Routine PushStick(Vector2 stick, float seconds) {
    HeldStick finger;
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end; co_await NextFrame()) finger.Hold(stick);
    // Lifted here and not just by the destructor, so that two frames pass with the stick up before
    // the next move.
    finger.Hold({});
    co_await Frames(2);
}

Routine Wander(float seconds) {
    // The time is looked at only between pushes, so even Wander(0.1f) makes one whole push, and
    // the last push can run up to 3 s over.
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end;) {
        if (IsCovered()) co_await DealWithWindow();
        Vector2 stick = GameRandom().InUnitCircle();
        co_await PushStick(Chance(0.7f) ? Normalize(stick) : stick, GameRandom().Between(0.1f, 3));
    }
}

Routine PressCarButton() { return Chance(0.5f) ? HoldKey(Key::E) : TapControl(Screen::FindControl("transport_enter_button/button")); }

// By car for as long as the player has one and the place is far, then on foot. It gives up when it gets no nearer.
Routine Travel(Vector3 place, float arrived) {
    constexpr float parkWithin = 20, patience = 14; // m, s
    if (IsPlayerInCar() && FlatDistanceTo(place) > parkWithin && Chance(0.6f)) co_await DriveTo(place, parkWithin);
    // Asked anew, because the drive may have been skipped or may have ended without a car. The
    // rest of the way is on foot.
    if (IsPlayerInCar()) {
        co_await Pause(0, 2);
        co_await PressCarButton();
        co_await Pause(1, 2);
    }
    Walker walker;
    float nearest = INFINITY;
    for (double nearerAt = Clock::Time(); FlatDistanceTo(place) > arrived && Clock::Time() < nearerAt + patience;) {
        // The patience begins anew only for a gain of more than 1 m: with 30 m as the nearest,
        // 29.5 changes nothing and 28.9 does. The first pass sets it, as a real distance is below
        // infinity. Game time is used, so a window that stops time costs no patience.
        if (FlatDistanceTo(place) < nearest - 1) nearest = FlatDistanceTo(place), nearerAt = Clock::Time();
        if (IsCovered()) {
            walker.Stand();
            co_await DealWithWindow();
        }
        walker.Towards(place);
        co_await Frames(3);
    }
    walker.Stand();
    co_await Frames(2);
}

// The place of a random component of these types, also in a sleeping part. Near ones are preferred.
template <class... Things> std::optional<Vector3> ChoosePlace(Inactive inactive = Inactive::Include) {
    std::vector<Vector3> places;
    auto add = [&]<class Thing>(std::vector<Thing*> things) {
        Scenes::FindAll(things, inactive);
        for (const Thing* thing : things) places.push_back(thing->GetObject().Position());
    };
    (add(std::vector<Things*>()), ...);
    if (places.empty()) return std::nullopt;
    // The nearest of three draws, which may hit the same place more than once. Of two places the
    // nearer one wins 7 times in 8.
    return std::ranges::min({Next(GameRandom(), places), Next(GameRandom(), places), Next(GameRandom(), places)}, {}, FlatDistanceTo);
}

// Whims: the activities that random play picks from

Routine Stroll() { return Wander(GameRandom().Between(4, 15)); }

// Goes there, waits for what happens, and taps what is offered.
template <class... Things> Routine Visit() {
    std::optional<Vector3> place = ChoosePlace<Things...>();
    if (!place) co_return;
    co_await Travel(*place, 1.6f);
    co_await Pause(0, 1);
    co_await Fumble(8);
    for (int tries = 2 + GameRandom().Below(3); tries > 0; --tries) {
        co_await Pause(0.3f, 3);
        auto isOverhead = [](const Control& control) { return control.GetObject().FindUp<UIOverheadElement>(Inactive::Skip) != nullptr; };
        std::vector<Control*> offers = FindTouchable(isOverhead);
        // Counts tries that found an offer, so one overhead can count several times.
        if (!offers.empty()) Count("overheads");
        // Without an offer a short push moves the player a little, and the next try may find one.
        co_await (offers.empty() ? Wander(0.1f) : TapControl(Next(GameRandom(), offers)));
    }
}

Routine Climb() {
    std::optional<Vector3> place = ChoosePlace<ParkourObject>();
    if (!place) co_return;
    co_await Travel(*place, 4);
    for (int runs = 0; runs < 3; ++runs) {
        // The direction is taken anew for each run, since Wander has moved the player meanwhile.
        co_await PushStick(StickTowards(ToXZ(*place - ThePlayer().Position())), GameRandom().Between(1, 4));
        co_await Wander(1);
    }
}

Routine Swim() {
    constexpr float shoreZ = -104, farthest = 110; // m
    Vector3 shore(ThePlayer().Position().x, 0, shoreZ);
    // The goal has the player's own x, so this is the distance along z: from z = 0 it is 104 and
    // the swim takes place, from z = 20 it is 124 and it doesn't.
    if (FlatDistanceTo(shore) > farthest) co_return;
    co_await Travel(shore, 2);
    co_await PushStick(StickTowards({0, -1}), 3);
    co_await Wander(GameRandom().Between(2, 25));
}

// Runs the routine until it ends, the time is up or the level changes. True: it has ended by itself.
RoutineOf<bool> Attempt(Routine routine, float seconds) {
    // The routine can be stopped at any of its waits. What it holds down must therefore be let go
    // by a destructor, as HeldStick and the Undo in DragFinger do.
    Owner owner;
    RoutineHandle running = owner.StartRoutine(std::move(routine));
    for (double end = Clock::RealTime() + seconds; running.IsRunning() && IsPlaying() && Clock::RealTime() < end;) co_await NextFrame();
    // Read before Stop, after which the handle could no longer tell the two endings apart.
    bool hasEnded = !running.IsRunning();
    running.Stop();
    co_await Frames(3); // the fingers lift
    co_return hasEnded;
}

Routine DriveAbout() {
    constexpr float longestDrive = 40; // s: the random goal may lie behind a wall
    co_await UntilWithin(6, IsPlayerInCar);
    // The wait can end without a car, so each part asks again.
    if (IsPlayerInCar() && Chance(0.5f))
        co_await Attempt(DriveTo(ThePlayer().Position() + ToXZ(GameRandom().InUnitCircle() * 90, 0), 20), longestDrive);
    // 0 to 11 pushes, about three of four with the stick up and the others with it down, each
    // turned aside by up to 50.
    for (int turns = GameRandom().Below(12); turns > 0 && IsPlayerInCar(); --turns)
        co_await PushStick(Rotate({0, Chance(0.75f) ? 1.f : -1.f}, GameRandom().Between(-50, 50)), GameRandom().Between(0.5f, 3));
    if (Chance(0.5f)) co_await PressCarButton();
}

Routine TakeCar() {
    for (int tries = 0; tries < 3 && !IsPlayerInCar(); ++tries) { // a car of the traffic has moved on meanwhile
        if (std::optional<Vector3> place = ChoosePlace<Car>(Inactive::Skip)) co_await Travel(*place, 2.5f);
        co_await Pause(0.2f, 0.6f);
        if (!Screen::FindControl("transport_enter_button/button")) continue;
        co_await PressCarButton();
        break;
    }
    co_await DriveAbout();
}

Routine CallOwnCar() {
    co_await HoldKey(Key::C);
    co_await DriveAbout();
}

Routine PlayProperly(float seconds) {
    // Held only for the length of the wait, so the tester is gone when the whim ends or is
    // stopped.
    auto tester = Make<TestPlayer>();
    co_await Seconds(seconds, TimeKind::Real);
}

Routine FollowGuidance() { return PlayProperly(GameRandom().Between(10, 50)); }

// The gun only fires while the stick is released, so a player who keeps running about loses.
Routine PickFight() {
    std::vector<Vector3> places;
    for (const auto& [point, bandit] : Services::Get<BanditsNpcService>().SpawnedContexts()) places.push_back(bandit.Character->Position());
    std::optional<Vector3> place = places.empty() ? ChoosePlace<BattleArea>() : Next(GameRandom(), places);
    if (!place) co_return;
    co_await Travel(*place, 3);
    if (IsInFight() && Chance(0.5f)) co_await PlayProperly(20);
    // Travel ends at once within 3 m of the goal and lets go of the stick, which gives a pause
    // between the pushes. The loop has no limit of its own: Attempt cuts off a fight that goes on
    // too long.
    while (IsInFight()) {
        co_await PushStick(Normalize(GameRandom().InUnitCircle()), 0.7f);
        co_await Travel(*place, 3);
    }
}

// Breaks into a locked house, takes what it can reach, and leaves.
Routine Burgle() {
    constexpr float hackSeconds = 7, pickUpSeconds = 2.5f;
    std::vector<DoorEntrance*> doors;
    Services::Get<BuildingLockService>().GetAvailableToUnlockEntrances(doors);
    if (doors.empty()) co_return;
    const Object& door = *Next(GameRandom(), doors)->DoorCenter();
    // With the door at z = 0 facing towards +z, outside is z = 1.4 and inside is z = -3.
    Vector3 outside = door.Position() + door.Forward() * 1.4f, inside = door.Position() - door.Forward() * 3;
    co_await Travel(outside, 0.6f);
    co_await Pause(hackSeconds, hackSeconds + 1);
    co_await Travel(inside, 1);
    // If the door has not opened, the loop is skipped and the player just walks back outside.
    // Inside, the loot is listed anew before each try.
    for (int tries = 0; tries < 3 && Services::Get<BuildingLockService>().IsInsideBuilding(); ++tries) {
        auto loot = Services::Get<BuildingObjectsService>().ObjectsIn(*Services::Get<BuildingLockService>().BuildingWithPlayer());
        if (!loot.empty()) co_await Travel(Next(GameRandom(), loot)->Position(), 1.8f);
        co_await Pause(0, pickUpSeconds);
    }
    co_await Travel(outside, 1);
}

Routine OpenWindow() {
    static constexpr const char* buttons[] = {"inventory_button/button", "talent_button/button", "daily_button/button",
        "settings_button/button", "map_button/button", "minimap/button"};
    co_await TapControl(Screen::FindControl(Next(GameRandom(), buttons)));
    co_await Pause(0, 1);
    co_await Fumble(GameRandom().Between(2, 12));
}

// Drawn evenly, so a row that stands more often is a likelier whim: FollowGuidance has 4 of 26,
// Swim 1.
constexpr Routine (*Whims[])() = {Stroll, Stroll, Climb, Swim, TakeCar, TakeCar, CallOwnCar, PickFight, PickFight, Burgle, OpenWindow,
    OpenWindow, OpenWindow, FollowGuidance, FollowGuidance, FollowGuidance, FollowGuidance, Visit<FarmSpawnPoint>, Visit<WorkbenchView>,
    Visit<Building>, Visit<RewardOfferSpawnPoint, GoldBatSpawnPoint, RobberySpawnPoint>, Visit<ClothShopSpawnPoint>,
    Visit<RobberyMissionPoint>, Visit<DungeonEntranceSpawnPoint>, MeetRival, MeetRival};

// Habits

bool IsFree() { return !IsCovered() && !IsPlayerInCar(); }

bool IsAtLeisure() { return IsFree() && !IsInFight(); }

Routine LeaveFight() {
    constexpr float away = 30; // m
    co_await Travel(ThePlayer().Position() + ToXZ(Normalize(GameRandom().InUnitCircle()) * away, 0), 3);
    co_await Pause(1, 5);
}

// The arrow is part of the condition because DriveOwnCarToTask takes its place without a test.
bool HasOwnCar() { return IsFree() && Screen::FindControl("transport_spawn_button/button") && Screen::ArrowGoal(); }

Routine DriveOwnCarToTask() {
    Vector3 task = Screen::ArrowGoal()->Place;
    co_await TapControl(Screen::FindControl("transport_spawn_button/button"));
    co_await UntilWithin(6, IsPlayerInCar);
    co_await Travel(task, 4);
}

Routine PressAnything() {
    for (int taps = 1 + GameRandom().Below(4); taps > 0; --taps) {
        co_await Gesture(3, 0.9f);
        co_await Pause(0.3f, 1.5f);
    }
}

// IsPossible is asked right before the choice, so Follow may rely on what it saw when it begins.
struct Habit {
    const char* Name;
    bool (*IsPossible)();
    Routine (*Follow)();
};

constexpr Habit Habits[] = {
    {"strays", IsFree, [] { return Wander(GameRandom().Between(2, 8)); }},
    {"leaves the fight", [] { return IsInFight() && IsFree(); }, LeaveFight},
    {"presses anything", [] { return true; }, PressAnything},
    {"takes the own car", HasOwnCar, DriveOwnCarToTask},
    {"takes any car", [] { return IsFree() && Screen::FindControl("transport_enter_button/button"); }, TakeCar},
    {"goes to a bench", IsAtLeisure, Visit<WorkbenchView>},
    {"goes to a node", IsAtLeisure, Visit<FarmSpawnPoint>},
    {"goes to a shop", IsAtLeisure, Visit<ClothShopSpawnPoint>},
    {"goes to a cash box", IsAtLeisure, Visit<RobberySpawnPoint>},
    {"goes to the vault", IsAtLeisure, Visit<DungeonEntranceSpawnPoint>},
    {"looks at a rival", [] { return IsAtLeisure() && !Scenes::FindAll<BotCharacter>(Inactive::Skip).empty(); }, MeetRival},
    {"looks for a fight", IsAtLeisure, Visit<BattleArea>},
};

// Getting free

// What keeps the player from walking; null: nothing.
const char* Hindrance() {
    // The order matters: the questions below need a level, and the first hindrance found is the
    // one that GetBackToStreet reports.
    if (!IsPlaying()) return "the level does not begin";
    if (Services::Get<LoadingViewService>().IsBlackScreenActive()) return "the screen stays black";
    if (IsCovered()) return "a window covers the stick";
    if (Clock::Scale() != 1) return "time stays stopped or slowed";
    if (Services::Get<PlayerLifeLoop>().IsReviving()) return "the player stays dead";
    if (Services::Get<RobberyMissionsService>().IsOnMissionScene()) return "the island can't be left";
    if (IsInDungeon()) return "the vault can't be left";
    if (IsPlayerInCar()) return "the player can't leave the car";
    return nullptr;
}

bool IsHudComplete() { return Services::Get<HudVisibilitySwitcher>().ShowsAllWanted(); } // not beside a car: "MY CAR" fades there

// Walks for a while towards a street near by. True once the player is on one, and some way from the start. A level without streets only
// asks for the latter.
RoutineOf<bool> WalkToStreet(float searchRadius) {
    constexpr float someWay = 4, anywhere = 200, seconds = 15; // m, m, s
    const NavFilter road{NavMeshAreaMasks::Roads};
    Vector3 start = ThePlayer().Position(), near = start + ToXZ(Normalize(GameRandom().InUnitCircle()) * searchRadius, 0);
    std::optional<Vector3> street = Navigation::Nearest(near, anywhere, road);
    Walker walker;
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end && !Hindrance(); co_await Frames(3)) {
        if (FlatDistanceTo(start) > someWay && (!street || Navigation::Nearest(ThePlayer().Position(), 2, road))) co_return true;
        // Arriving without having gone more than 4 m counts as a failure: a street 2 m from the
        // start proves no free way, and GetFree tries again with a wider search.
        if (FlatDistanceTo(street.value_or(near)) < 1) break;
        walker.Towards(street.value_or(near));
    }
    co_return false;
}

// The ladder of the roof that the player is on, if any.
std::optional<Vector3> FindLadderDown() {
    constexpr float highest = 3.5f, widest = 15; // m: the hips of a player on the ground; a roof
    if (ThePlayer().Position().y < highest) return std::nullopt;
    // The first ladder within reach is taken, which need not be the nearest.
    for (const Ladder* ladder : Scenes::FindAll<Ladder>(Inactive::Skip))
        if (FlatDistanceTo(ladder->GetObject().Position()) < widest) return ladder->GetObject().Position();
    return std::nullopt;
}

// Ends only when the player has walked freely, with the HUD shown and the time running.
Routine GetFree() {
    for (int round = 1;; ++round) {
        // The search widens by 2 m each round, from 10 m in round 1 to 40 m from round 16 on. The
        // HUD is looked at last, right after the walk.
        if (!Hindrance() && co_await WalkToStreet(std::min(8.f + 2.f * float(round), 40.f)) && IsHudComplete()) break;
        co_await Frames(2);
        // Each twentieth round leaves the window alone, so that one of the branches below gets a
        // turn, such as the tester.
        if (IsCovered() && round % 20 != 0) {
            co_await TryToClose();
        } else if (IsPlayerInCar() && Players().IsTransportExitAllowed()) {
            co_await Pause(1, 2);
            co_await PressCarButton();
            co_await Pause(1, 2);
        } else if (Services::Get<RobberyMissionsService>().IsOnMissionScene() && !IsInFight()) {
            co_await Visit<RobberyMissionPoint>(); // its exit
        } else if (IsInDungeon() && !IsInFight()) {
            co_await Travel(*ChoosePlace<DungeonEntranceSpawnPoint>(), 0.5f); // its exit
        } else if (Hindrance() || IsInFight() || round % 8 == 0) { // a quest may hold the player until its task is done
            // 15 s in each fourth round and 2 s in the others, so that the walk is tried again
            // soon.
            co_await PlayProperly(round % 4 == 0 ? 15 : 2);
        } else if (std::optional<Vector3> ladder = FindLadderDown()) {
            co_await PushStick(StickTowards(ToXZ(*ladder - ThePlayer().Position())), 4);
        } else if (round % 3 == 0 && Screen::FindControl("transport_enter_button/button")) { // a parked car may wall the player in
            co_await PressCarButton();
            co_await DriveAbout();
        } else if (round > 2) {
            co_await Wander(4);
        }
    }
    Count("escapes");
}

// Waits out a change of level, and plays through the character creation.
Routine UntilPlaying() {
    constexpr float patience = 60; // s
    // Returns before a tester is made, so a player who is already in a level isn't taken over.
    if (IsPlaying()) co_return;
    auto tester = Make<TestPlayer>();
    for (double end = Clock::RealTime() + patience; !IsPlaying(); co_await NextFrame())
        if (Clock::RealTime() > end) throw TimedOut("the level does not begin");
}

} // namespace

} // namespace Vantor::Monkey

namespace Vantor {

Routine MeetRival() {
    constexpr float patience = 20; // s
    Walker walker;
    for (double end = Clock::RealTime() + patience; Clock::RealTime() < end; co_await Frames(3)) {
        if (Screen::FindRivalOnFoot()) {
            walker.Stand();
            co_await Frames(2); // the stick's finger must be up
            // The rival may move on while the finger lifts, so its place is looked up again for
            // the tap.
            if (std::optional<Vector2> rival = Screen::FindRivalOnFoot()) co_await TapAt(*rival);
            co_await Seconds(0.4f, TimeKind::Real);
            if (Screen::FindControl("bot_profile_view/closeButton")) break; // otherwise the rival has run on
        }
        std::vector<BotCharacter*> rivals = Scenes::FindAll<BotCharacter>(Inactive::Skip);
        // Without this, min_element would give the end of an empty list, which can't be
        // dereferenced.
        if (rivals.empty()) break;
        walker.Towards(
            (*std::ranges::min_element(rivals, {}, [](const auto* rival) { return FlatDistanceTo(rival->Position()); }))->Position());
    }
    walker.Stand();
    co_await Frames(2);
}

Routine GetBackToStreet() {
    using namespace Monkey;
    constexpr float patience = 240; // s
    for (;;) {
        co_await UntilPlaying();
        if (co_await Attempt(GetFree(), patience)) co_return;
        // A change of level also makes Attempt return false. While the player is still gone, the
        // loop waits for the new level and starts over with the full 240 s instead of throwing.
        if (!IsPlaying()) continue;
        std::string picture = Format("build/pictures/stuck-{0}.png", GameRandom().Seed);
        co_await EndOfFrame();
        Drawing::SaveScreenshot(picture);
        // Used only when Hindrance finds nothing: then the walk or the HUD has kept GetFree going.
        const char* otherwise = IsHudComplete() ? "no street can be reached" : "a part of the HUD stays hidden";
        auto fact = [](const char* name) { return TextOf(*GameFacts::Find(name)); };
        throw TimedOut(
            Format("the player is stuck at {0}: {1}; quest {2}, step {3}, time scale {4}, {5}; see {6}", PlaceText(ThePlayer().Position()),
                Hindrance() ? Hindrance() : otherwise, fact("quest"), fact("quest.step"), Clock::Scale(), fact("player.state"), picture));
    }
}

RoutineOf<const char*> FollowHabit() {
    using namespace Monkey;
    constexpr float longest = 30; // s
    std::vector<const Habit*> possible;
    for (const Habit& habit : Habits)
        if (IsPlaying() && habit.IsPossible()) possible.push_back(&habit);
    // One habit is possible at any time, so the list is empty only when there is no player in a
    // level.
    if (possible.empty()) co_return nullptr;
    const Habit& habit = *Next(GameRandom(), possible);
    // The result is dropped: the name is returned also for a habit that was cut off after 30 s.
    co_await Attempt(habit.Follow(), longest);
    co_return habit.Name;
}

Routine PlayAsMonkey(float seconds) {
    using namespace Monkey;
    constexpr float longestWhim = 60; // s
    static constexpr float strayPauses[] = {5, 15, 60}; // s
    constexpr int whimsInARow = 5;
    Owner hands;
    // Runs beside the whims and also during GetBackToStreet, so what happens there is counted too.
    hands.StartRoutine(KeepTallies());
    for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end;) {
        RoutineHandle stray = hands.StartRoutine(StrayFinger(Next(GameRandom(), strayPauses)));
        for (int whims = 0; whims < whimsInARow && Clock::RealTime() < end; ++whims) {
            co_await UntilPlaying();
            // With 20 s left of the play, a whim gets 20 s instead of 60.
            co_await Attempt(Next(GameRandom(), Whims)(), std::min(longestWhim, float(end - Clock::RealTime())));
        }
        // The stray finger must rest now, or it could open windows while GetBackToStreet tries to
        // close them.
        stray.Stop();
        co_await GetBackToStreet();
    }
    for (const Tally& tally : tallies) std::printf("%s %d%s", tally.Name, tally.Times, &tally == std::end(tallies) - 1 ? "\n" : ", ");
}

void AddMonkeyFacts() {
    // The facts keep references into the table, which lives as long as the program, and read the
    // count at the moment they are asked. The counts are not set back, so several plays add up.
    for (const Monkey::Tally& tally : Monkey::tallies)
        GameFacts::Add(Format("roam.{0}", tally.Name), [&tally] { return double(tally.Times); });
}

} // namespace Vantor
