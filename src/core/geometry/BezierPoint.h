/*
 * Keeps a curve point's two handles relative to its object, so they move and turn with it, and
 * converts them for callers that work in world space. The world setters and the described
 * properties all go through the local setters, so no way of setting a handle gets round the handle
 * mode.
 */
#pragma once

#include "core/geometry/IPoint.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// A control point of a BezierSpline. Its two handles, one before and one after it, bend the curve.
class BezierPoint final : public Component, public IPoint {
public:
    // Free leaves the other handle alone, Aligned turns it to the opposite direction at its own
    // length, and Mirrored makes it the exact opposite.
    enum class HandleMode { Free, Aligned, Mirrored }; // how a handle follows when the other is set

    Vector3 Position() const override { return GetObject().Position(); }

    Quaternion Rotation() const override { return GetObject().Rotation(); }

    HandleMode MyHandleMode() const { return _handleMode; }

    void SetMyHandleMode(HandleMode mode);

    Vector3 PrecedingLocalPosition() const { return _precedingLocalPosition; }

    void SetPrecedingLocalPosition(Vector3 position);

    Vector3 FollowingLocalPosition() const { return _followingLocalPosition; }

    void SetFollowingLocalPosition(Vector3 position);

    // The handles in world space
    Vector3 PrecedingPosition() const { return GetObject().PointToWorld(_precedingLocalPosition); }

    void SetPrecedingPosition(Vector3 position) { SetPrecedingLocalPosition(GetObject().PointToLocal(position)); }

    Vector3 FollowingPosition() const { return GetObject().PointToWorld(_followingLocalPosition); }

    void SetFollowingPosition(Vector3 position) { SetFollowingLocalPosition(GetObject().PointToLocal(position)); }

    static void Describe(Describer<BezierPoint>& type) {
        // The mode is listed before the handles: under the default, Mirrored, setting the second
        // handle of a Free point would overwrite the first.
        type.Property<&BezierPoint::MyHandleMode, &BezierPoint::SetMyHandleMode>();
        type.Property<&BezierPoint::PrecedingLocalPosition, &BezierPoint::SetPrecedingLocalPosition>();
        type.Property<&BezierPoint::FollowingLocalPosition, &BezierPoint::SetFollowingLocalPosition>();
    }

private:
    void Follow(Vector3 set, Vector3& other) const;

    HandleMode _handleMode = HandleMode::Mirrored;
    // The defaults are exact opposites, as the default mode demands.
    Vector3 _precedingLocalPosition{-1, 0, 0}, _followingLocalPosition{1, 0, 0};
};

} // namespace Vantor
