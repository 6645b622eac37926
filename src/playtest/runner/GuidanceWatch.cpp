/*
 * Compares the goal of the on-screen arrow with the target points of the leading navigation layer,
 * and throws when they stay apart for too long. The time apart is carried from look to look and
 * drops to zero as soon as they agree or either of them is missing.
 */
#include "playtest/runner/GuidanceWatch.h"

#include "core/geometry/VectorExtensions.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "playtest/player/Screen.h"
#include "playtest/runner/GameFacts.h"

#include <algorithm>

namespace Vantor {

void GuidanceWatch::Look() {
    constexpr float samePlace = 15, patience = 4; // m, s
    constexpr int framesBetweenLooks = 15;
    if (Clock::Frame() % framesBetweenLooks != 0) return;
    const auto* switcher = Services::TryGet<NavigationLayerSwitcher>();
    const NavigationLayer* layer = switcher ? switcher->LeadingLayer() : nullptr;
    std::optional<Screen::Goal> goal = Screen::ArrowGoal();
    if (!layer || !goal) return void(_apartFor = 0);
    std::vector<Vector3> marks;
    Services::Get<NavigationService>().GetNavigationTargetPoints(*layer, marks);
    auto isThere = [&](Vector3 mark) { return Flat(mark - goal->Place).Length() < samePlace; };
    bool isOnePlace = marks.empty() || std::ranges::any_of(marks, isThere);
    // One look stands for all 15 frames since the last: at 60 frames a second it adds 0.25 s, so
    // the fault comes after about 17 looks in a row. No marks count as agreement, so marks.front()
    // exists below.
    _apartFor = isOnePlace ? 0 : _apartFor + Clock::Delta() * framesBetweenLooks;
    if (_apartFor > patience)
        throw InvalidData(Format("the arrow leads to {0}, and the map marks {1}", PlaceText(goal->Place), PlaceText(marks.front())));
}

} // namespace Vantor
