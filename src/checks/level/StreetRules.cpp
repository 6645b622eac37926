/*
 * Checks the traffic lights, lanes and walks of a level, and reports broken rules through
 * CheckedLevel::Need. Data runs one way: CheckTrafficLights collects the stop boxes,
 * CheckTrafficPoints tests the cars' starting points against them and returns the distinct lanes
 * with samples along each, and CheckLanes tests those samples against the roads, solid things, the
 * other lanes and the boxes. CheckWalks stands apart and uses none of these results. Boxes and
 * lanes hold bare pointers into the level, so they must not outlive it.
 */
#include "checks/level/StreetRules.h"

#include "checks/level/CheckedLevel.h"
#include "city_life/bots/BotArea.h"
#include "city_life/driving/TrafficLights.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "core/geometry/VectorExtensions.h"
#include "platform/base/Text.h"
#include "platform/physics/Collider.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "transport/spawning/DynamicTransportSpawnPoint.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "world/streaming/WalkPointService.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

namespace {

using StopBoxes = std::vector<std::pair<const TrafficLight*, const TrafficLightLogic*>>;

// A distinct lane. Spline must stay the first field, because emplace_back(spline) fills the fields
// in their order and leaves the others at their defaults. Samples stay empty until all traffic
// points have been sorted into lanes.
struct CheckedLane {
    const BezierSpline* Spline;
    int TrafficPoints = 0;
    std::vector<Pose> Samples; // about one a metre, facing along the lane
};

// Gives one entry for each stop box, paired with its light so that CheckLanes can report a bad box
// on the light that owns it.
StopBoxes CheckTrafficLights(const CheckedLevel& level) {
    StopBoxes boxes;
    for (const TrafficLight* light : level.All<TrafficLight>()) {
        level.Need(
            level.IsInMainPart(*light), *light, "a traffic light belongs in the main part: others may be off when the lights are started");
        std::vector<const TrafficLightLogic*> logics;
        light->AddLogics(logics);
        level.Need(!logics.empty(), *light, "a crossing needs a light");
        for (const TrafficLightLogic* logic : logics) {
            Vector3 way = logic->Point().Forward();
            // For a level direction, 0.99 allows a turn of about 8 degrees: at 5 degrees the
            // larger part is 0.996 and passes, at 10 degrees it is 0.985 and fails.
            level.Need(std::max(std::abs(way.x), std::abs(way.z)) > 0.99f, *light, "a stop box must lie along an axis: it does not turn");
            boxes.emplace_back(light, logic);
        }
    }
    return boxes;
}

// Returns their lanes. Each part has its own copy of a lane; copies begin at the same place, and count as one.
std::vector<CheckedLane> CheckTrafficPoints(const CheckedLevel& level, const StopBoxes& stopBoxes) {
    std::vector<CheckedLane> lanes;
    for (const TrafficTransportSpawnPoint* point : level.All<TrafficTransportSpawnPoint>()) {
        auto need = [&](bool holds, std::string_view text) { level.Need(holds, *point, text); };
        BezierSpline* spline = point->TryGetSpline();
        need(spline || !point->Config().HasDriver(), "a car with a driver needs a lane");
        // A car without a driver may stand anywhere, so without a spline nothing is left to check.
        if (!spline) continue;
        spline->Refresh();
        float t = 0;
        need(spline->Loop(), "a lane must be closed");
        // FindNearestPointTo also sets t, which the tangent below reads. In the other order the
        // car's direction would be compared with the start of the lane.
        need(Distance(spline->FindNearestPointTo(point->Position(), t), point->Position()) < 1, "a traffic point must lie on its lane");
        need(Angle(spline->GetTangent(t), point->GetObject().Forward()) < 30, "a traffic point must face along its lane");
        for (auto [light, box] : stopBoxes) need(!box->IsInStopBox(point->Position()), "a traffic point lies in a stop box");

        // The start points must be exactly equal. If copies were kept apart, CheckLanes would find
        // each lane at no distance from its own copy.
        auto lane = std::ranges::find_if(lanes, [&](const CheckedLane& known) { return known.Spline->GetPoint(0) == spline->GetPoint(0); });
        // Both branches give a reference to an element of lanes, so the increment reaches the
        // stored lane: a new one goes from 0 to 1.
        ++(lane == lanes.end() ? lanes.emplace_back(spline) : *lane).TrafficPoints;
    }
    for (CheckedLane& lane : lanes)
        for (int i = 0, count = int(lane.Spline->GetLengthApproximately()); i < count; ++i) {
            // A lane of 57.6 m gets 57 samples, at t = 0/57 to 56/57. The end is left out because
            // a closed lane ends where it starts. A lane shorter than 1 m gets none, and the
            // division is never reached.
            float t = float(i) / float(count);
            lane.Samples.push_back({lane.Spline->GetPointExact(t), LookRotation(lane.Spline->GetTangent(t))});
        }
    return lanes;
}

void CheckLanes(const CheckedLevel& level, std::span<const CheckedLane> lanes, const StopBoxes& stopBoxes) {
    constexpr float clearance = 1.5f, lengthPerCar = 20; // metres
    for (const CheckedLane& lane : lanes) {
        const std::string& name = lane.Spline->GetObject().Name();
        auto need = [&](bool holds, std::string_view text) { level.Need(holds, *lane.Spline, Format("{0} {1}", name, text)); };
        // The points of all copies of a lane add up here: three traffic points need 60 m.
        need(
            lane.Spline->GetLengthApproximately() >= lengthPerCar * float(lane.TrafficPoints), "needs 20 m for each of its traffic points");
        for (const auto& [place, rotation] : lane.Samples) {
            need(level.IsOn(NavMeshArea::Roads, place), "leaves the road");
            if (const Collider* solid = level.FindSolidNear(place, clearance))
                level.Need(false, *solid, Format("{0} stands within 1.5 m of {1}", solid->GetObject().Name(), name));
            // Takes only the lanes before this one, so each pair is compared once and the first
            // lane has nothing to compare with. This needs lane to be a reference into lanes: the
            // address of a copy would not mark the end of the span.
            for (const CheckedLane& other : std::span(lanes.data(), &lane))
                need(std::ranges::none_of(other.Samples, [&](const Pose& near) { return Distance(near.Position, place) < clearance; }),
                    "comes within 1.5 m of " + other.Spline->GetObject().Name());
            // Turning the forward axis by the sample's rotation gives the driving direction. A
            // sample inside a box must go the box's way within 10 degrees; crossing traffic comes
            // at about 90, which shows that the box reaches into the crossing.
            for (auto [light, box] : stopBoxes)
                level.Need(!box->IsInStopBox(place) || Angle(rotation * Vector3(0, 0, 1), box->Point().Forward()) < 10, *light,
                    "a stop box must end before the crossing");
        }
    }
}

void CheckWalks(const CheckedLevel& level) {
    constexpr float carRoom = 3; // m
    // Gives the end iterator for a place outside every district, so two such places compare as
    // equal. The citizen's own place is therefore tested separately below.
    auto districtOf = [&](const Object& thing) {
        return std::ranges::find_if(level.Districts(), [&](const Rect& district) { return district.Contains(ToXZ(thing.Position())); });
    };
    for (const WalkPoint* point : level.All<WalkPoint>())
        level.Need(point->GetObject().Parent(), *point, "a walk point needs a parent, which is its route");
    for (const CitizenSpawnPoint* point : level.All<CitizenSpawnPoint>()) {
        const Object& object = point->GetObject();
        level.Need(level.CountDistrictsAt(object.Position()) > 0, *point, "a citizen outside every district never appears");
        size_t walkPoints = 0;
        // A citizen without a parent gets an empty span, and so no walk points. The siblings
        // include the citizen's own object.
        for (const Object* sibling : object.Parent() ? object.Parent()->Children() : std::span<Object* const>()) {
            if (!sibling->Find<WalkPoint>()) continue;
            ++walkPoints;
            level.Need(districtOf(*sibling) == districtOf(object), *point, "a walk leaves its district");
        }
        auto comesHere = [&](const QuestTransportSpawnPoint* car) {
            return Distance(car->GetObject().Position(), object.Position()) < carRoom;
        };
        // Only a citizen with no walk points is held to this rule; one with a walk may start
        // within 3 m of the car's place.
        level.Need(walkPoints > 0 || std::ranges::none_of(level.All<QuestTransportSpawnPoint>(), comesHere), *point,
            "a citizen stands where the car of a quest comes");
        if (BezierSpline* spline = point->TryGetSpline()) {
            spline->Refresh();
            level.Need(spline->Points().size() == walkPoints, *point, "a walk's spline needs as many points as the walk");
        }
    }
}

} // namespace

void CheckStreets(const CheckedLevel& level) {
    StopBoxes stopBoxes = CheckTrafficLights(level);
    CheckLanes(level, CheckTrafficPoints(level, stopBoxes), stopBoxes);
    CheckWalks(level);
    // Counts across all parts: the second point and those after it are reported, while a level
    // without one passes.
    for (int count = 0; const DynamicTransportSpawnPoint* point : level.All<DynamicTransportSpawnPoint>()) {
        level.Need(level.IsInMainPart(*point), *point, "the point of the player's own car belongs in the main part");
        level.Need(++count == 1, *point, "a level has one point for the player's own car");
    }
    for (const BotArea* area : level.All<BotArea>()) level.Need(level.IsInMainPart(*area), *area, "a BotArea belongs in the main part");
}

} // namespace Vantor
