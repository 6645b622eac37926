#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

class Car;
class Character;

// The cars and characters that one guidance layer outlines.
class NavigationLayerOutlinesController {
public:
    void EnableOutline(Car& car, NavigationType type);
    void DisableOutline(Car& car);
    void EnableOutline(Character& character, NavigationType type);
    void DisableOutline(Character& character); // also removes the outlines of other layers
    void SetActive(bool isActive);
    void Clear();

private:
    OrderedMap<Ref<Car>, NavigationType> _outlinedTransport;
    OrderedMap<Ref<Character>, NavigationType> _outlinedCharacters;
};

} // namespace Vantor
