/*
 * Turns a look-at description into a position and rotation, and blends two such descriptions by
 * heading rather than by raw direction vector.
 */
#include "cameras/rig/CameraData.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"

namespace Vantor {

Vector3 CameraData::GetPosition() const {
    float angle = HorizontalAngle * ToRadians;
    // At a distance of 10 and a pitch of 30 the camera stands 5 above the center and about 8.66
    // behind it.
    return Center + WorldUp * (std::sin(angle) * Distance) - ToXZ(Normalize(Forward), 0) * (std::cos(angle) * Distance);
}

Quaternion CameraData::GetRotation() const { return FromEuler({HorizontalAngle, Yaw(ToXZ(Forward, 0)), 0}); }

CameraData CameraData::Lerp(const CameraData& a, const CameraData& b, float value) {
    float t = Clamp01(value), heading = Heading(ToXZ(a.Forward, 0));
    heading += ShorterTurn(heading, Heading(ToXZ(b.Forward, 0))) * t;
    return {Platform::Lerp(a.Center, b.Center, t), AngleVec(heading), Platform::Lerp(a.Distance, b.Distance, t),
        Platform::Lerp(a.HorizontalAngle, b.HorizontalAngle, t)};
}

CameraData CameraData::LerpAndMove(const CameraData& a, const CameraData& b, float value, float angleSpeed) {
    CameraData blend = Lerp(a, b, value);
    // The heading that Lerp blended is replaced, so value has no effect on the turn.
    blend.Forward = AngleVec(TurnTowards(Heading(ToXZ(a.Forward, 0)), Heading(ToXZ(b.Forward, 0)), angleSpeed));
    return blend;
}

} // namespace Vantor
