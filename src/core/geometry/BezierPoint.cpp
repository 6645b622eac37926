/*
 * Stores a point's handles and, after each change of a handle or of the mode, adjusts the opposite
 * handle to the mode.
 */
#include "core/geometry/BezierPoint.h"

namespace Vantor {

void BezierPoint::SetMyHandleMode(HandleMode mode) {
    _handleMode = mode;
    // The preceding handle leads here, so switching to Mirrored overwrites the following one.
    Follow(_precedingLocalPosition, _followingLocalPosition);
}

void BezierPoint::SetPrecedingLocalPosition(Vector3 position) {
    _precedingLocalPosition = position;
    Follow(position, _followingLocalPosition);
}

void BezierPoint::SetFollowingLocalPosition(Vector3 position) {
    _followingLocalPosition = position;
    Follow(position, _precedingLocalPosition);
}

void BezierPoint::Follow(Vector3 set, Vector3& other) const {
    if (_handleMode == HandleMode::Mirrored) other = -set;
    // The other handle turns but keeps its length: setting (0, 0, 2) while the other is 3 long
    // makes that one (0, 0, -3).
    if (_handleMode == HandleMode::Aligned) other = -Normalize(set) * other.Length();
}

} // namespace Vantor
