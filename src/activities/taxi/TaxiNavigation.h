#pragma once

#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

class NavigationCircle;
class SuckZone;

// Puts a ride's marks on objects: guidance targets, circles on the ground and pick-up zones. Adding a mark twice, or removing one that
// is not there, does nothing.
class TaxiNavigation {
public:
    TaxiNavigation(NavigationLayer layer, NavigationType type) : _navigationLayer(std::move(layer)), _navigationType(type) {}

    bool IsQuestLine() const { return _navigationType == NavigationType::QuestLine; }

    void AddCircleArea(Object& transform, float radius);
    void RemoveCircleArea(Object& transform);
    void AddSuckZone(Object& target);
    void RemoveSuckZone(Object& target);
    void AddNavigationTarget(Object& target);
    void RemoveNavigationTarget(Object& target);
    void ActivateZone(Object& target); // not used in this city
    void DeactivateZone(Object& target); // not used in this city

private:
    NavigationLayer _navigationLayer;
    NavigationType _navigationType;
    OrderedMap<Ref<Object>, Ref<NavigationCircle>> _circleAreas;
    OrderedMap<Ref<Object>, Ref<SuckZone>> _zoneAreas;
    OrderedSet<Ref<Object>> _pointTargets;
};

} // namespace Vantor
