#pragma once

#include "core/Core.h"
#include "platform/base/Event.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Raises an event once when a car sinks below the water level.
class CarWaterChecker final : public Owner {
public:
    Event<> Drowned;
    bool HasDrowned = false;

    explicit CarWaterChecker(Object& carTransform) : _carTransform(carTransform) {}

    void OnFixedUpdate();

private:
    Object& _carTransform;
};

} // namespace Vantor
