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

// Says whether a fence stands on both sides of the point: several lengths in a row have corners where they meet.
bool GoesOn(const Hit& hit, float distance) {
    constexpr float before = 0.3f; // m
    Vector3 along = Cross(WorldUp, hit.Normal);
    auto isFenceAt = [&](Vector3 point) {
        std::optional<Hit> other =
            DDraw::Raycast(point + hit.Normal * before, -hit.Normal, 2 * before, LayerMasks::Walls | LayerMasks::Props);
        return other && other->Find<ParkourObject>();
    };
    return isFenceAt(hit.Point + along * distance) && isFenceAt(hit.Point - along * distance);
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
    if (auto* ladder = collider.GetObject().Find<Ladder>()) return TryGetLadder(*ladder);
    std::optional<Box> box = collider.LocalBox();
    if (!box) return nullptr;

    Top top = TopOf(collider, *box);
    float rise = top.Height - _feet.Position.y;
    Vector3 halfSize = collider.WorldBounds().HalfSize;
    bool isFence = 2 * std::min(halfSize.x, halfSize.z) < thinnest;
    if (rise >= HighObjectHeight) return nullptr;
    if (IsAtCorner(top, hit->Point, isFence ? fenceCorner : boxCorner) && !(isFence && GoesOn(*hit, fenceCorner))) return nullptr;
    return isFence ? TryGetFence(*hit, rise) : TryGetBox(*hit, rise);
}

// On a roof, a push against the railing beside the ladder leads to it, too. A player who only runs up to the railing wants to stay.
Own<IPlayerMovementState> ClimbHandler::TryGetLadder(const Ladder& ladder) const {
    constexpr float longPush = 0.25f; // s
    Vector3 face = ladder.GetForward() * (ladder.IsBottomEnter() ? -1.0f : 1.0f); // a look along the wall may hit the ladder's edge
    bool isMeant = ladder.IsReached(_feet.Position) || _movement.PushTime() > longPush;
    return isMeant && ladder.CanClimb(_movement.View().GetObject(), face) ? Make<ClimbLadderState>(_movement, ladder) : nullptr;
}

// A push against the wall beside a ladder counts, too: the player can't know from where it is climbed.
std::optional<Vector3> ClimbHandler::FindClimbable() const {
    constexpr float beside = 2, hips = 0.9f, behind = 1; // m
    constexpr float widest = 60; // degrees between the push and the way to a point in the wall behind the ladder
    constexpr LayerMask layers = LayerMasks::Walls | LayerMasks::Props;
    if (TryGetState()) return ClimbRaycast(LowRaycastHeight)->Point;
    std::array<Ref<Collider>, 32> near;
    Vector3 middle = _feet.Position + WorldUp * hips;
    DDraw::OverlapCapsuleNonAlloc(middle, middle, beside, near, layers);
    for (const Ref<Collider>& collider : near) {
        const auto* ladder = collider ? collider->GetObject().Find<Ladder>() : nullptr;
        if (!ladder) continue;
        Vector3 foot = ladder->GetObject().Position();
        if (Angle(_movement.Shift(), Flat(foot + ladder->GetForward() * behind - _feet.Position)) < widest)
            return foot + WorldUp * LowRaycastHeight;
    }
    return std::nullopt;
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
