#pragma once

#include "world/buildings/AreaChecker.h"

namespace Vantor {

// A floor marker in front of an entrance, shown while the entrance can be used.
class AreaWithOverhead final : public Component {
public:
    Object& OverheadTarget() const { return *_overheadTarget; } // where the widget of the entrance hangs

    void Appear();
    void Disappear();

    bool IsPointInside(Vector3 point) const { return _areaChecker->Contains(point); }

    static void Describe(Describer<AreaWithOverhead>& type) {
        type.Fields<&AreaWithOverhead::_areaChecker, &AreaWithOverhead::_overheadTarget>();
    }

private:
    Ref<AreaChecker> _areaChecker;
    Ref<Object> _overheadTarget;
    bool _isShown = false;
};

} // namespace Vantor
