#include "player/movement/ClimbHandler.h"

#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "player/movement/ClimbStates.h"
#include "player/movement/ParkourObject.h"
#include "player/movement/PlayerMovement.h"
#include "units/character/Character.h"

#include <array>

namespace Vantor {

namespace {

constexpr float LowRaycastHeight = 0.99f, HighRaycastHeight = 1.1f; // m above the feet
constexpr float LowObjectHeight = 1.1f, HighObjectHeight = 2.1f; // m: the limits of low and of high obstacles

struct Top { // the top face of a box, in world space
    std::array<Vector3, 4> Corners;
    float Height;
};

Top TopOf(const Collider& collider, const Box& box) {
    auto corner = [&](float x, float z) {
        return collider.GetObject().PointToWorld(box.Center + Vector3(x * box.HalfSize.x, box.HalfSize.y, z * box.HalfSize.z));
    };
    return {{corner(-1, -1), corner(-1, 1), corner(1, -1), corner(1, 1)}, corner(0, 0).y};
}

// A climb that starts at a box's corner would miss the box.
bool IsAtCorner(const Top& top, Vector3 point, float distance) {
    Vector3 above = SetY(point, top.Height);
    return std::ranges::any_of(top.Corners, [&](Vector3 corner) { return Distance(corner, above) < distance; });
}

} // namespace

ClimbHandler::ClimbHandler(PlayerMovement& movement)
    : _movement(movement), _feet{movement.View().PhysicsBody()->Position(), movement.View().PhysicsBody()->Rotation()} {}

std::optional<Hit> ClimbHandler::ClimbRaycast(float height) const {
    constexpr float reach = 1.7f; // m
    constexpr LayerMask layers = LayerMasks::Walls | LayerMasks::Props;
    std::optional<Hit> hit = DDraw::Raycast(_feet.Position + WorldUp * height, _feet.Rotation * Vector3(0, 0, 1), reach, layers);
    return hit && hit->What->GetObject().Find<ParkourObject>() ? hit : std::nullopt;
}

Own<IPlayerMovementState> ClimbHandler::TryGetState() const {
    constexpr float thinnest = 0.31f, fenceCorner = 0.45f, boxCorner = 0.3f; // m
    std::optional<Hit> hit = ClimbRaycast(LowRaycastHeight);
    if (!hit) return nullptr;
    const Collider& collider = *hit->What;
    if (auto* ladder = collider.GetObject().Find<Ladder>()) {
        // The push that led off a ladder does not lead back onto it, or the player would climb up and down in turns.
        bool isLeft = ladder->IsBottomEnter() ? _movement.LadderWay() < 0 : _movement.LadderWay() > 0;
        bool isClimbed = !isLeft && ladder->CanClimb(_movement.View().GetObject());
        return isClimbed ? Make<ClimbLadderState>(_movement, *ladder) : nullptr;
    }
    std::optional<Box> box = collider.LocalBox();
    if (!box) return nullptr;

    Top top = TopOf(collider, *box);
    float rise = top.Height - _feet.Position.y;
    Vector3 halfSize = collider.WorldBounds().HalfSize;
    bool isFence = 2 * std::min(halfSize.x, halfSize.z) < thinnest;
    if (rise >= HighObjectHeight) return nullptr;
    if (IsAtCorner(top, hit->Point, isFence ? fenceCorner : boxCorner)) return nullptr;
    return isFence ? TryGetFence(*hit, rise) : TryGetBox(*hit, rise);
}

Own<IPlayerMovementState> ClimbHandler::TryGetFence(const Hit& hit, float rise) const {
    constexpr float behind = 0.7f; // m
    if (!IsFree(hit, behind, 0)) return nullptr;
    if (rise < LowObjectHeight) return Make<ClimbLowFenceState>(_movement, hit);
    return Make<ClimbHighFenceState>(_movement, hit);
}

// If something stands on a low box, the player may climb onto that instead.
Own<IPlayerMovementState> ClimbHandler::TryGetBox(const Hit& hit, float rise) const {
    constexpr float onto = 0.3f, lowStep = 1, highStep = 2; // m
    if (rise < LowObjectHeight) {
        if (IsFree(hit, onto, lowStep)) return Make<ClimbLowBoxState>(_movement, hit);
        if (!ClimbRaycast(HighRaycastHeight)) return nullptr;
    }
    return IsFree(hit, onto, highStep) ? Make<ClimbHighBoxState>(_movement, hit) : nullptr;
}

bool ClimbHandler::IsFree(const Hit& hit, float behind, float above) const {
    constexpr float aboveGround = 0.25f; // m
    constexpr LayerMask layers = LayerMasks::Ground | LayerMasks::Walls | LayerMasks::Props;
    float radius = _movement.Config().CapsuleRadius;
    Vector3 bottom = hit.Point - WorldUp * (LowRaycastHeight - aboveGround - radius) - hit.Normal * behind + WorldUp * above;
    return !DDraw::OverlapCapsuleNonAlloc(bottom, bottom + WorldUp * (_movement.View().LegHeight - radius), radius, {}, layers);
}

} // namespace Vantor
