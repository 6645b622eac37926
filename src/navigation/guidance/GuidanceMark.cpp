/*
 * Gives a bare position an object that NavigationService can follow, so moving that object moves
 * pointer and target alike. Pointer and guiding are independent, and each can be switched on and
 * off repeatedly until Remove.
 */
#include "navigation/guidance/GuidanceMark.h"

#include "core/services/Services.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"

#include <utility>

namespace Vantor {

GuidanceMark::GuidanceMark(NavigationLayer layer, std::string name, Vector3 position)
    : _layer(std::move(layer)), _point(Object::Create(std::move(name), Pose{position})) {}

void GuidanceMark::MoveTo(Vector3 position) { _point->SetPosition(position); }

void GuidanceMark::ShowPointer(NavigationType type, float height) {
    auto& navigation = Services::Get<NavigationService>();
    // Type and height count only when the pointer is first made; later calls show the same one
    // again.
    if (_pointer)
        navigation.ShowObjectPointer(_layer, *_pointer, *_point);
    else
        _pointer = navigation.InstantiateObjectPointer(_layer, type, *_point, height);
}

void GuidanceMark::HidePointer() {
    if (_pointer) Services::Get<NavigationService>().HidePointer(*_pointer);
}

void GuidanceMark::StartGuiding(NavigationType type, bool isNavigationIgnored, bool showArrow) {
    // A second start is ignored, so another type takes effect only after StopGuiding.
    if (std::exchange(_isGuiding, true)) return;
    Services::Get<NavigationService>().AddTarget(
        _layer, *_point, type, NavigationPointConfig::CreateVisible(true), isNavigationIgnored, showArrow);
}

void GuidanceMark::StopGuiding() {
    if (std::exchange(_isGuiding, false)) Services::Get<NavigationService>().RemoveTarget(_layer, _point);
}

void GuidanceMark::Remove() {
    // The service lets go of target and pointer while the point still exists. The reset at the end
    // makes a second call find nothing to do.
    StopGuiding();
    if (_pointer) Services::Get<NavigationService>().HideAndDestroyPointer(*_pointer);
    if (_point) _point->Destroy();
    *this = {};
}

} // namespace Vantor
