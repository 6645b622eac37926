#include "playtest/words/Words.h"

#include "app/dungeon/DungeonService.h"
#include "cameras/buildings/BuildingService.h"
#include "construction/home/HomeService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "core/utility/NumberExt.h"
#include "core/utility/TransformExtensions.h"
#include "platform/base/Random.h"
#include "platform/navigation/Navigation.h"
#include "player/hub/PlayerService.h"
#include "player/movement/SwimState.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Monkey.h"
#include "playtest/player/Screen.h"
#include "playtest/player/Walker.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportContext.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "units/character/Player.h"
#include "vehicles/body/CarSurroundings.h"
#include "vehicles/deform/MeshDeformer.h"
#include "vehicles/drive/CarMovement.h"
#include "world/streaming/LevelStreamingService.h"

namespace Vantor {

namespace {

Car& PlayersCar() {
    Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    if (!car) throw InvalidData("the player sits in no car, at " + PlaceText(ThePlayer().Position()));
    return *car;
}

TransportContext& PlayersCarContext() { return Services::Get<TransportService>().GetContext(PlayersCar()); }

// "vehicle car_van X Z HEADING": it belongs to no spawn point, so it has no health and is never removed.
Car& SpawnVehicle(const std::string& rest) {
    std::string model = rest.substr(0, rest.find(' '));
    auto [x, z, heading] = ReadNumbers<3>(rest.substr(model.size()));
    return Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>(model), {x, 0, z}, FromEuler({0, heading, 0})});
}

Routine GetInto(Ref<Car> car) {
    auto& player = Services::Get<PlayerService>();
    PutPlayer(ToXZ(car->Doors().GetDoor(false).EnterPoint->Position()));
    player.CarEnterer().ForceEnterCar(*car);
    if (!co_await UntilWithin(8, IsPlayerInCar)) throw TimedOut("the player did not get into the vehicle");
}

void PutCar(Car& car, const Pose& pose) {
    car.BaseTransform().SetPose(pose);
    car.StopRigidBody();
}

void DropPlayersCar(Vector2 place, float heading, float roll) {
    PutCar(PlayersCar(), {ToXZ(place, roll == 0 ? 0 : 2.4f), FromEuler({0, heading, roll})});
}

// Where the stick points to drive forward or back, turned by `turn` degrees. The same turn both ways makes a three-point turn.
Vector2 DrivingStick(bool isReversing, float turn) { return Rotate({0, isReversing ? -1.0f : 1.0f}, turn); }

constexpr float Shifting = 0.25f; // s: a reverse begins with the stick straight back; aside it would turn the car round

// Rocks the car out of a tight place as a player would: on in one direction for as long as it rolls, then the other way. A car may
// be wedged for good, but then the player must be able to get out and walk away.
Routine WorkFree(Ref<Car> car) {
    constexpr float patience = 180, clearAt = 10, fullLock = 48, shortestTry = 0.9f; // s, m, degrees, s
    HeldStick finger;
    Vector3 wedgedAt = car->GetPosition();
    double start = Clock::Time();
    auto isOver = [&] { return Distance(car->GetPosition(), wedgedAt) > clearAt || !IsPlayerInCar(); };
    float turn = 0;
    for (bool isReversing = true; !isOver(); isReversing = !isReversing) {
        if (Clock::Time() > start + patience) {
            Log(Format("{0} is wedged for good at {1}", car->GetObject().Name(), PlaceText(car->GetPosition())));
            finger.Hold({});
            co_return co_await GetBackToStreet();
        }
        if (GameRandom().Below(3) == 0) turn = fullLock * static_cast<float>(GameRandom().Below(3) - 1);
        finger.Hold(DrivingStick(isReversing, 0));
        if (isReversing) co_await Seconds(Shifting);
        finger.Hold(DrivingStick(isReversing, turn));
        co_await Seconds(shortestTry);
        if (GameRandom().Below(2)) finger.Hold(DrivingStick(isReversing, 0));
        co_await UntilWithin(5, [&] { return isOver() || car->Velocity().Length() < 0.5f; });
    }
    Log(Format("{0} was worked free at {1} in {2:F0} s", car->GetObject().Name(), PlaceText(wedgedAt), Clock::Time() - start));
}

// Full throttle into whatever comes, with random turns, backing off when the car stands. It fails if the car gets into a wall or the
// ground, or traps the player; RideWatch sees it pass through one. Near the sea it is put back on the street.
Routine Joyride(float seconds) {
    constexpr float quayZ = -92, wedgedAfter = 15, wedgedWithin = 2; // m, s, m
    constexpr float glance = 0.1f; // s; a motorbike that clips the corner of a house at full speed is pushed aside within that
    Services::Get<DungeonService>().SetCooldown(); // shuts the vault, which would swallow the player
    Ref<Car> car = PlayersCar();
    HeldStick finger;
    Vector3 lastPlace = car->GetPosition();
    double movedAt = Clock::Time(), outsideAt = Clock::Time();
    float turn = 0; // degrees of the stick; kept while held up
    bool isReversing = false;
    for (double end = Clock::Time() + seconds; Clock::Time() < end || !IsPlayerInCar();) { // it ends in the car
        bool isHeldUp = car->Velocity().Length() < 1;
        isReversing = isHeldUp && !isReversing;
        if (!isHeldUp || GameRandom().Below(5) == 0) turn = GameRandom().Below(3) ? GameRandom().Between(-48, 48) : 0;
        finger.Hold(DrivingStick(isReversing, 0));
        if (isReversing) co_await Seconds(Shifting);
        finger.Hold(DrivingStick(isReversing, isHeldUp && turn != 0 ? std::copysign(48.0f, turn) : turn));
        for (double next = Clock::Time() + GameRandom().Between(0.8f, 2); Clock::Time() < next; co_await NextFrame()) {
            if (!IsPlayerInCar()) { // it was wedged, or a motorbike went indoors, where the player gets off
                finger.Hold({});
                PutCar(*car, {{-96, 0, -18}});
                co_await GetInto(car);
            }
            Vector3 place = car->GetPosition(), middle = car->Collider().WorldBounds().Center;
            std::array<Ref<Collider>, 1> wall;
            bool isInWall = !Physics::Overlap(Shape::Sphere(0.05f), {middle}, LayerMasks::Walls, wall, Triggers::Skip).empty();
            if (!isInWall) outsideAt = Clock::Time();
            if (middle.y < 0 || Clock::Time() > outsideAt + glance)
                throw InvalidData(Format("{0} is inside {1}, at {2}", car->GetObject().Name(),
                    isInWall ? wall[0]->GetObject().Name() : "the ground", PlaceText(middle)));
            if (Distance(place, lastPlace) > wedgedWithin) lastPlace = place, movedAt = Clock::Time();
            if (place.z < quayZ) {
                DropPlayersCar({std::clamp(place.x, -80.0f, 80.0f), -84}, GameRandom().Between(-90, 90), 0);
            } else if (Clock::Time() > movedAt + wedgedAfter) {
                finger.Hold({});
                co_await Frames(2);
                co_await WorkFree(car);
            }
        }
    }
}

// "heed COUNT" drives into everything, stops there, points the thumb anywhere, and checks that the car does what it says within a second,
// or stands where something is in the way.
Routine Heed(float count) {
    constexpr float quayZ = -88, wrongWay = 0.4f; // m
    constexpr float wrongTurn = 12; // degrees
    Ref<Car> car = PlayersCar();
    HeldStick finger;
    std::string faults;
    int failed = 0;
    for (int i = 0; i < static_cast<int>(count); ++i) {
        finger.Hold(DrivingStick(GameRandom().Below(4) == 0, GameRandom().Between(-60, 60)));
        co_await UntilWithin(GameRandom().Between(1, 4), [&] { return car->GetPosition().z < quayZ; }); // a drowned car would float away
        finger.Hold({});
        if (car->GetPosition().z < quayZ) DropPlayersCar({std::clamp(car->GetPosition().x, -80.0f, 80.0f), -80}, 0, 0);
        co_await Seconds(1.2f);
        if (!IsPlayerInCar()) throw InvalidData("the player has lost the car");
        if (car->Up().y < 0.9f || !PlayersCarContext().Movement->OnGround()) continue;

        float thumb = 20.0f * static_cast<float>(GameRandom().Below(18)) - 180; // degrees to the right of straight ahead
        Vector3 start = car->GetPosition(), ahead = car->Forward();
        float heading = car->GetEulerAngles().y;
        finger.Hold(Rotate({0, 1}, -thumb));
        co_await Seconds(1);
        float moved = Dot(car->GetPosition() - start, ahead), turned = To180(car->GetEulerAngles().y - heading);
        bool isBack = std::abs(thumb) > 145, isAside = std::abs(thumb) > 15 && !isBack;
        const char* fault = isAside && turned * std::copysign(1.0f, thumb) < -wrongTurn ? "turns the other way"
                            : !isBack && moved < -wrongWay                              ? "rolls backwards"
                            : isBack && moved > wrongWay                                ? "rolls forwards"
                                                                                        : nullptr;
        if (fault && ++failed)
            faults += Format("\n  {0}: thumb {1:F0}, at {2}, heading {3:F0}, moved {4:F1} m, turned {5:F0}", fault, thumb, PlaceText(start),
                heading, moved, turned);
    }
    // A wall may push the car aside.
    std::string told = Format("{0} of {1} times the car did not heed the thumb{2}", failed, static_cast<int>(count), faults);
    if (static_cast<float>(failed) > count * 0.08f) throw InvalidData(told);
    Log(told);
}

bool IsIndoors(Vector3 point) {
    return Services::Get<BuildingService>().IsPointInsideBuilding(point) || Services::Get<HomeService>().IsInsideHome("home_1", point);
}

// A random pose out of doors, within some metres of the street, in which the car stands right beside something solid.
std::optional<Pose> FindTightPlace(const Car& car, Vector3 street) {
    constexpr float reach = 25, near = 0.7f, aboveKerb = 0.35f, roof = 1.7f; // m
    constexpr float farEnough = 3; // m; a shorter leap over a fence would look as if the car had driven through it
    constexpr LayerMask solid = LayerMasks::Obstacles | MaskOf(Layer::Default, Layer::Fences, Layer::Props, Layer::Character);
    const NavFilter anyGround{.Ignore = car.NavMeshObstacle()}; // the car stands on the street
    Vector3 half(car.CollisionShape().Size.x / 2, (roof - aboveKerb) / 2, car.CollisionShape().Size.y / 2);
    std::vector<Vector3> way;
    for (int tries = 0; tries < 500; ++tries) {
        std::optional<Vector3> ground = Navigation::Nearest(street + ToXZ(GameRandom().InUnitCircle() * reach, 0), 1, anyGround);
        if (!ground || Distance(*ground, street) < farEnough || IsIndoors(*ground)) continue;
        Pose place{*ground, FromEuler({0, GameRandom().Between(-180, 180), 0})}, middle = place;
        middle.Position += WorldUp * (aboveKerb + half.y);
        if (!Physics::Touches(Shape::Box(half), middle, solid, Triggers::Skip) &&
            Physics::Touches(Shape::Box(half + Vector3(near, 0, near)), middle, solid, Triggers::Skip) &&
            Navigation::FindPath(*ground, street, anyGround, way) == PathStatus::Complete)
            return place;
    }
    return std::nullopt;
}

// Walks towards the street. False: the player is shut in.
RoutineOf<bool> GetsAway(Vector3 street) {
    constexpr float patience = 15, away = 4; // s, m
    Vector3 feet = ThePlayer().GetObject().Position();
    std::vector<Vector3> way;
    if (Navigation::FindPath(Navigation::Nearest(feet, 1.5f).value_or(feet), street, {}, way) == PathStatus::Complete) co_return true;
    Walker walker; // the mesh lacks gaps that a body fits through
    co_return co_await UntilWithin(patience, [&] {
        walker.Towards(street);
        return Distance(ThePlayer().Position(), feet) > away;
    });
}

// "getouts COUNT" parks the player's car in tight places and gets out there, by the button or as from a burning car. It fails if the
// player can't walk to the street from there; RideWatch sees one who stands in a wall.
Routine GetOuts(float count) {
    constexpr float besideDoor = 0.5f; // m
    Ref<Car> car = PlayersCar();
    std::string faults;
    int shutIn = 0, done = 0;
    while (done < static_cast<int>(count)) {
        Vector3 anywhere(GameRandom().Between(-100, 110), 0, GameRandom().Between(-85, 100));
        std::optional<Vector3> street = Navigation::Nearest(anywhere, 50, {NavMeshAreaMasks::Roads});
        if (!street) continue;
        Services::Get<DungeonService>().SetCooldown(); // shuts the vault, which would swallow the player
        PutCar(*car, {*street});
        if (!IsPlayerInCar()) {
            if (!Navigation::Nearest(car->Doors().GetDoor(false).EnterPoint->Position(), besideDoor)) continue; // a wall or a rack is there
            co_await GetInto(car);
        }
        co_await Seconds(1);
        co_await Until([] { return !Services::Get<LevelStreamingService>().IsLoading(); }); // a car does not leap into a sleeping part
        std::optional<Pose> place = FindTightPlace(*car, *street);
        if (!place) continue;
        PutCar(*car, *place);
        co_await Seconds(1);
        Vector3 parked = car->GetPosition();
        if (IsPlayerInCar() && GameRandom().Below(3) == 0) // a yard with bandits has put the player out already
            Services::Get<CharacterTransportService>().ExitInstant(ThePlayer());
        else
            Services::Get<PlayerService>().CarEnterer().OnExitPress();
        if (!co_await UntilWithin(5, [] { return !IsPlayerInCar(); }))
            throw TimedOut("the player can't leave the car at " + PlaceText(parked));
        co_await Seconds(0.5f);
        if (Services::Get<PlayerService>().IsInMovementState<SwimState>()) continue; // a swimmer gets out of the water anywhere
        ++done;
        Vector3 feet = ThePlayer().GetObject().Position();
        if (co_await GetsAway(*street)) continue;
        ++shutIn;
        faults += Format("\n  the car at {0}, heading {1:F0}, the player at {2}, the street at {3}", PlaceText(parked),
            car->GetEulerAngles().y, PlaceText(feet), PlaceText(*street));
    }
    std::string told = Format("{0} of {1} times the player was shut in{2}", shutIn, done, faults);
    if (shutIn) throw InvalidData(told);
    Log(told);
}

// What solid thing the car stands in. Where it only touches one, the physics moves it off.
const Object* FindSolidIn(const Car& car) {
    constexpr float mayTouch = 0.35f; // m
    constexpr LayerMask solid = LayerMasks::Walls | MaskOf(Layer::Default, Layer::Fences);
    Vector3 half(car.CollisionShape().Size.x / 2 - mayTouch, 0.3f, car.CollisionShape().Size.y / 2 - mayTouch);
    std::array<Ref<Collider>, 1> found;
    Pose middle{car.GetPosition() + car.Up(), car.GetRotation()};
    return Physics::Overlap(Shape::Box(half), middle, solid, found, Triggers::Skip).empty() ? nullptr : &found[0]->GetObject();
}

// "callcars COUNT" calls the player's own car beside houses, fences and whatever else stands about. It fails if the car appears in
// something solid, or if the player can neither get in nor walk away.
Routine CallCars(float count) {
    constexpr float near = 2.5f; // m
    auto& ownCar = Services::Get<PlayerManualSpawnCarService>();
    const std::string button = "transport_spawn_button/button";
    std::string faults;
    int called = 0, refused = 0, blocked = 0;
    while (called < static_cast<int>(count)) {
        Vector3 anywhere(GameRandom().Between(-110, 118), 0, GameRandom().Between(-88, 110));
        std::optional<Vector3> ground = Navigation::Nearest(anywhere, 1);
        if (!ground || IsIndoors(*ground)) continue;
        if (!Physics::Touches(Shape::Sphere(near), {*ground + WorldUp * (near + 0.2f)}, HoldsCars, Triggers::Skip)) continue;
        ownCar.DestroyPlayerCar();
        Services::Get<DungeonService>().SetCooldown(); // shuts the vault, which would swallow the player
        Services::Get<PlayerService>().Teleport(*ground, FromEuler({0, GameRandom().Between(-180, 180), 0}));
        co_await Seconds(1);
        co_await Until([] { return !Services::Get<LevelStreamingService>().IsLoading(); });
        if (!co_await UntilWithin(3, [&] { return ownCar.CanBeCalled() && Screen::FindControl(button); })) continue;
        Vector3 feet = ThePlayer().GetObject().Position();
        co_await TapControl(button);
        ++called;
        if (!co_await UntilWithin(3, [&] { return ownCar.Car(); })) {
            ++refused;
            continue;
        }
        Vector3 place = ownCar.Car()->GetPosition();
        const Object* solid = FindSolidIn(*ownCar.Car());
        if (solid)
            faults += Format("\n  the car stands in {0}, at {1}, the player at {2}", GetPath(*solid), PlaceText(place), PlaceText(feet));
        if (co_await UntilWithin(10, IsPlayerInCar)) {
            Services::Get<CharacterTransportService>().ExitInstant(ThePlayer());
            co_await NextFrame(); // RideWatch looks where the player got out
            continue;
        }
        ++blocked;
        if (!co_await GetsAway(Navigation::Nearest(feet, 200, {NavMeshAreaMasks::Roads}).value()))
            faults += Format("\n  the car at {0} shuts in the player at {1}", PlaceText(place), PlaceText(feet));
    }
    std::string told =
        Format("{0} cars were called, {1} times there was no room, {2} times no way to a door{3}", called, refused, blocked, faults);
    if (!faults.empty()) throw InvalidData(told);
    Log(told);
}

} // namespace

void AddCarWords() {
    ScriptRunner::AddAction("vehicle", SpawnVehicle);
    ScriptRunner::AddCommand("ride", [](std::string rest) { return GetInto(SpawnVehicle(rest)); });
    ScriptRunner::AddAction("dropcar", [](const std::string& rest) {
        auto [x, z, heading, roll] = ReadNumbers<4>(rest);
        DropPlayersCar({x, z}, heading, roll);
    });
    ScriptRunner::AddCommand("heed", [](std::string rest) { return Heed(ReadNumbers<1>(rest)[0]); });
    ScriptRunner::AddCommand("getouts", [](std::string rest) { return GetOuts(ReadNumbers<1>(rest)[0]); });
    ScriptRunner::AddCommand("callcars", [](std::string rest) { return CallCars(ReadNumbers<1>(rest)[0]); });
    ScriptRunner::AddCommand("joyride", [](std::string rest) { return Joyride(ReadNumbers<1>(rest)[0]); });
    GameFacts::Add("car.tilt", [] { return Angle(PlayersCar().Up(), WorldUp); });
    GameFacts::Add("car.drifts", [] { return PlayersCarContext().WheelsFxVisualiser->IsDrifting(); });
    GameFacts::Add("car.dented", [] {
        auto isDented = [](const Ref<MeshDeformer>& deformer) { return std::ranges::max(deformer->VertexDeformation()) > 0; };
        return std::ranges::any_of(PlayersCar().MeshDeformers(), isDented);
    });
    GameFacts::Add("car.brokenParts", [] {
        auto isBroken = [](const Ref<BreakablePartBase>& part) {
            return PlayersCarContext().BreakablePartController->GetHealth(*part) == 0;
        };
        return static_cast<double>(std::ranges::count_if(PlayersCar().GetBreakableParts(), isBroken));
    });
}

} // namespace Vantor
