/*
 * Tests the space around a car with ray casts and overlap shapes and keeps nothing between calls.
 * HasRoom asks IsReachable first, so an empty spot behind a wall still fails, and
 * GetNonBlockedDoor compares the two sides.
 */
#include "player/vehicles/BlockedDoorValidator.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "platform/physics/Collider.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/CarSurroundings.h"

namespace Vantor {

static bool IsDoorBlocked(Car& car, bool isDriverDoor) {
    // The sphere's lowest point is 0.1 m above the enter point (0.8 - 0.7), so level ground is not
    // taken for an obstacle.
    constexpr float exitCastRadius = 0.7f, offsetYPosition = 0.8f; // m
    Vector3 center = car.Doors().GetDoor(!isDriverDoor).EnterPoint->Position() + WorldUp * offsetYPosition;
    return TouchesOthers(car, Shape::Sphere(exitCastRadius), {center}, LayerMasks::Obstacles);
}

bool BlockedDoorValidator::IsReachable(const Car& car, Vector3 feet) {
    constexpr float waist = 0.6f, radius = 0.2f; // m
    Vector3 middle = car.Collider().WorldBounds().Center, way = feet + WorldUp * waist - middle;
    // The ray goes 0.2 m past the waist, so a wall right behind the character counts too.
    return !DDraw::Raycast(middle, way, way.Length() + radius, LayerMasks::Obstacles | MaskOf(Layer::Fences), Triggers::Skip);
}

bool BlockedDoorValidator::StandsInFence(const Car& car) {
    Vector3 length = car.Forward() * car.CollisionShape().Size.y;
    return DDraw::Raycast(car.Collider().WorldBounds().Center - length / 2, length, length.Length(), MaskOf(Layer::Fences)).has_value();
}

bool BlockedDoorValidator::HasRoom(const Car& car, Vector3 feet) {
    constexpr float knee = 0.6f, neck = 1.5f, radius = 0.25f; // m: a little slimmer than the body, which may brush along a wall
    constexpr LayerMask solid = LayerMasks::Obstacles | MaskOf(Layer::Default, Layer::Fences);
    return IsReachable(car, feet) && !TouchesOthers(car, Shape::Capsule(WorldUp * knee, WorldUp * neck, radius), {feet}, solid);
}

bool BlockedDoorValidator::GetNonBlockedDoor(Car& car, bool isDriverSit) {
    // With both doors blocked, or both free, the character's own side stays.
    return IsDoorBlocked(car, isDriverSit) && !IsDoorBlocked(car, !isDriverSit) ? !isDriverSit : isDriverSit;
}

} // namespace Vantor
