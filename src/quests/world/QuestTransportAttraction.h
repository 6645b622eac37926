#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

class Car;
class NavigationPointerView;
class NavigationService;

// Guides the player to quest cars: to the car while there is one, otherwise to its spawn point. Owned by QuestTransportService.
class QuestTransportAttraction {
public:
    void Enable(const std::string& id, Car* car, const NavigationLayer& layer, NavigationType type); // throws if already enabled
    void Disable(const std::string& id);
    void Move(const std::string& id, Car* car); // to a new car, or with null to the spawn point; ignored if not enabled

private:
    struct PointerContext {
        NavigationLayer Layer;
        NavigationType Type = NavigationType::QuestLine;
        Ref<NavigationPointerView> View;
        Ref<Object> Target;
        Ref<Car> OutlinedCar; // null while the target is a pooled marker
    };

    OrderedMap<std::string, PointerContext> _pointerContexts;
    Uses<NavigationService> _navigationService;
};

} // namespace Vantor
