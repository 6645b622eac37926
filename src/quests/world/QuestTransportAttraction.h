#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "navigation/NavigationType.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Car;
class NavigationPointerView;
class NavigationService;

// Guides the player to quest cars: to the car while there is one, otherwise to its spawn point. Owned by QuestTransportService.
class QuestTransportAttraction {
public:
    void Enable(const std::string& id, Car* car, const NavigationLayer& layer, NavigationType type); // twice: ArgumentError
    void Disable(const std::string& id);
    void Move(const std::string& id, Car* car); // to a new car, or back to the spawn point; nothing without a guidance

private:
    struct PointerContext {
        NavigationLayer Layer;
        NavigationType Type = NavigationType::QuestLine;
        Ref<NavigationPointerView> View;
        Ref<Object> Target;
        Ref<Car> OutlinedCar; // none: the target is a pooled marker
    };

    OrderedMap<std::string, PointerContext> _pointerContexts;
    Uses<NavigationService> _navigationService;
};

} // namespace Vantor
