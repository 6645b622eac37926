#pragma once

#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <string>

namespace Vantor {

class NavigationPointerView;

// A position without an object of its own that a task marks on its guidance layer: with a pointer in the world, as the target of arrow and
// route, or both. Its owner calls Remove.
class GuidanceMark {
public:
    GuidanceMark() = default;
    GuidanceMark(NavigationLayer layer, std::string name, Vector3 position);

    void MoveTo(Vector3 position); // the pointer follows

    void ShowPointer(NavigationType type, float height); // a pointer that was hidden comes back as it was
    void HidePointer();

    void StartGuiding(NavigationType type, bool isNavigationIgnored = false, bool showArrow = true);
    void StopGuiding();

    void Remove(); // may be called at any time, also twice

private:
    NavigationLayer _layer;
    Ref<Object> _point;
    Ref<NavigationPointerView> _pointer;
    bool _isGuiding = false;
};

} // namespace Vantor
