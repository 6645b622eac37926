#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/scene/Object.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

class Car;
class NavigationPointerView;
class NavigationService;
struct IPoint;

// Marks one place for the player and says whether it is reached. It has no status of its own: its owner polls it.
class GoToPointCore {
public:
    GoToPointCore(NavigationLayer layer, NavigationType type, Vector3 position, Quaternion rotation = {})
        : _navigationLayer(std::move(layer)), _navigationType(type), _worldPosition(position), _worldRotation(rotation) {}

    GoToPointCore(NavigationLayer layer, NavigationType type, const IPoint& point);

    Vector3 Position() const { return _worldPosition; }

    // Each of these replaces the previous marker.
    void StartAreaWalk(); // hidden until SetPointerActive
    void StartObjectWalk();
    void StartDrive();
    void StartRace(); // without the arrow
    Routine SetPointerActive(bool value);

    bool IsPointReached(const Object& transform) const; // within 2 m
    bool IsPointReached(const Car& car) const; // inside a gate 14 m wide and 1 m deep
    bool IsGatePassed(Vector3 from, Vector3 to) const; // the move ends inside that gate, or crosses it

    void Stop();
    void Complete(); // like Stop, with the arrival sound

private:
    void Mark(NavigationPointerView& pointer, bool showArrow);

    NavigationLayer _navigationLayer;
    NavigationType _navigationType;
    Vector3 _worldPosition;
    Quaternion _worldRotation;
    Ref<NavigationPointerView> _pointerView;
    Uses<NavigationService> _navigationService;
};

} // namespace Vantor
