/*
 * Adds the script words and facts that test street life: cars with drivers, pedestrians and
 * traffic lights. MeasureTraffic runs as a check and gathers figures in the shared trafficRecord,
 * which the traffic and picked facts read and which "observe" uses to find stuck cars. The
 * commands are routines that go on over many frames, while the actions act at once. A test fails
 * by throwing InvalidData, so the first broken rule ends the routine that found it.
 */
#include "city_life/driving/TrafficLightService.h"
#include "city_life/population/TrafficNpcService.h"
#include "city_life/population/TrafficTransportService.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>

namespace Vantor {

namespace {

// What is measured of the traffic after every frame. It starts anew with each level.
struct TrafficRecord {
    // The service these figures belong to. MeasureTraffic compares it with the current one to
    // notice a new level.
    Ref<TrafficTransportService> Service;
    OrderedMap<uint64_t, float> Stands; // s so far, by the identity of the car's driver
    float LongestStand = 0;
    bool HasPile = false; // whether a car has ever stood on or in another one
    float ClosestArrival = 1000; // m from the player on foot at which a car has appeared
    float LeastRoom = 1000; // m between the player's middle and a car's side, negative inside
    // Set by PickCar. It is cleared with the rest of the record when the traffic service changes,
    // so a pick does not outlive its level.
    Ref<Car> Picked;
} trafficRecord;

// Cars without a driver are skipped. The driver's identity is handed over as the key under which
// callers remember things from one look to the next.
template <class F> void ForEachDrivenCar(F act) {
    for (const auto& [car, context] : Services::Get<TrafficTransportService>().Cars())
        if (context.Driver) act(*car, context.Driver->Behaviour->Identity());
}

bool IsCarOnAnother() {
    constexpr float narrowest = 1.3f; // m: two cars side by side are further apart
    static std::vector<Car*> cars; // reused: this runs in every frame
    Services::Get<TransportService>().GetAll(cars);
    // Compares the middles of each pair once, without regard to height. The cars come from
    // TransportService and are not filtered by driver, so a car without one can be part of a pile
    // too.
    for (size_t i = 0; i < cars.size(); ++i)
        for (size_t k = i + 1; k < cars.size(); ++k)
            if (Flat(cars[i]->GetPosition() - cars[k]->GetPosition()).Length() < narrowest) return true;
    return false;
}

// Turns the place into the car's own frame, where x is sideways and z is along the car, and takes
// off half the size. For a car 2 m wide and 4 m long, a place 1.5 m to the side of the middle
// gives max(0.5, -2) = 0.5, and one 0.5 m to the side gives max(-0.5, -2) = -0.5. Off a corner it
// is the larger of the two gaps, not the diagonal: gaps of 3 and 4 give 4, not 5.
float RoomBeside(const Car& car, Vector3 place) {
    Vector3 offset = Inverse(LookRotation(Normalize(Flat(car.Forward())))) * Flat(place - car.GetPosition());
    Vector2 size = car.CollisionShape().Size, beyond{std::abs(offset.x) - size.x / 2, std::abs(offset.z) - size.y / 2};
    return std::max(beyond.x, beyond.y);
}

void MeasureTraffic() {
    auto* service = Services::TryGet<TrafficTransportService>();
    if (!service) return;
    // Another service means another level, so every figure goes back to its starting value.
    if (trafficRecord.Service.Get() != service) trafficRecord = {.Service = service};
    for (const auto& entry : trafficRecord.Stands)
        if (!Slots::IsAlive(entry.Key)) trafficRecord.Stands.Remove(uint64_t(entry.Key));
    // Room and arrivals are measured only for a player on foot. Standing times are kept in either
    // case.
    const Player* player = IsPlayerInCar() ? nullptr : Services::TryGet<Player>();
    ForEachDrivenCar([player](const Car& car, uint64_t driver) {
        if (player) {
            trafficRecord.LeastRoom = std::min(trafficRecord.LeastRoom, RoomBeside(car, player->Position()));
            // A driver without an entry in Stands is new in this frame. This has to be asked
            // before the entry is made below, or no car would count as an arrival.
            if (!trafficRecord.Stands.Contains(driver))
                trafficRecord.ClosestArrival = std::min(trafficRecord.ClosestArrival, Distance(car.GetPosition(), player->Position()));
        }
        float& stand = trafficRecord.Stands[driver];
        // Below 0.3 m/s the frame's time is added, and any faster movement sets the stand back to
        // 0. After stands of 4 s and then 2 s the entry holds 2, while LongestStand stays at 4.
        stand = Flat(car.Velocity()).Length() < 0.3f ? stand + Clock::Delta() : 0;
        trafficRecord.LongestStand = std::max(trafficRecord.LongestStand, stand);
    });
    // Once a pile was seen the answer is kept, and the comparison of all pairs is no longer made.
    trafficRecord.HasPile = trafficRecord.HasPile || IsCarOnAnother();
}

template <class F> double CountCars(F counts) {
    int count = 0;
    ForEachDrivenCar([&](const Car& car, uint64_t) { count += counts(car); });
    return count;
}

template <class F> double CountCitizens(F counts) {
    return static_cast<double>(
        std::ranges::count_if(Services::Get<TrafficNpcService>().Citizens(), [&](const auto& entry) { return counts(entry.Value); }));
}

void NeedInStreet(bool holds, std::string_view what, Vector3 where) {
    if (!holds) throw InvalidData(Format("{0} at {1} after {2:F1} s", what, PlaceText(where), Clock::LevelTime()));
}

// The place is raised by WorldUp so that the body is tested and not the feet. A point behind the
// camera can also project into the unit square, hence the test of z.
bool IsInPicture(Vector3 place) {
    Vector3 seen = Services::Get<MainCameraService>().GameplayCamera().WorldToViewportPoint(place + WorldUp);
    return seen.z > 0 && Rect{{0, 0}, {1, 1}}.Contains({seen.x, seen.y});
}

// People and cars may appear only at the rim of the simulated square around the player.
// A culled car advances about 7 m a second, and skips a step when a pedestrian is in its way.
constexpr float ArrivalBand = 15; // m

// With a vision range of 60 m, something first seen 50 m away is a normal arrival, and at 40 m it
// counts as having popped up, if the camera shows it.
bool HasAppearedInView(Vector3 place) {
    const auto& culling = Services::Get<UpdatesCullingService>();
    return IsInPicture(place) && culling.IsInPlayerRange(place, culling.VisionRange() - ArrivalBand);
}

// Watches the street for so many seconds, and fails at the first thing that orderly traffic does not do.
Routine WatchStreet(std::string rest) {
    constexpr float longestStand = 60, longestRest = 30, clearing = 3; // s; a car that is too near when the light turns red still passes
    constexpr float settling = 5; // s in which the street fills around a player who was just put there

    struct Rest {
        // Where the citizen last made progress, and when. Since is 0 until the first look at the
        // citizen, which is how a new one is told from a known one.
        Vector3 Place;
        double Since = 0;
    };

    OrderedMap<uint64_t, Rest> rests;
    // Entries are not removed while the watch runs, so a driver who has been seen once is not
    // taken for a new arrival later.
    OrderedMap<uint64_t, Vector3> lastPlaces;
    OrderedMap<const TrafficLightLogic*, double> lastGreen;
    double start = Clock::Time();
    for (double end = start + ReadNumbers<1>(rest)[0]; Clock::Time() < end; co_await Seconds(0.2f)) {
        bool isSettled = Clock::Time() > start + settling;
        auto lights = Services::Get<TrafficLightService>().Logics();
        // The time is renewed at each look while cars may go. A light that is red when first seen
        // is entered as well, so the first seconds of the watch are not judged by a green that
        // nobody saw.
        for (const TrafficLightLogic* light : lights)
            if (light->CanMove() || !lastGreen.Contains(light)) lastGreen[light] = Clock::Time();
        ForEachDrivenCar([&](const Car& car, uint64_t driver) {
            // At the first look at a car, before equals place. The movement is then zero, and the
            // test for red lights below cannot fire.
            Vector3 place = car.GetPosition(), before = lastPlaces.ValueOr(driver, place);
            // Must come before the place is stored, since a stored place marks the driver as
            // known. Arrivals in the first 5 s are stored without being judged.
            NeedInStreet(!isSettled || lastPlaces.Contains(driver) || !HasAppearedInView(place), "a car appeared in view", place);
            lastPlaces[driver] = place;
            // Stands is kept by MeasureTraffic in every frame, so this counts time from before the
            // watch began too.
            NeedInStreet(trafficRecord.Stands.ValueOr(driver) <= longestStand, "a car is stuck", place);
            NeedInStreet(Navigation::Nearest(Flat(place), 3, {NavMeshAreaMasks::Roads}).has_value(), "a car has left the road", place);
            NeedInStreet(!Physics::Touches(Shape::Sphere(0.3f), {place + WorldUp}, LayerMasks::Walls | LayerMasks::Props),
                "a car has hit something", place);
            for (const TrafficLightLogic* light : lights) {
                Vector3 way = light->Point().Forward();
                // The light held the car at its last place, does not hold it at the present one,
                // and the car moved the way the light points. The dot product leaves out cars that
                // got out backwards.
                bool hasLeftBox =
                    light->IsMoveProhibited(before, way) && !light->IsMoveProhibited(place, way) && Dot(place - before, way) > 0;
                // With the last green seen at 40.0 s, a car that leaves at 42.4 s passes and one
                // that leaves at 43.2 s fails.
                NeedInStreet(!hasLeftBox || Clock::Time() - lastGreen[light] < clearing, "a car ran a red light", place);
            }
        });
        for (const auto& [point, citizen] : Services::Get<TrafficNpcService>().Citizens()) {
            Vector3 place = citizen.Character->GetObject().Position();
            Rest& last = rests[citizen.Behaviour->Identity()];
            NeedInStreet(!isSettled || last.Since != 0 || !HasAppearedInView(place), "a citizen appeared in view", place);
            // The timer starts again at the first look, while the citizen is not walking, and
            // after more than 2 m of progress. Someone who walks on the spot for 30 s is therefore
            // stuck, but someone who stands and waits is not.
            if (last.Since == 0 || !citizen.Behaviour->IsWalking() || Distance(last.Place, place) > 2) last = {place, Clock::Time()};
            NeedInStreet(Clock::Time() - last.Since < longestRest, "a citizen is stuck", place);
            NeedInStreet(!citizen.IsDeathStarted() && !citizen.Behaviour->IsPanicking(), "a citizen was hurt", place);
            NeedInStreet(!Physics::Touches(Shape::Sphere(0.1f), {place + WorldUp}, LayerMasks::Walls, Triggers::Skip),
                "a citizen is in a wall", place);
        }
    }
}

// Hits the citizen nearest to the player, at whatever distance, with the player as the source of
// the damage. Citizens who are already dying are passed over.
void StrikeCitizen(const std::string& rest) {
    Character* nearest = nullptr;
    auto distance = [](const Character& citizen) { return Distance(citizen.Position(), ThePlayer().Position()); };
    for (const auto& [point, citizen] : Services::Get<TrafficNpcService>().Citizens())
        if (!citizen.IsDeathStarted() && (!nearest || distance(*citizen.Character) < distance(*nearest))) nearest = citizen.Character.Get();
    if (!nearest) throw InvalidData("there is no citizen");
    Services::Get<UnitService>().TakeDamage({ThePlayer(), nearest, ReadNumbers<1>(rest)[0], DamageType::Melee, {}});
}

// Waits for a traffic car to come within so many metres of a place. The "picked" facts are about it from then on.
Routine PickCar(std::string rest) {
    auto [x, z, reach] = ReadNumbers<3>(rest);
    // An earlier pick would end the loop below at once.
    trafficRecord.Picked = nullptr;
    for (double end = Clock::Time() + 120; !trafficRecord.Picked; co_await NextFrame()) {
        if (Clock::Time() > end) throw InvalidData("no car came in two minutes");
        ForEachDrivenCar([&](Car& car, uint64_t) {
            // If several cars are within reach in the same frame, the last one visited is kept.
            if (Flat(car.GetPosition() - Vector3(x, 0, z)).Length() < reach) trafficRecord.Picked = car;
        });
    }
}

// Logs the traffic's places and speeds twice a second, for tuning.
Routine TraceTraffic(std::string rest) {
    for (double end = Clock::Time() + ReadNumbers<1>(rest)[0]; Clock::Time() < end; co_await Seconds(0.5f))
        ForEachDrivenCar([](const Car& car, uint64_t) {
            auto& transport = Services::Get<TransportService>();
            Log(Format("{0:F1} s: {1} at {2}, heading {3:F0}, {4:F1} m/s{5}", Clock::LevelTime(),
                *Services::Get<TrafficTransportService>().TryGetSpawnPoint(car)->TryGetId(), PlaceText(car.GetPosition()),
                Yaw(car.Forward()), transport.GetForwardSpeed(car), transport.IsProhibited(car) ? ", waits" : ""));
        });
}

// Empties the lanes, as a quest would, for runs that need the road to themselves. Parked cars stay.
void SwitchTraffic(const std::string& rest) {
    if (rest != "on" && rest != "off") throw InvalidData("traffic goes on or off");
    std::vector<std::string> ids;
    // Only points with both a spline and an id are switched. Inactive ones are collected too, so
    // the list does not depend on what is active now.
    for (const auto* point : Scenes::FindAll<TrafficTransportSpawnPoint>(Inactive::Include))
        if (point->TryGetSpline() && point->TryGetId()) ids.push_back(*point->TryGetId());
    Services::Get<TrafficTransportService>().SetActiveTransportPoints(ids, rest == "on");
}

void ParkObstacle(const std::string& rest) {
    auto [x, z, yaw] = ReadNumbers<3>(rest);
    const Car* prefab = Content::Get<TrafficSpawnPointConfig>("traffic_car").CarPreset.CarPrefab;
    Services::Get<TransportService>().InstantiateTransport({.Prefab = prefab, .Position = {x, 0, z}, .Rotation = AngleAxis(yaw, WorldUp)});
}

} // namespace

void AddStreetWords() {
    // The traffic figures and the test for stuck cars in "observe" depend on this check.
    ScriptRunner::AddCheck(MeasureTraffic);
    ScriptRunner::AddCommand("observe", WatchStreet);
    ScriptRunner::AddCommand("trace", TraceTraffic);
    ScriptRunner::AddCommand("pick", PickCar);
    ScriptRunner::AddAction("punch", StrikeCitizen);
    ScriptRunner::AddAction("traffic", SwitchTraffic);
    ScriptRunner::AddAction("obstacle", ParkObstacle);

    GameFacts::Add("citizens", [] { return CountCitizens([](const auto&) { return true; }); });
    GameFacts::Add("citizens.panicking", [] { return CountCitizens([](const auto& one) { return one.Behaviour->IsPanicking(); }); });
    GameFacts::Add("citizens.jumping", [] { return CountCitizens([](const auto& one) { return one.Behaviour->IsJumpingAway(); }); });
    GameFacts::Add("citizens.dying", [] { return CountCitizens([](const auto& one) { return one.IsDeathStarted(); }); });
    GameFacts::Add("traffic", [] { return CountCars([](const Car&) { return true; }); });
    // A car counts only if it is held back and has also come to a stand, so one that is still
    // braking does not.
    GameFacts::Add("traffic.waiting", [] {
        return CountCars(
            [](const Car& car) { return Services::Get<TransportService>().IsProhibited(car) && car.Velocity().Length() < 0.3f; });
    });
    GameFacts::Add("traffic.longestStand", [] { return static_cast<double>(trafficRecord.LongestStand); });
    // This and leastRoom read 1000 until a car has been measured near a player on foot.
    GameFacts::Add("traffic.closestArrival", [] { return static_cast<double>(trafficRecord.ClosestArrival); });
    GameFacts::Add("traffic.leastRoom", [] { return static_cast<double>(trafficRecord.LeastRoom); });
    GameFacts::Add("traffic.hasPile", [] { return trafficRecord.HasPile; });
    GameFacts::Add("drivers.fleeing", [] {
        auto flees = [](const auto& entry) { return entry.Value.Context.Behaviour->IsPanicking(); };
        return static_cast<double>(std::ranges::count_if(Services::Get<TrafficTransportService>().ReleasedDrivers(), flees));
    });
    // The picked facts follow the pointer directly, so a script must let "pick" finish before it
    // reads them.
    GameFacts::Add("picked.x", [] { return static_cast<double>(trafficRecord.Picked->GetPosition().x); });
    GameFacts::Add("picked.z", [] { return static_cast<double>(trafficRecord.Picked->GetPosition().z); });
    GameFacts::Add("picked.speed", [] { return static_cast<double>(trafficRecord.Picked->Velocity().Length()); });
}

} // namespace Vantor
