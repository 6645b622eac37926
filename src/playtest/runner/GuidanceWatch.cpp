#include "playtest/runner/GuidanceWatch.h"

#include "core/geometry/VectorExtensions.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "playtest/runner/GameFacts.h"

#include <algorithm>

namespace Vantor {

// The end of the shown route, or the arrow's own goal without one.
static Vector3 FindRouteEnd(const NavigationLayer& layer, Vector3 goal) {
    std::vector<Vector3> start, road, end;
    Services::Get<NavigationService>().GetPathPoints(layer, start, road, end);
    return !end.empty() ? end.back() : !road.empty() ? road.back() : !start.empty() ? start.back() : goal;
}

void GuidanceWatch::Look() {
    constexpr float samePlace = 15, patience = 4; // m; s: the route of a moving target follows it slowly
    constexpr int framesBetweenLooks = 15;
    if (Clock::Frame() % framesBetweenLooks != 0) return;
    const auto* switcher = Services::TryGet<NavigationLayerSwitcher>();
    const NavigationLayer* layer = switcher ? switcher->LeadingLayer() : nullptr;
    auto arrows = Scenes::FindAll<NavigationArrow>(Inactive::Skip);
    if (!layer || arrows.size() != 1) return void(_apartFor = 0);
    Vector3 goal = arrows.front()->Goal;
    auto isThere = [&](Vector3 place) { return Flat(place - goal).Length() < samePlace; };
    std::vector<Vector3> marks;
    Services::Get<NavigationService>().GetNavigationTargetPoints(*layer, marks);
    Vector3 routeEnd = FindRouteEnd(*layer, goal);
    bool isOnePlace = std::ranges::any_of(marks, isThere) && isThere(routeEnd);
    _apartFor = isOnePlace ? 0 : _apartFor + Clock::Delta() * framesBetweenLooks;
    if (_apartFor > patience)
        throw InvalidData(Format("the arrow leads to {0}, the route to {1}, and the map marks {2}", PlaceText(goal), PlaceText(routeEnd),
            marks.empty() ? "nothing" : PlaceText(marks.front())));
}

} // namespace Vantor
