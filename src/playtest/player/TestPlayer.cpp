#include "playtest/player/TestPlayer.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/persistence/GameState.h"
#include "core/persistence/StateServices.h"
#include "hud/buttons/UIDailyQuestsButton.h"
#include "hud/transport/TransportButtons.h"
#include "platform/base/Random.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/time/Clock.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/hub/PlayerService.h"
#include "player/movement/PlayerMovement.h"
#include "player/movement/RunState.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "playtest/player/Driving.h"
#include "playtest/player/Gestures.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"
#include "world/levels/LoadingViewService.h"
#include "world/levels/SceneService.h"

#include <algorithm>
#include <array>

namespace Vantor {

static std::optional<Screen::Goal> lastFightSeen; // a person remembers it, also after a pause

static bool IsAtCarDoor() { return Services::Get<CharacterTransportService>().IsTransitioning(ThePlayer()); }

Routine TestPlayer::Play() {
    for (;;) {
        co_await NextFrame(); // also at first: a finger that was just lifted can't come down in the same frame
        co_await ActOnce();
    }
}

Routine TestPlayer::ActOnce() {
    if (!Services::TryGet<PlayerService>() || Services::Get<SceneService>().IsChangingLevel() ||
        Services::Get<LoadingViewService>().IsBlackScreenActive()) {
        _doing = "waiting behind the black screen";
        return Rest(Moment);
    }
    if (!Services::Get<PlayerService>().HasPlayer()) return CreateCharacter();
    if (_isPerson && IsNewTask()) return Rest(GameRandom().Between(1.5f, 4));
    bool isInWindow = UISystem::Instance().IsWindowOpen();
    if (!isInWindow) {
        _wantsUpgrade = _isOpeningBag || (Clock::RealTime() > _nextUpgrade && Screen::Shows("UPGRADE A GUN"));
        _wantsClothes = Screen::Shows("CHANGE YOUR TOP");
    }
    constexpr int looksPerText = 3; // it stays longer than that, and a look through the whole world takes long
    if (isInWindow || ++_looks % looksPerText == 0)
        _wantsRoom |= isInWindow ? Screen::Shows("INVENTORY IS FULL") : Screen::ShowsInWorld("INVENTORY IS FULL");
    if (Control* button = ChooseButton()) return Tap(button);
    if (isInWindow) return WorkWindow();
    if (Services::Get<UnitService>().IsDead(ThePlayer()) || IsAtCarDoor()) return Rest(Moment);

    if (IsPlayerInCar() && Screen::ShowsRivals()) return Race();
    std::optional<Screen::Goal> goal = ChooseGoal();
    if (IsPlayerInCar()) return goal ? Drive(*goal) : Rest(Moment);
    if (Character* bandit = NearestBandit(BanditsIn::EnteredArea)) {
        if (Control* gun = ChooseGun()) return Tap(gun);
        LookForGun();
        _doing = "fighting " + bandit->GetObject().Name();
        lastFightSeen = Screen::Goal{bandit->Position()};
        return _fighter.Fight(bandit);
    }
    if (Control* jobs = Screen::FindControl("daily_button/button");
        jobs && UISystem::Get<UIDailyQuestsButton>().IsNotifying() && !Screen::ArrowGoal() && MayTap(*jobs))
        return Tap(jobs);
    if (Control* bag = Screen::FindControl("inventory_button/button"); bag && (_wantsRoom || _wantsChange)) return Tap(bag);
    if (Control* bag = Screen::FindControl("inventory_button/button");
        bag && _isUpgrading && Clock::RealTime() > _nextUpgrade && Screen::ShowsPicture("inventory_button/button/upgradeArrow")) {
        constexpr double pause = 45; // s
        _nextUpgrade = Clock::RealTime() + pause;
        _isOpeningBag = _wantsUpgrade = true;
        return Tap(bag);
    }
    if (_wantsUpgrade && !Screen::ArrowGoal()) return Tap(Screen::FindControl("inventory_button/button"));
    if (goal) return Approach(*goal);
    if (Screen::Shows("DRAG TO MOVE")) return _walker.Walk(ThePlayer().Position() + ThePlayer().GetObject().Forward() * 3, 0);
    _doing = "looking for something to do";
    return Rest(Moment);
}

bool TestPlayer::IsNewTask() {
    std::string task = Screen::Text("quest_list/questText") + Screen::Text("quest_list/stepText");
    return !task.empty() && std::exchange(_task, task) != task;
}

Routine TestPlayer::CreateCharacter() {
    _doing = "making a character";
    if (Screen::FindControl("name_popup/closeButton")) {
        Input::PutText(std::string(20, '\b') + "Alex");
        co_await Rest(Moment);
        co_await Tap(Screen::FindControl("name_popup/okButton"));
    } else {
        co_await Tap(Screen::FindControl("continue"));
    }
}

// Things that want a tap: a waiting pop-up, the tutorial's hand, a widget over the world.
Control* TestPlayer::ChooseButton() {
    for (const char* name : {"revive_popup/closeButton", "announcer_panel/button", "settings_view/closeButton", "map_view/closeButton",
             "mission_list/closeButton", "mission_reward/closeButton", "bot_profile_view/closeButton"})
        if (Control* button = Screen::FindControl(name)) return button;
    if (Control* pointed = Screen::PointedControl(); pointed && MayTap(*pointed)) return pointed;
    for (Control* button : Screen::OverheadButtons())
        if (MayTap(*button)) return button;
    return nullptr;
}

bool TestPlayer::MayTap(const Control& control) {
    constexpr int patience = 3;
    constexpr float pause = 12; // s
    Taps& taps = _taps[control.Identity()];
    if (Clock::RealTime() - taps.Last > pause) taps.Count = 0;
    return taps.Count < patience;
}

// In a window without a tutorial hand: do what the quest's row asked for, claim what it offers, then close it.
Routine TestPlayer::WorkWindow() {
    constexpr float patience = 2.5f; // s for the next hand to appear
    _doing = "working a window";
    if (Clock::RealTime() - _lastGuided < patience) return Rest(Moment);
    if (_wantsRoom && Screen::FindControl("salvageModeButton")) return MakeRoom();
    if (Screen::FindControl("salvageModeButton") && std::exchange(_wantsChange, false)) return ChangeClothes();
    _isOpeningBag = false;
    if (std::exchange(_wantsUpgrade, false)) return UpgradeGun();
    if (std::exchange(_wantsClothes, false)) return BuyClothes();
    for (const char* text : {"CLAIM", "TAP TO OPEN THE STASH!"})
        if (Control* claim = Screen::ControlSaying(text); claim && MayTap(*claim)) return Tap(claim);
    if (Control* button = Screen::WayOut()) return Tap(button);
    return Rest(Moment);
}

// The colors on the panel tell which gun is best. In half of their fights people look there first, once; else they keep the gun in hand.
Control* TestPlayer::ChooseGun() {
    constexpr double pause = 15; // s between two fights
    if (Clock::RealTime() - std::exchange(_lastFight, Clock::RealTime()) > pause) _looksAtGuns = _isPerson && Chance(0.5f);
    if (!_looksAtGuns) return nullptr;
    const InventoryState& inventory = SavedGame().InventoryState;
    auto color = [&](int slot) {
        const WeaponSlotState& gun = inventory.EquippedWeapons[slot];
        return gun.Exists ? int(gun.Specification.Rarity) : -1;
    };
    int held = inventory.SelectedWeaponSlotIndex, best = held;
    for (int slot = 0; held >= 0 && slot < int(inventory.EquippedWeapons.size()); ++slot)
        if (color(slot) > color(best)) best = slot;
    Control* button = best == held ? nullptr : Screen::FindControl(Format("weapon_panel/slot{0}/button", best + 1));
    if (button || best == held) _looksAtGuns = false;
    return button;
}

// A fight fails the run if its gun stays off the screen. A film hides it too, but then the player can't move.
void TestPlayer::LookForGun() {
    constexpr int patience = 25; // looks; a message hides the gun for a moment
    bool isFree = Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea() && Services::Get<PlayerService>().Movement().IsEnabled();
    _looksForGun = isFree && !Screen::ShowsPicture("weapon_panel/weaponImage") ? _looksForGun + 1 : 0;
    if (_looksForGun > patience) throw InvalidData("a fight shows no gun on the screen");
}

static std::string SlotInHand() { return Format("gunSlot{0}", std::atoi(TextOf(GameFacts::Find("gun.slot").value()).c_str()) + 1); }

Routine TestPlayer::TakeStrongestGun() {
    auto held = Screen::StrongestGun(SlotInHand()), spare = Screen::StrongestGun("InventorySlots");
    if (!held || !spare || spare->Power <= held->Power) co_return;
    co_await TapAt(spare->Place);
    co_await Rest(0.5f);
    co_await Tap(Screen::FindControl("equipButton"));
    co_await Rest(0.5f);
    co_await TapAt(held->Place); // the bag asks which gun to replace
    co_await Rest(1);
}

// Upgrades an equipped gun that carries the arrow of an affordable upgrade: the first, a person's favourite, or the one in hand.
Routine TestPlayer::UpgradeGun() {
    constexpr int mostUpgrades = 5; // at once, by an upgrading player
    constexpr double pause = 12; // s; the row still names the task for a moment after it is done
    constexpr double saving = 60; // s until the next look, when no upgrade can be paid
    std::vector<std::string> slots{"gunSlot1", "gunSlot2", "gunSlot3"};
    if (_isPerson) std::ranges::rotate(slots, slots.begin() + GameRandom().Below(int(slots.size())));
    if (_isUpgrading) {
        co_await TakeStrongestGun();
        slots = {SlotInHand()};
    }
    auto slot = std::ranges::find_if(slots, [](const std::string& name) { return Screen::ShowsPicture(name + "/upgradeArrow"); });
    if (slot == slots.end()) {
        _nextUpgrade = Clock::RealTime() + saving;
        co_return;
    }
    std::vector<std::string> buttons{*slot + "/selectButton", "infoButton"};
    buttons.resize(buttons.size() + (_isUpgrading ? mostUpgrades : 1), "weapon_info_view/upgradeButton");
    for (const std::string& button : buttons) {
        co_await Tap(Screen::FindControl(button));
        co_await Rest(0.5f);
    }
    _nextUpgrade = std::max(_nextUpgrade, Clock::RealTime() + pause);
}

// The cheapest piece that the player does not own yet.
Routine TestPlayer::BuyClothes() {
    // The list opens where it was left, which may be its end.
    for (int i = 0; i < 2 && !Screen::FindControl("trousers_sea/focusButton"); ++i) {
        Vector2 screen = Window::Current().PixelSize();
        co_await DragFinger(screen * Vector2(0.8f, 0.85f), screen * Vector2(0.8f, 0.1f));
        co_await Rest(1);
    }
    for (const char* cloth : {"trousers_sea", "coat_sea"}) {
        co_await Tap(Screen::FindControl(Format("{0}/focusButton", cloth)));
        Control* buy = Screen::FindControl(Format("{0}/purchaseButton", cloth));
        co_await Tap(buy);
        if (buy && !Screen::Shows("NOT ENOUGH")) co_return;
    }
    _wantsChange = true;
}

// Puts on other trousers and another top from the bag: only a part that was dressed when the sale began counts.
Routine TestPlayer::ChangeClothes() {
    static constexpr const char* parts[][3] = {{"pants_cargo", "trousers_sea", "jeans_plain"}, {"jacket_red", "coat_sea", "shirt_plain"}};
    _wantsClothes = false;
    for (const auto& clothes : parts)
        for (const char* cloth : clothes) {
            Control* cell = Screen::FindControl(Format("InventorySlots/{0}/selectButton", cloth));
            if (!cell) continue;
            co_await Tap(cell);
            co_await Tap(Screen::FindControl("equipButton"));
            break;
        }
}

// Salvages one item.
Routine TestPlayer::MakeRoom() {
    _wantsRoom = false;
    co_await Tap(Screen::FindControl("salvageModeButton"));
    co_await Tap(Screen::FindLastControl("InventorySlots/selectButton"));
    co_await Tap(Screen::FindControl("salvageButton"));
    co_await Tap(Screen::FindControl("backButton"));
}

// The arrow, or else a mark close by. With no guidance for a while, a mark anywhere, the place of the last one, or that of the last fight.
std::optional<Screen::Goal> TestPlayer::ChooseGoal() {
    constexpr float closeBy = 8, inSight = 40, arrowsEnd = 5.5f, patience = 6; // m, m, m, s
    Vector3 here = ThePlayer().Position();
    std::optional<Screen::Goal> goal = Screen::ArrowGoal();
    // The arrow disappears some metres before its goal, where another task's mark may be nearer.
    if (goal) {
        _ledTo = *goal;
        _ledUntil = Clock::RealTime() + patience;
    } else if (Clock::RealTime() < _ledUntil && FlatDistanceTo(_ledTo.Place) < arrowsEnd)
        goal = _ledTo;
    if (!goal) goal = Screen::NearestPointer(here, closeBy);
    if (!goal) goal = Screen::NearestChest(here, inSight);
    if (!goal && Clock::RealTime() < _nextUpgrade && Screen::Shows("UPGRADE A GUN")) goal = lastFightSeen; // its gang has blueprints
    if (goal) {
        _lastGuided = Clock::RealTime();
        return _lastGoal = goal;
    }
    if (Clock::RealTime() - _lastGuided < patience) return std::nullopt;
    if ((goal = Screen::NearestPointer(here, INFINITY))) return goal;
    return _lastGoal ? _lastGoal : lastFightSeen;
}

bool TestPlayer::IsHeldUpAt(Vector3 place) {
    constexpr float near = 6; // m: a player who is held up tries from all sides
    constexpr double patience = 25; // s
    if (FlatDistanceTo(place) > near || Flat(_heldUpAt - place).Length() > near) {
        _heldUpAt = place;
        _heldUpSince = Clock::RealTime();
    }
    return Clock::RealTime() - _heldUpSince > patience;
}

// Some day work has to wait, such as a delivery while the story allows only its own car. Else a parked car may stand in the way.
Routine TestPlayer::FreeWay() {
    _heldUpSince = Clock::RealTime();
    if (Screen::ShowsPicture("quest_list/local/questSelectedBack")) co_return co_await Tap(Screen::FindControl("quest_list/line/header"));
    constexpr const char* door = "transport_enter_button/button";
    if (!Screen::FindControl(door)) co_return co_await StepOut(); // the stick ends a run to a car's door that gets nowhere
    co_await Tap(Screen::FindControl(door));
    if (!co_await UntilWithin(5, [] { return IsPlayerInCar(); })) co_return;
    HeldStick finger;
    finger.Hold({0, Chance(0.5f) ? 1.0f : -1.0f});
    co_await Seconds(2);
    finger.Hold({});
    co_await Rest(1);
    co_await Tap(Screen::FindControl(door));
}

Routine TestPlayer::Approach(Screen::Goal goal) {
    constexpr float atCar = 3, atNode = 2.5f, arrived = 0.6f, lastMetres = 10; // m
    _doing = "going to " + PlaceText(goal.Place);
    if (IsHeldUpAt(goal.Place)) return FreeWay();
    auto& player = Services::Get<PlayerService>();
    // Moving would interrupt picking a lock or getting into a car.
    if (player.CarEnterer().AutoRunTargetCar() || player.CarEntererComponent().CurrentCar) return Rest(Moment);
    auto& enterButton = UISystem::Get<UITransportEnterButton>();
    bool mayGetIn = enterButton.IsActive() && !player.IsInMovementState<CarryState>(); // a load is for the place beside the car
    if (const Car* car = player.CarEnterer().TargetCar(); car && mayGetIn && Distance(car->GetPosition(), goal.Place) < atCar)
        if (Control* button = Screen::FindControl("transport_enter_button/button")) return Tap(button);
    if (_wantsClothes && FlatDistanceTo(goal.Place) < arrived) return StepOut();
    // The bat swings only while the stick is released.
    bool isBatOut = (player.Farmer().HasTargets() || player.Farmer().IsHitting()) && FlatDistanceTo(goal.Place) < atNode;
    if (isBatOut) return Rest(Moment);
    if (float distance = FlatDistanceTo(goal.Place); distance < lastMetres && distance > arrived) {
        Aims += Distance(std::exchange(_aim, goal.Place), goal.Place) > 1;
        LastSteps += Moment;
    }
    return _walker.Walk(goal.Place, arrived);
}

// The shop opens again only for a player who has left its mat. Every try goes another way, since some end at a wall.
Routine TestPlayer::StepOut() {
    _stepOutWay = Rotate(_stepOutWay, 90);
    Vector3 away = ThePlayer().Position() + ToXZ(_stepOutWay, 0);
    for (int i = 0; i < 8; ++i) co_await _walker.Walk(away, 0.5f);
}

// The player drives only to parking bays, and walks to every other goal.
Routine TestPlayer::Drive(Screen::Goal goal) {
    _doing = "driving to " + PlaceText(goal.Place);
    _walker.Stand();
    constexpr float pickUpDistance = 6.5f; // m
    bool isPickUp = !goal.IsForCar && Screen::WaitsForRide(goal.Place);
    if (isPickUp && FlatDistanceTo(goal.Place) < pickUpDistance) co_return co_await WaitForPassenger();
    if (!isPickUp) _passengerWait = 0;
    if (!goal.IsForCar && !isPickUp) {
        co_await Rest(1);
        if (auto now = ChooseGoal(); now && !now->IsForCar && !Screen::WaitsForRide(now->Place) && Screen::Shows("GET OUT"))
            co_await Tap(Screen::FindControl("transport_enter_button/button"));
        co_return;
    }
    co_await NextFrame(); // a finger can't lift and come down in one frame
    if (!IsPlayerInCar()) co_return; // an exit has just ended
    RoutineHandle drive = StartRoutine(DriveTo(goal.Place, isPickUp ? pickUpDistance - 1 : 1, _isPerson));
    auto isStillWanted = [&] {
        auto now = Screen::ArrowGoal();
        return Clock::Scale() > 0 && now && Distance(now->Place, goal.Place) < 2 && !Screen::PointedControl();
    };
    do co_await Seconds(Moment, TimeKind::Real);
    while (drive.IsRunning() && isStillWanted());
    drive.Stop();
}

// A passenger who does not get in is cut off from the door, by the car itself or by a crowd. Backing up a little frees the way. A taxi's
// fare who was left behind for a while only gets in after the player has got out.
Routine TestPlayer::WaitForPassenger() {
    constexpr int patience = 12; // s
    co_await Rest(1);
    if (++_passengerWait % patience != 0) co_return;
    if (_passengerWait % (2 * patience) == 0 && Screen::Shows("GET OUT"))
        co_return co_await Tap(Screen::FindControl("transport_enter_button/button"));
    HeldStick finger;
    finger.Hold({0, -1});
    co_await Seconds(1.2f);
}

// Waits for the countdown, and drives through the finish. A car that was pushed past the side of the gate comes round again.
Routine TestPlayer::Race() {
    constexpr float runOut = 6; // m
    _doing = "racing";
    _lastGuided = Clock::RealTime();
    co_await Rest(Moment);
    std::optional<Pose> finish = Screen::RaceFinish();
    const Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    if (!finish || !car) co_return;
    Vector3 through = finish->Rotation * Vector3(0, 0, runOut);
    bool isPast = Dot(car->GetPosition() - finish->Position, through) > 0;
    co_await DriveTo(finish->Position + through * (isPast ? -3.0f : 1.0f), isPast ? 4 : 2);
}

Routine TestPlayer::Tap(Ref<Control> control) {
    co_await Rest(Moment); // the game takes one finger at a time
    if (_isPerson) co_await Rest(GameRandom().Between(0.2f, 1.2f));
    std::optional<Vector2> place = control ? FindTouchPlace(control->GetObject()) : std::nullopt;
    if (!place) co_return;
    if (_isPerson) co_await Rest(0.25f); // the thumb comes down where the button was
    _doing = "tapping " + control->GetObject().Name();
    Taps& taps = _taps[control.Identity()];
    taps = {taps.Count + 1, Clock::RealTime()};
    _lastGuided = Clock::RealTime();
    co_await TapAt(*place);
    co_await Rest(2 * Moment);
}

} // namespace Vantor
