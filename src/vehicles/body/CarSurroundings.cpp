/*
 * Checks a place for a car by overlapping a shape with the world there.
 */
#include "vehicles/body/CarSurroundings.h"

#include "platform/physics/Collider.h"
#include "vehicles/body/Car.h"

#include <array>

namespace Vantor {

bool TouchesOthers(const Car& car, const Shape& shape, const Pose& place, LayerMask layers) {
    static std::array<Ref<Collider>, 16> buffer;
    auto found = Physics::Overlap(shape, place, layers | LayerMasks::Cars, buffer, Triggers::Skip);
    // A collider without a car yields null, which also differs from &car and counts.
    return std::ranges::any_of(found, [&](const Ref<Collider>& collider) { return collider->Find<Car>() != &car; });
}

} // namespace Vantor
