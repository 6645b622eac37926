#include "player/movement/SwimState.h"

#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "platform/physics/Body.h"
#include "platform/physics/Physics.h"
#include "player/movement/PlayerMovement.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "world/sound/SoundService.h"
#include "world/water/WaterService.h"

namespace Vantor {

static constexpr float Damping = 0.95f; // of the vertical speed, per step
// Thinner than the body. If a swimmer were lifted as soon as an arm touched the quay, the player would slip off it again and again.
static constexpr float SwimmersProbe = 0.02f; // m

bool SwimState::IsInWater(const PlayerMovement& movement, Vector3 position) {
    constexpr float toKnees = 0.2f; // share of the leg height
    const auto* water = Services::TryGet<WaterService>(); // not every level has water
    return water && position.y < water->CharacterY() + movement.View().LegHeight * toKnees;
}

float SwimState::GroundHeightAt(const PlayerMovement& movement, Vector3 position, float probeRadius) {
    constexpr float reach = 5; // m
    Vector3 above = position + WorldUp * movement.Config().SwimMaxHeight;
    return above.y - Physics::GroundBelow(above, probeRadius, reach, Physics::Settings().Footing);
}

bool SwimState::IsShallow(const PlayerMovement& movement, float probeRadius, float minDepth) {
    Vector3 here = movement.View().PhysicsBody()->Position();
    return !IsInWater(movement, SetY(here, GroundHeightAt(movement, here, probeRadius) + minDepth));
}

// Swimming begins in deeper water than it ends in, and not while a foot is still on an edge. With one limit for both, the player would
// alternate between swimming and walking along it.
bool SwimState::IsDue(const PlayerMovement& movement) {
    constexpr float deeper = 0.2f; // m
    const PlayerMovementConfig& config = movement.Config();
    return IsInWater(movement, movement.View().PhysicsBody()->Position()) &&
           !IsShallow(movement, config.CapsuleRadius, config.WaterSwimMinDepth + deeper);
}

void SwimState::Enter() {
    const PlayerMovementConfig& config = Movement.Config();
    Vector3 place = View.Position();
    _gunAway = Movement.Gun().Block();
    MeetWater();
    Clone(*config.WaterSplashPrefab, Pose{place + config.WaterSplashShift}).Destroy(2);
    _waterMovement = Clone(*config.WaterMovementPrefab, Pose{place + config.WaterMovementShift}, &View.GetObject());
    View.SetColliderEnabled(false);
    PlayerBody.SetLocks(Lock::RotationX | Lock::RotationZ);
    Services::Get<SoundService>().PlayDropInWater(place);
}

// A player who wades in starts below the surface and needs upward speed. A player who falls in is slowed before reaching the bottom.
void SwimState::MeetWater() {
    constexpr float glide = Damping / (1 - Damping) * 0.02f, fastestDive = -3; // m for each m/s; m/s
    float depth = Services::Get<WaterService>().CharacterY() - PlayerBody.Position().y;
    SetVerticalSpeed(depth > 0 ? depth / glide : std::max(PlayerBody.Velocity().y, fastestDive));
}

void SwimState::FixedUpdate(float delta) {
    constexpr int everyStep = 3;
    Vector3 shift = Movement.Shift();
    if (shift != Vector3()) Face(shift);
    Animator.SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Swimming);
    Animator.SetSwimValue(shift.Length(), false);
    Float(shift, delta);
    if (++_steps % everyStep == 0) LookForGround(shift);
}

void SwimState::Float(Vector3 shift, float delta) {
    const PlayerMovementConfig& config = Movement.Config();
    float above = PlayerBody.Position().y - Services::Get<WaterService>().CharacterY() - Animator.GetSwimAnimationShift();
    float force = above > 0 ? -config.MaxSwimWeightForce * Clamp01(above / config.MaxSwimWeightDistance)
                            : config.MaxSwimBuoyancyForce * Clamp01(-above / config.MaxSwimBuoyancyDistance);
    Vector3 way = AlongWalls(AlongWalls(shift)); // twice, for corners
    SetVelocity(way * config.SwimSpeed + WorldUp * (PlayerBody.Velocity().y * Damping + force * delta));
}

// A swimmer's collider is off so that any shore can be climbed. Tall obstacles, such as towers and the city's outer walls, are handled
// here.
Vector3 SwimState::AlongWalls(Vector3 shift) const {
    constexpr float away = 0.6f; // m
    LayerMask solid = Physics::Settings().Footing & ~LayerMasks::Ground;
    std::optional<Hit> wall = DDraw::Raycast(PlayerBody.Position() + WorldUp, shift, away, solid, Triggers::Skip);
    return wall ? shift - wall->Normal * Dot(shift, wall->Normal) : shift;
}

void SwimState::LookForGround(Vector3 shift) {
    constexpr float aboveGround = 0.05f, ashore = 0.05f; // m; share of the swim speed
    const PlayerMovementConfig& config = Movement.Config();
    Vector3 here = PlayerBody.Position(), ahead = here + shift * config.ShiftForward;
    if (IsShallow(Movement, SwimmersProbe, config.WaterSwimMinDepth))
        return Movement.LiftTo(GroundHeightAt(Movement, here, SwimmersProbe), config.RunSpeed);
    float shore = GroundHeightAt(Movement, ahead, SwimmersProbe);
    if (!IsInWater(Movement, SetY(ahead, shore))) Movement.LiftTo(shore + aboveGround, config.SwimSpeed * ashore);
}

void SwimState::Exit() {
    if (_waterMovement) _waterMovement->Destroy();
    View.SetColliderEnabled(true);
}

} // namespace Vantor
