#pragma once

#include "units/model/UnitService.h"

namespace Vantor {

// Orders units by their distance from one unit, the nearest first.
class UnitDistanceComparer {
public:
    explicit UnitDistanceComparer(IUnitView& view) : _view(view) {}

    bool operator()(const IUnitView* x, const IUnitView* y) const { return SquaredDistance(*x) < SquaredDistance(*y); }

private:
    float SquaredDistance(const IUnitView& unit) const {
        Vector3 way = _unitService->GetPosition(unit) - _unitService->GetPosition(*_view);
        return Dot(way, way);
    }

    Uses<UnitService> _unitService;
    Ref<IUnitView> _view;
};

} // namespace Vantor
