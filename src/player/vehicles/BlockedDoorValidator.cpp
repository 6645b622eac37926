#include "player/vehicles/BlockedDoorValidator.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "platform/physics/Collider.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"

namespace Vantor {

static bool IsDoorBlocked(Car& car, bool isDriverDoor) {
    constexpr float exitCastRadius = 0.7f, offsetYPosition = 0.8f; // m
    static std::array<Ref<Collider>, 8> buffer;
    Vector3 center = car.Doors().GetDoor(!isDriverDoor).EnterPoint->Position() + WorldUp * offsetYPosition;
    auto found =
        Physics::Overlap(Shape::Sphere(exitCastRadius), {center}, LayerMasks::Obstacles | LayerMasks::Cars, buffer, Triggers::Skip);
    return std::ranges::any_of(found, [&](const Ref<Collider>& collider) { return collider->Find<Car>() != &car; });
}

bool BlockedDoorValidator::IsReachable(const Car& car, Vector3 feet) {
    constexpr float waist = 0.6f, radius = 0.2f; // m
    Vector3 middle = car.Collider().WorldBounds().Center, way = feet + WorldUp * waist - middle;
    return !DDraw::Raycast(middle, way, way.Length() + radius, LayerMasks::Obstacles | MaskOf(Layer::Fences), Triggers::Skip);
}

bool BlockedDoorValidator::GetNonBlockedDoor(Car& car, bool isDriverSit) {
    return IsDoorBlocked(car, isDriverSit) && !IsDoorBlocked(car, !isDriverSit) ? !isDriverSit : isDriverSit;
}

} // namespace Vantor
