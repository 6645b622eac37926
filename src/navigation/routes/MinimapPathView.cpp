/*
 * Keeps one route in three line renderers and fades them together. The points live in the lines
 * themselves, so GetPoints gives back what SetPath last stored; the road line's alpha stands for
 * all three.
 */
#include "navigation/routes/MinimapPathView.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

// Invisible until AnimateActivation fades it in.
void MinimapPathView::OnPrepared() { SetAlpha(0); }

void MinimapPathView::SetPath(
    std::span<const Vector3> startOffRoadPoints, std::span<const Vector3> roadPoints, std::span<const Vector3> endOffRoadPoints) {
    auto set = [](LineRenderer& line, std::span<const Vector3> points) {
        line.Points.assign(points.begin(), points.end());
        // A part without points is switched off, and comes back with the next path that has some.
        line.SetActive(!points.empty());
    };
    set(*_startOffRoadLine, startOffRoadPoints);
    set(*_roadLine, roadPoints);
    set(*_endOffRoadLine, endOffRoadPoints);
}

void MinimapPathView::GetPoints(
    std::vector<Vector3>& startOffRoadPoints, std::vector<Vector3>& roadPoints, std::vector<Vector3>& endOffRoadPoints) const {
    startOffRoadPoints = _startOffRoadLine->Points;
    roadPoints = _roadLine->Points;
    endOffRoadPoints = _endOffRoadLine->Points;
}

void MinimapPathView::SetColors(Color roadColor, Color offRoadColor) {
    _roadLine->From = _roadLine->To = roadColor.WithAlpha(Alpha());
    for (const Ref<LineRenderer>& line : {_startOffRoadLine, _endOffRoadLine}) line->From = line->To = offRoadColor.WithAlpha(Alpha());
}

void MinimapPathView::SetAlpha(float alpha) {
    for (const Ref<LineRenderer>& line : {_startOffRoadLine, _roadLine, _endOffRoadLine}) line->From.a = line->To.a = alpha;
}

void MinimapPathView::AnimateActivation(bool isActive, float duration) {
    // A running fade is ended first, so that turning the route off halfway through its fade in
    // starts from the alpha reached by then.
    KillTweens(*this);
    To(*this, &MinimapPathView::Alpha, &MinimapPathView::SetAlpha, isActive ? 1 : 0, duration).On(TimeKind::Real);
}

} // namespace Vantor
