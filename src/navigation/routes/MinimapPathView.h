#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <array>
#include <span>
#include <vector>

namespace Vantor {

// A route on the minimap: the way to the road, the road, the way from it. The world map reads its points back.
class MinimapPathView final : public Component {
public:
    void SetPath(
        std::span<const Vector3> startOffRoadPoints, std::span<const Vector3> roadPoints, std::span<const Vector3> endOffRoadPoints);
    void GetPoints(
        std::vector<Vector3>& startOffRoadPoints, std::vector<Vector3>& roadPoints, std::vector<Vector3>& endOffRoadPoints) const;
    void SetColors(Color roadColor, Color offRoadColor); // the lines keep their alpha

    Color GetRoadColor() const { return _roadLine->From; }

    void AnimateActivation(bool isActive, float duration); // real seconds

    void OnPrepared() override;

    static void Describe(Describer<MinimapPathView>& type) {
        type.Fields<&MinimapPathView::_startOffRoadLine, &MinimapPathView::_roadLine, &MinimapPathView::_endOffRoadLine>();
    }

private:
    float Alpha() const { return _roadLine->From.a; }

    void SetAlpha(float alpha);

    Ref<LineRenderer> _startOffRoadLine, _roadLine, _endOffRoadLine;
};

} // namespace Vantor
