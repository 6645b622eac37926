#pragma once

#include "platform/math/Math.h"

#include <btBulletDynamicsCommon.h>

// Conversions between the game's math types and the rigid body library's, which no header outside this folder may use.
namespace Vantor::Platform {

inline btVector3 To(Vector3 v) { return {v.x, v.y, v.z}; }

inline btQuaternion To(Quaternion r) { return {r.x, r.y, r.z, r.w}; }

inline btTransform To(const Pose& pose) { return btTransform(To(pose.Rotation), To(pose.Position)); }

inline Vector3 From(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

inline Quaternion From(const btQuaternion& r) { return {r.x(), r.y(), r.z(), r.w()}; }

inline Pose From(const btTransform& place) { return {From(place.getOrigin()), From(place.getRotation())}; }

} // namespace Vantor::Platform
