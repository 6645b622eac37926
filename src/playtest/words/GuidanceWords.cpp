/*
 * Lets scripts put up guidance of their own and check the routes that the road service builds. The
 * guide and most marks share one layer, and the reference to the guide's target tells whether that
 * layer is up: without it, marks are refused and the route length is 0. The two route checks need
 * no guide, because they build their routes directly and throw at the first one that breaks a
 * rule.
 */
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "core/utility/TransformExtensions.h"
#include "hud/minimap/MinimapConfig.h"
#include "hud/minimap/MinimapIcon.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationAssets.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/routes/RoadNavigationService.h"
#include "navigation/zones/NavigationCircle.h"
#include "navigation/zones/SuckZoneService.h"
#include "platform/base/Random.h"
#include "platform/content/Content.h"
#include "platform/navigation/Navigation.h"
#include "platform/physics/Collider.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "transport/service/TransportService.h"
#include "units/feedback/CharacterOutline.h"
#include "units/model/UnitService.h"
#include "world/buildings/DoorEntrance.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

namespace {

const NavigationLayer ScriptLayer{"Script"};
Ref<Object> guideTarget; // goes with its level, as the layer does
// Set together with the target, so a live target is what Guide takes as the sign that there is a
// pointer to remove.
Ref<NavigationPointerView> guidePointer;

void Guide(const std::string& rest) {
    auto [x, z] = ReadNumbers<2>(rest);
    auto& navigation = Services::Get<NavigationService>();
    auto& switcher = Services::Get<NavigationLayerSwitcher>();
    if (guideTarget) {
        // A second guide replaces the first, since there is one layer name and one pair of
        // references. The old pointer, layer and pooled transform are given up before the new ones
        // are made under the same name.
        navigation.HideAndDestroyPointer(*guidePointer);
        switcher.RemoveLayer(ScriptLayer);
        navigation.PushPooledTransform(*guideTarget);
    }
    switcher.CreateLayer(ScriptLayer.Name, QuestKind::Line, false);
    guideTarget = navigation.PopPooledTransform({x, 0, z});
    navigation.AddTarget(ScriptLayer, *guideTarget, NavigationType::QuestLine, NavigationPointConfig::CreateVisible(true), false, true);
    guidePointer = navigation.InstantiateBigAreaPointer(ScriptLayer, NavigationType::QuestLine, {x, 0, z});
}

// Shows one of the marks that tasks use, for pictures. Call "guide" first: the marks join its layer.
void Mark(const std::string& rest) {
    if (!guideTarget) throw InvalidData("marks need a guide");
    auto& navigation = Services::Get<NavigationService>();
    // For "walk 10 -20" this is "walk", and the numbers are read from " 10 -20". Without a space,
    // find returns npos, so the kind is the whole text and nothing is left for the numbers.
    std::string kind = rest.substr(0, rest.find(' '));
    auto [x, z] = ReadNumbers<2>(rest.substr(kind.size()));
    Vector3 place(x, 0, z);
    if (kind == "object") {
        navigation.InstantiateObjectPointer(ScriptLayer, NavigationType::Item, place);
    } else if (kind == "walk") {
        navigation.StartRoutine(navigation.InstantiateWalkAreaPointer(ScriptLayer, NavigationType::Friend, place).ShowRoutine());
    } else if (kind == "bay") {
        navigation.InstantiateTransportAreaPointer(ScriptLayer, NavigationType::TaxiTargetGrind, place, {});
    } else if (kind == "race") {
        navigation.InstantiateTransportRacePointer(ScriptLayer, NavigationType::LocalRace, place, {});
    } else if (kind == "zone") {
        // The zone, circle and shop marks are created without the script layer, unlike the others,
        // so removing that layer in Guide does not name them.
        Services::Get<SuckZoneService>().Create(place, true).Appear(false);
    } else if (kind == "circle") {
        Clone(*Content::Only<NavigationAssets>().NavigationCircleZonePrefab, Pose{place}).Appear();
    } else if (kind == "shop") {
        Clone(*Content::Only<MinimapConfig>().ShopMinimapIcon, Pose{place});
    } else if (kind == "outlines") { // of the cars and people within 10 m
        std::vector<Car*> cars;
        Services::Get<TransportService>().GetCarsInRadius(place, 10, cars);
        for (Car* car : cars) navigation.EnableOutline(ScriptLayer, *car, NavigationType::QuestLine);
        std::vector<Character*> people;
        Services::Get<CharacterUnitService>().GetAllCharactersInRange(place, 10, people);
        // People who have no outline component are passed over; the cars above are handed on
        // without such a test.
        for (Character* person : people)
            if (person->Get<CharacterOutline>()) navigation.EnableOutline(ScriptLayer, *person, NavigationType::Friend);
    } else {
        throw InvalidData("a mark is object, walk, bay, race, zone, circle, shop or outlines");
    }
}

// Joins the three parts in the order of travel, and any of them may be empty. A point that ends
// one part and also begins the next stays in twice, which adds nothing to the length.
std::vector<Vector3> JoinRoute(const RoadNavigationPathBuildResult& route) {
    std::vector<Vector3> all;
    for (const auto* part : {&route.StartOffRoadPoints, &route.RoadPoints, &route.EndOffRoadPoints})
        all.insert(all.end(), part->begin(), part->end());
    return all;
}

// Measures the path that the navigation service holds for the script layer, with its legs off the
// road included, instead of building a new route as the checks below do.
double RouteLength() {
    if (!guideTarget) return 0;
    RoadNavigationPathBuildResult route;
    Services::Get<NavigationService>().GetPathPoints(ScriptLayer, route.StartOffRoadPoints, route.RoadPoints, route.EndOffRoadPoints);
    return PathLength(JoinRoute(route));
}

// A place on the ground from which the streets can be reached.
Vector3 RandomReachablePlace() {
    std::vector<Vector3> corners;
    // Tries until a place passes, with no limit on the number of draws. A draw must lie within 0.4
    // m of the navigation mesh and have a complete path to one fixed point; since all accepted
    // places connect to that same point, patches cut off from it are left out.
    for (;;) {
        std::optional<Vector3> place = Navigation::Nearest({GameRandom().Between(-118, 118), 0, GameRandom().Between(-102, 118)}, 0.4f);
        if (place && Navigation::FindPath(*place, {}, {}, corners) == PathStatus::Complete) return *place;
    }
}

// Fails unless each route between two random places joins them and keeps to the streets in its middle part.
Routine CheckRoutes(std::string rest) {
    // A place on a street has no leg of its own: the route ends on the middle line, up to a street's width away in a bend.
    auto reach = [](Vector3 place) { return Navigation::Nearest(place, 0.1f, {NavMeshAreaMasks::Roads}) ? 12.0f : 0.5f; };
    // "routes 20" checks 20 pairs of places, each drawn anew, and the first route that fails ends
    // the command with an exception.
    for (int i = 0; i < static_cast<int>(ReadNumbers<1>(rest)[0]); ++i) {
        Vector3 from = RandomReachablePlace(), to = RandomReachablePlace();
        RoadNavigationPathBuildResult route;
        co_await Services::Get<RoadNavigationService>().BuildPath(from, to, route);
        auto need = [&](bool holds, std::string_view what, Vector3 where) {
            if (!holds)
                throw InvalidData(Format("the route from {0} to {1} {2} at {3}", PlaceText(from), PlaceText(to), what, PlaceText(where)));
        };
        std::vector<Vector3> all = JoinRoute(route);
        // The limit depends on the place itself: one within 0.1 m of a street may be up to 12 m
        // from the route's end, any other less than 0.5 m.
        need(Distance(all.front(), from) < reach(from), "begins", all.front());
        need(Distance(all.back(), to) < reach(to), "ends", all.back());
        const std::vector<Vector3>& road = route.RoadPoints;
        // Tests each stretch of road in steps of 1 m. One of 2.5 m is tested at 0, 1 and 2 m; the
        // next step lands exactly on its end, which stops the inner loop. That end is then tested
        // as the start of the next stretch.
        for (size_t k = 1; k < road.size(); ++k)
            for (Vector3 at = road[k - 1]; at != road[k]; at = MoveTowards(at, road[k], 1))
                need(Navigation::Nearest(at, 0.3f, {NavMeshAreaMasks::Roads}).has_value(), "leaves the street", at);
    }
}

// Fails unless the way to that place follows the streets until at most `mostOff` metres before it, wherever in the city a driver is.
Routine CheckWayByCar(std::string rest) {
    constexpr float apart = 30, widestBlock = 45, leastShown = 25; // m
    auto [x, z, mostOff] = ReadNumbers<3>(rest);
    // From -90 to 90 in steps of 30 there are 7 columns and 7 rows, so at most 49 routes are
    // built.
    for (float column = -90; column <= 90; column += apart)
        for (float row = -90; row <= 90; row += apart) {
            std::optional<Vector3> from = Navigation::Nearest({column, 0, row}, widestBlock, {NavMeshAreaMasks::Roads});
            // Grid points with no street within 45 m are left out, and so are starts less than 25
            // m from the destination.
            if (!from || Distance(*from, {x, 0, z}) < leastShown) continue;
            RoadNavigationPathBuildResult route;
            co_await Services::Get<RoadNavigationService>().BuildPath(*from, {x, 0, z}, route);
            // Only the last leg counts against the limit, because the start was already moved onto
            // a street. With a limit of 10, a last leg of 12 m fails. A route without any road
            // points fails however short that leg is.
            if (float off = PathLength(route.EndOffRoadPoints); route.RoadPoints.empty() || off > mostOff)
                throw InvalidData(Format("from {0}, {1:F0} m of the way to {2} {3} lie off the streets", PlaceText(*from), off, x, z));
        }
}

} // namespace

void AddGuidanceWords() {
    ScriptRunner::AddAction("guide", Guide);
    ScriptRunner::AddAction("mark", Mark);
    ScriptRunner::AddCommand("routes", CheckRoutes);
    ScriptRunner::AddCommand("way", CheckWayByCar);
    GameFacts::Add("route.length", RouteLength);
    // Reports the y angle of the first active arrow found, and -1 when there is none, so a script
    // can tell a missing arrow by that value.
    GameFacts::Add("arrow.heading", [] {
        auto arrows = Scenes::FindAll<NavigationArrow>(Inactive::Skip);
        return arrows.empty() ? -1.0 : ToEuler(arrows.front()->GetObject().Rotation()).y;
    });
}

} // namespace Vantor
