#include "playtest/words/Words.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/NavMeshAreas.h"
#include "hud/transport/TransportButtons.h"
#include "platform/base/Pool.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "player/input/StickFinger.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/RideWatch.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

namespace {

CharacterTransportService& Seats() { return Services::Get<CharacterTransportService>(); }

bool IsPlayerInCar() { return Seats().HasTransport(ThePlayer()); }

Car* FindNearestCar(bool mustBeUsable) {
    auto& transport = Services::Get<TransportService>();
    Scratch<Car*> cars;
    transport.GetAll(*cars);
    if (mustBeUsable) std::erase_if(*cars, [&](Car* car) { return !car->BaseEnabled() || !transport.IsAvailableToSeat(*car); });
    auto nearest = std::ranges::min_element(*cars, {}, [](Car* car) { return Distance(car->GetPosition(), ThePlayer().Position()); });
    return nearest == cars->end() ? nullptr : *nearest;
}

// The one that the player sits in, or else the nearest.
Car& CarInQuestion() {
    Car* car = IsPlayerInCar() ? &Seats().Get(ThePlayer()) : FindNearestCar(false);
    if (!car) throw InvalidData("there is no car");
    return *car;
}

Routine TapButton(const Component* view) {
    constexpr float patience = 3; // s
    co_await Frames(2); // the game takes one finger at a time: that of the stick must be up
    const Object& button = view->GetObject().GetDown<Button>(Inactive::Include).GetObject();
    auto canBeTapped = [&] { return button.IsActiveInTree() && FindTouchPlace(button); };
    if (!canBeTapped() && !co_await UntilWithin(patience, canBeTapped)) throw InvalidData(view->GetObject().Name() + " cannot be tapped");
    co_await TapAt(*FindTouchPlace(button));
}

Routine UntilSeated(bool isSeated) {
    constexpr float patience = 8; // s
    if (!co_await UntilWithin(patience, [=] { return IsPlayerInCar() == isSeated; }))
        throw TimedOut(isSeated ? "the player did not get into the car" : "the player did not get out of the car");
}

// Runs towards the nearest car until the button offers it.
Routine EnterNearestCar() {
    constexpr float patience = 60; // s
    auto& button = UISystem::Get<UITransportEnterButton>();
    auto isOffered = [&] { return button.IsActive() && Services::Get<PlayerService>().CarEnterer().TargetCar() == FindNearestCar(true); };
    StickFinger finger;
    std::vector<Vector3> corners;
    for (double end = Clock::Time() + patience; !isOffered(); co_await NextFrame()) {
        if (Clock::Time() > end) throw TimedOut("no car was offered");
        Car* car = FindNearestCar(true);
        if (!car) continue;
        auto onGround = [](Vector3 point) { return Navigation::Nearest(point, 3).value_or(point); };
        Vector3 here = ThePlayer().GetObject().Position();
        Navigation::FindPath(onGround(here), onGround(car->GetPosition()), {}, corners);
        auto next = std::ranges::find_if(corners, [&](Vector3 corner) { return Distance(ToXZ(corner), ToXZ(here)) > 0.3f; });
        finger.Hold(StickTowards(ToXZ((next == corners.end() ? car->GetPosition() : *next) - here)));
    }
    finger.Hold({});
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
    co_await TapButton(&UISystem::Get<UITransportEnterButton>());
    co_await UntilSeated(false);
}

// Driving

Vector3 PointAlong(std::span<const Vector3> path, float distance) {
    for (size_t i = 1; i < path.size(); ++i) {
        float length = Distance(path[i - 1], path[i]);
        if (distance < length) return Lerp(path[i - 1], path[i], distance / length);
        distance -= length;
    }
    return path.back();
}

// A path hugs the inner kerb of every bend; a driver keeps to the right lane.
Vector3 InRightLane(Vector3 point, Vector3 direction, const NavFilter& road) {
    constexpr float streetWidth = 13, fromKerb = 2.8f; // m
    Vector3 right = Normalize(Cross(WorldUp, direction));
    auto kerb = Navigation::WalkStraight(point, point + right * streetWidth, road);
    return kerb ? kerb->Point - right * fromKerb : point;
}

// Where to steer for `ahead` metres on: along the streets, and from the nearest place on them straight to the goal.
Vector3 AimOnWayTo(const Car& car, Vector3 goal, float ahead, std::vector<Vector3>& path) {
    constexpr float anywhere = 200, offRoad = 5; // m
    NavFilter road{NavMeshAreaMasks::Roads, car.NavMeshObstacle()};
    Vector3 here = car.GetPosition();
    auto from = Navigation::Nearest(here, anywhere, road), to = Navigation::Nearest(goal, anywhere, road);
    if (!from || !to || Navigation::FindPath(*from, *to, road, path) == PathStatus::Invalid) return goal;
    if (PathLength(path) < ahead + offRoad || Distance(here, goal) < Distance(*to, goal)) return goal;
    Vector3 point = PointAlong(path, ahead);
    return InRightLane(point, PointAlong(path, ahead + 1) - PointAlong(path, ahead - 1), road);
}

// Moves the aim to the left of a car that drives the same way in the same lane: there is room to overtake down the middle of a street.
Vector3 PastTraffic(const Car& car, Vector3 aim) {
    constexpr float sight = 22, passed = -4, berth = 3; // m
    Scratch<Car*> others;
    Services::Get<TransportService>().GetCarsInRadius(car.GetPosition(), sight, *others);
    for (const Car* other : *others) {
        if (other == &car || Angle(other->Forward(), car.Forward()) > 45) continue;
        float ahead = Dot(other->GetPosition() - car.GetPosition(), car.Forward()), aside = Dot(aim - other->GetPosition(), other->Right());
        if (ahead > passed && std::abs(aside) < berth) return aim - other->Right() * (aside + berth);
    }
    return aim;
}

// By the stick: up is ahead, and a lifted finger brakes. The car is still rolling when the word ends.
Routine DriveTo(Vector3 goal) {
    constexpr float arrived = 5, patience = 120, bendSpeed = 9, stuckAfter = 2.5f; // m, s, m/s, s
    if (!IsPlayerInCar()) throw InvalidData("the player sits in no car");
    StickFinger finger;
    Undo lifts([&finger] { finger.Hold({}); });
    std::vector<Vector3> path;
    double end = Clock::Time() + patience, movedAt = Clock::Time();
    for (; IsPlayerInCar(); co_await NextFrame()) { // the sea or an explosion may end the drive
        Car& car = Seats().Get(ThePlayer());
        Vector3 here = car.GetPosition();
        if (Distance(ToXZ(here), ToXZ(goal)) < arrived) break;
        if (Clock::Time() > end) throw TimedOut("the car is held up at " + PlaceText(here));

        float speed = Flat(car.Velocity()).Length();
        auto turnTo = [&](float ahead) {
            return ShorterTurn(Yaw(car.Forward()), Yaw(PastTraffic(car, AimOnWayTo(car, goal, ahead, path)) - here));
        };
        float turn = turnTo(5 + speed * 0.45f);
        bool isTooFast = speed > bendSpeed && std::abs(turnTo(8 + speed)) > 22;
        float angle = std::abs(turn) < 1 ? 0 : std::clamp(turn * 2.5f + std::copysign(9.f, turn), -100.f, 100.f);
        finger.Hold(isTooFast ? Vector2() : Rotate({0, 1}, -angle));

        if (speed > 1) movedAt = Clock::Time();
        if (Clock::Time() - movedAt < stuckAfter) continue;
        finger.Hold({0, -1}); // back off, turning the nose to the left of what is in the way
        co_await Seconds(0.6f);
        finger.Hold(Rotate({0, -1}, turn > 20 ? -50.f : 50.f));
        co_await Seconds(1);
        finger.Hold({0, 1});
        co_await Seconds(1.2f);
        movedAt = Clock::Time();
    }
}

} // namespace

void AddSeatWords() {
    ScriptRunner::AddCommand("enter", EnterCarWord);
    ScriptRunner::AddCommand("leave", LeaveCarWord);
    ScriptRunner::AddCommand("drive", [](std::string rest) {
        auto [x, z] = ReadNumbers<2>(rest);
        return DriveTo({x, 0, z});
    });
    ScriptRunner::AddAction("damage", [](const std::string& rest) {
        if (!rest.starts_with("car ")) throw InvalidData("this is \"damage car AMOUNT\"");
        Services::Get<UnitService>().TakeDamage({nullptr, CarInQuestion(), ReadNumbers<1>(rest.substr(4))[0], DamageType::Instant, {}});
    });
    auto watch = std::make_shared<RideWatch>();
    ScriptRunner::AddCheck([watch] { watch->Look(); });
    GameFacts::Add("player.rides", [watch] { return double(watch->Rides()); });
    GameFacts::Add("player.inCar", [] { return IsPlayerInCar(); });
    GameFacts::Add("player.atDoor", [] { return Seats().IsTransitioning(ThePlayer()); });
    GameFacts::Add("car.x", [] { return CarInQuestion().GetPosition().x; });
    GameFacts::Add("car.z", [] { return CarInQuestion().GetPosition().z; });
    GameFacts::Add("car.distance", [] { return Distance(ToXZ(CarInQuestion().GetPosition()), ToXZ(ThePlayer().Position())); });
    GameFacts::Add("car.speed", [] { return Flat(CarInQuestion().Velocity()).Length(); });
    GameFacts::Add("car.health", [] {
        auto& units = Services::Get<UnitService>();
        return units.IsExist(&CarInQuestion()) ? units.GetHealth(CarInQuestion()) : 0; // a wreck has no unit
    });
}

} // namespace Vantor
