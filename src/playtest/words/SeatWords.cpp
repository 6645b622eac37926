/*
 * Lets a script put the player into a car, drive, get out and damage a car, and read facts about
 * the ride. Entering and leaving go through the touch buttons on the screen: TapButton waits until
 * the button can be tapped, and UntilSeated then waits for the game to change the player's state.
 * Wrong wording or a wrong state throws InvalidData, and a game that doesn't follow in time throws
 * TimedOut. The facts about a car and the damage action share CarInQuestion, so they move from the
 * nearest car to the player's as soon as the player is in it.
 */
#include "playtest/words/Words.h"

#include "core/geometry/VectorExtensions.h"
#include "hud/transport/TransportButtons.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "playtest/player/Driving.h"
#include "playtest/player/Walker.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/RideWatch.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

static CharacterTransportService& Seats() { return Services::Get<CharacterTransportService>(); }

namespace {

Car* FindNearestCar(bool mustBeUsable) {
    auto& transport = Services::Get<TransportService>();
    std::vector<Car*> cars;
    transport.GetAll(cars);
    if (mustBeUsable) std::erase_if(cars, [&](Car* car) { return !car->BaseEnabled() || !transport.IsAvailableToSeat(*car); });
    // On an empty list min_element returns end, which becomes null in the next line.
    auto nearest = std::ranges::min_element(cars, {}, [](Car* car) { return Distance(car->GetPosition(), ThePlayer().Position()); });
    return nearest == cars.end() ? nullptr : *nearest;
}

// The car that the player sits in, or else the nearest one.
Car& CarInQuestion() {
    // The nearest car is taken even if nobody could get into it, so the facts also work for a
    // disabled car. With no car at all, asking for such a fact throws.
    Car* car = IsPlayerInCar() ? &Seats().Get(ThePlayer()) : FindNearestCar(false);
    if (!car) throw InvalidData("there is no car");
    return *car;
}

Routine TapButton(const Component* view) {
    constexpr float patience = 15; // s: DRIVE takes the place of MY CAR while traffic waits at a light beside the player
    co_await Frames(2); // the game takes one finger at a time: that of the stick must be up
    // The search includes inactive objects, because the button may still be hidden when the wait
    // for it begins.
    const Object& button = view->GetObject().GetDown<Button>(Inactive::Include).GetObject();
    auto canBeTapped = [&] { return button.IsActiveInTree() && FindTouchPlace(button); };
    if (!canBeTapped() && !co_await UntilWithin(patience, canBeTapped)) throw InvalidData(view->GetObject().Name() + " cannot be tapped");
    co_await TapAt(button);
}

// Serves both directions: true waits for the player to get in, false for the player to get out.
Routine UntilSeated(bool isSeated) {
    constexpr float patience = 8; // s
    if (!co_await UntilWithin(patience, [=] { return IsPlayerInCar() == isSeated; }))
        throw TimedOut(isSeated ? "the player did not get into the car" : "the player did not get out of the car");
}

// Runs towards the nearest car until the button offers it.
Routine EnterNearestCar() {
    constexpr float patience = 60; // s
    auto& button = UISystem::Get<UITransportEnterButton>();
    // An active button is not enough, since it may offer another car than the one the player runs
    // to.
    auto isOffered = [&] { return button.IsActive() && Services::Get<PlayerService>().CarEnterer().TargetCar() == FindNearestCar(true); };
    Walker walker;
    // The nearest usable car is looked up anew in each frame, so the player changes course when
    // another car becomes the nearest or the first one is taken.
    for (double end = Clock::Time() + patience; !isOffered(); co_await NextFrame()) {
        if (Clock::Time() > end) throw TimedOut("no car was offered");
        if (Car* car = FindNearestCar(true)) walker.Towards(car->GetPosition());
    }
    // Lets go of the stick, or its finger would get in the way of the tap.
    walker.Stand();
    co_await TapButton(&button);
    co_await UntilSeated(true);
}

Routine EnterCarWord(std::string rest) {
    if (rest == "car") {
        co_await EnterNearestCar();
    } else if (rest == "own car") {
        co_await TapButton(&UISystem::Get<UITransportSpawnButton>());
        co_await UntilSeated(true);
    } else {
        throw InvalidData("one can \"enter car\" or \"enter own car\"");
    }
}

Routine LeaveCarWord(std::string rest) {
    if (rest != "car" || !IsPlayerInCar()) throw InvalidData("the player sits in no " + rest);
    // The button that gets the player into a car is also the one for getting out.
    co_await TapButton(&UISystem::Get<UITransportEnterButton>());
    co_await UntilSeated(false);
}

} // namespace

void AddSeatWords() {
    ScriptRunner::AddCommand("enter", EnterCarWord);
    ScriptRunner::AddCommand("leave", LeaveCarWord);
    ScriptRunner::AddCommand("drive", [](std::string rest) {
        auto [x, z] = ReadNumbers<2>(rest);
        return DriveTo({x, 0, z}, 5);
    });
    ScriptRunner::AddAction("damage", [](const std::string& rest) {
        if (!rest.starts_with("car ")) throw InvalidData("this is \"damage car AMOUNT\"");
        // "damage car 50" arrives here as "car 50", and skipping four characters leaves "50".
        Services::Get<UnitService>().TakeDamage({nullptr, CarInQuestion(), ReadNumbers<1>(rest.substr(4))[0], DamageType::Instant, {}});
    });
    // The check and the fact share one watch, and their lambdas keep it alive after this function
    // returns.
    auto watch = std::make_shared<RideWatch>();
    ScriptRunner::AddCheck([watch] { watch->Look(); });
    GameFacts::Add("player.rides", [watch] { return double(watch->Rides()); });
    GameFacts::Add("player.inCar", IsPlayerInCar);
    GameFacts::Add("player.atDoor", [] { return Seats().IsTransitioning(ThePlayer()); });
    GameFacts::Add("player.isOfferedCar",
        [] { return Services::Get<PlayerService>().CarEnterer().TargetCar() && UISystem::Get<UITransportEnterButton>().IsActive(); });
    GameFacts::Add("player.hasCarButton", [] { return UISystem::Get<UITransportSpawnButton>().GetObject().IsActiveSelf(); });
    GameFacts::Add("car.x", [] { return CarInQuestion().GetPosition().x; });
    GameFacts::Add("car.z", [] { return CarInQuestion().GetPosition().z; });
    GameFacts::Add("car.distance", [] { return Distance(ToXZ(CarInQuestion().GetPosition()), ToXZ(ThePlayer().Position())); });
    // Only the speed along the ground counts: a velocity of (3, 2, 4) gives 5.
    GameFacts::Add("car.speed", [] { return Flat(CarInQuestion().Velocity()).Length(); });
    GameFacts::Add("car.health", [] {
        auto& units = Services::Get<UnitService>();
        return units.IsExist(&CarInQuestion()) ? units.GetHealth(CarInQuestion()) : 0; // a wreck has no unit
    });
}

} // namespace Vantor
