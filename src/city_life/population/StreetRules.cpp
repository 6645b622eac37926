/*
 * Checks a level's built parts and files a problem, with its source line, for each broken rule
 * about lights, lanes, the player's car point, districts and walks. The order of the passes
 * matters, because two of them leave lists for later ones: the lights' logics are needed for the
 * traffic points, the district rectangles for the citizens. A broken rule does not end the run, so
 * one call can report many problems.
 */
#include "city_life/population/StreetRules.h"

#include "city_life/police/TrafficLights.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "city_life/population/TrafficTransportSpawnPoint.h"
#include "city_life/population/WalkPointService.h"
#include "core/geometry/VectorExtensions.h"
#include "transport/spawning/DynamicTransportSpawnPoint.h"
#include "world/districts/DistrictView.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void CheckStreets(std::span<const BuiltScene* const> parts, Problems& problems) {
    // Calls `check` for each T in each part, switched-off objects included, with the part it came
    // from and a `need` that reports against that object's own line. The type_identity argument
    // serves only to name T.
    auto forEach = [&]<class T>(std::type_identity<T>, auto check) {
        for (const BuiltScene* part : parts) {
            std::vector<T*> found;
            for (const Object* root : part->Roots) root->FindAllDown(found, Inactive::Include);
            for (T* thing : found)
                check(*thing, *part, [&](bool holds, std::string_view text) {
                    if (!holds) problems.AddAt(part->File, part->SourceOf(thing->GetObject()).Line, text);
                });
        }
    };

    std::vector<const TrafficLightLogic*> lights;
    forEach(std::type_identity<TrafficLight>(), [&](const TrafficLight& light, const BuiltScene& part, auto need) {
        need(&part == parts.front(), "a traffic light belongs in the main part: others may be off when the lights are started");
        size_t first = lights.size();
        light.AddLogics(lights);
        need(lights.size() > first, "a crossing needs a light");
        for (const TrafficLightLogic* logic : std::span(lights).subspan(first)) {
            Vector3 way = logic->Point().Forward();
            // For a level direction, 5 degrees off an axis gives 0.996 and passes, while 10
            // degrees gives 0.985 and fails.
            need(std::max(std::abs(way.x), std::abs(way.z)) > 0.99f, "a stop box must lie along an axis: it does not turn");
        }
    });

    forEach(std::type_identity<TrafficTransportSpawnPoint>(), [&](const TrafficTransportSpawnPoint& point, const BuiltScene&, auto need) {
        BezierSpline* lane = point.TryGetSpline();
        // A car without a driver may do without a lane, and then the remaining checks have nothing
        // to measure.
        need(lane || !point.Config().HasDriver(), "a car with a driver needs a lane");
        if (!lane) return;
        lane->Refresh();
        float t = 0;
        need(lane->Loop(), "a lane must be closed");
        // The search also writes `t`, the place on the lane where the next check takes the
        // tangent, so the two must keep this order.
        need(Distance(lane->FindNearestPointTo(point.Position(), t), point.Position()) < 1, "a traffic point must lie on its lane");
        need(Angle(lane->GetTangent(t), point.GetObject().Forward()) < 30, "a traffic point must face along its lane");
        for (const TrafficLightLogic* light : lights) need(!light->IsInStopBox(point.Position()), "a traffic point lies in a stop box");
    });

    int ownCarPoints = 0;
    forEach(std::type_identity<DynamicTransportSpawnPoint>(), [&](const DynamicTransportSpawnPoint&, const BuiltScene& part, auto need) {
        need(&part == parts.front(), "the point of the player's own car belongs in the main part");
        // The count runs across all parts, so the first point passes and each further one is
        // reported at its own line.
        need(++ownCarPoints == 1, "a level has one point for the player's own car");
    });

    std::vector<Rect> districts;
    forEach(std::type_identity<DistrictView>(), [&](const DistrictView& view, const BuiltScene&, auto) {
        for (const AreaChecker* area : view.Areas()) districts.push_back(ToXZ(area->GetBounds()));
    });
    // Where rectangles overlap, the first one in the list counts as the district; `end()` means
    // outside them all.
    auto districtOf = [&](const Object& thing) {
        return std::ranges::find_if(districts, [&](const Rect& district) { return district.Contains(ToXZ(thing.Position())); });
    };
    forEach(std::type_identity<WalkPoint>(), [](const WalkPoint& point, const BuiltScene&, auto need) {
        need(point.GetObject().Parent(), "a walk point needs a parent, which is its route");
    });
    forEach(std::type_identity<CitizenSpawnPoint>(), [&](const CitizenSpawnPoint& point, const BuiltScene&, auto need) {
        const Object& object = point.GetObject();
        need(districtOf(object) != districts.end(), "a citizen outside every district never appears");
        size_t walkPoints = 0;
        for (const Object* sibling : object.Parent() ? object.Parent()->Children() : std::span<Object* const>()) {
            if (!sibling->Find<WalkPoint>()) continue;
            ++walkPoints;
            // If both lie outside, the two `end()` values are equal, and only the rule above
            // reports it.
            need(districtOf(*sibling) == districtOf(object), "a walk leaves its district");
        }
        if (BezierSpline* spline = point.TryGetSpline()) {
            spline->Refresh();
            need(spline->Points().size() == walkPoints, "a walk's spline needs as many points as the walk");
        }
    });
}

} // namespace Vantor
