/*
 * Helpers for an object's place in the tree and its pose. The walks follow Parent until it is
 * null; the resets change local values only and return the object, so that calls can be nested as
 * in ResetAll.
 */
#include "core/utility/TransformExtensions.h"

#include "core/utility/EnumerableExtensions.h"

namespace Vantor {

// Recurses to the root first, whose missing parent adds nothing: "" + "/Street" + "/Lamp".
std::string GetPath(const Object& current) { return (current.Parent() ? GetPath(*current.Parent()) : "") + "/" + current.Name(); }

std::vector<Object*> TraverseBottomUp(Object& object) {
    std::vector<Object*> all;
    DoForAllParents(object, [&](Object& next) { all.push_back(&next); });
    return all;
}

float GetDistance(const Object& me, Vector3 position) { return Distance(me.Position(), position); }

Object* FindNearest(const Object& me, std::span<Object* const> them) {
    return MinByOrDefault(them, [&](const Object* object) { return GetDistance(me, object->Position()); });
}

Ray InverseTransformRay(const Object& object, Ray worldRay) {
    return {object.PointToLocal(worldRay.From), Normalize(object.DirectionToLocal(worldRay.Direction))};
}

void TurnTowardsDirection(Object& object, Vector3 direction, float mostDegrees) {
    // The new rotation is built from yaw alone, so any pitch or roll is lost.
    object.SetRotation(AngleAxis(TurnTowards(Yaw(object.Forward()), Yaw(direction), mostDegrees), WorldUp));
}

Object& ResetAll(Object& object) { return ResetScale(ResetPosition(ResetRotation(object))); }

Object& ResetPosition(Object& object, int axes) {
    Vector3 position = object.LocalPosition();
    // The axes are bit flags: AxisX | AxisZ clears x and z and keeps y.
    object.SetLocalPosition({axes & AxisX ? 0 : position.x, axes & AxisY ? 0 : position.y, axes & AxisZ ? 0 : position.z});
    return object;
}

Object& ResetRotation(Object& object) {
    object.SetLocalRotation({});
    return object;
}

Object& ResetScale(Object& object) {
    object.SetLocalScale(Vector3(1));
    return object;
}

} // namespace Vantor
