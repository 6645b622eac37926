#include "player/movement/SwimState.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "platform/physics/Body.h"
#include "player/movement/PlayerMovement.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "world/sound/SoundService.h"
#include "world/water/WaterService.h"

namespace Vantor {

static bool IsBelowWaterLine(const Character& swimmer, Vector3 position) {
    constexpr float toKnees = 0.2f; // of his legs
    const auto* water = Services::TryGet<WaterService>(); // not every level has some
    return water && position.y < water->CharacterY() + swimmer.LegHeight * toKnees;
}

bool SwimState::IsDue(const PlayerMovement& movement) {
    const Character& player = movement.View();
    return !movement.Shared().LerpY && IsBelowWaterLine(player, player.PhysicsBody()->Position());
}

bool SwimState::IsInWater(Vector3 position) const { return IsBelowWaterLine(View, position); }

void SwimState::Enter() {
    const PlayerMovementConfig& config = Movement.Config();
    Vector3 place = View.Position();
    Movement.Gun().Disable();
    Movement.Shared().YTarget = Services::Get<WaterService>().CharacterY();
    if (config.WaterSplashPrefab) Clone(*config.WaterSplashPrefab, Pose{place + config.WaterSplashShift}).Destroy(2);
    if (config.WaterMovementPrefab)
        _waterMovement = Clone(*config.WaterMovementPrefab, Pose{place + config.WaterMovementShift}, &View.GetObject());
    View.SetColliderEnabled(false);
    PlayerBody.SetLocks(Lock::RotationX | Lock::RotationZ);
    Services::Get<SoundService>().PlayDropInWater(place);
}

void SwimState::FixedUpdate(float delta) {
    constexpr float ashore = 0.05f; // of his speed, while he is being lifted
    constexpr int everyStep = 3;
    Vector3 shift = RefreshShift();
    if (shift != Vector3()) View.GetObject().SetRotation(AngleAxis(Yaw(shift), WorldUp));
    Animator.SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Swimming);
    Animator.SetSwimValue(shift.Length(), false);
    if (Movement.Shared().LerpY) return PlayerBody.SetVelocity(shift * Movement.Config().SwimSpeed * ashore);
    Float(shift, delta);
    if (++_steps % everyStep == 0) LookForGround(shift);
}

void SwimState::Float(Vector3 shift, float delta) {
    constexpr float damping = 0.95f; // a step
    const PlayerMovementConfig& config = Movement.Config();
    float above = PlayerBody.Position().y - Services::Get<WaterService>().CharacterY() - Animator.GetSwimAnimationShift();
    float force = above > 0 ? -config.MaxSwimWeightForce * Clamp01(above / config.MaxSwimWeightDistance)
                            : config.MaxSwimBuoyancyForce * Clamp01(-above / config.MaxSwimBuoyancyDistance);
    PlayerBody.SetVelocity(shift * config.SwimSpeed + WorldUp * (PlayerBody.Velocity().y * damping + force * delta));
}

float SwimState::GroundHeightAt(Vector3 position) const {
    Vector3 above = position + WorldUp * Movement.Config().SwimMaxHeight;
    return above.y - Movement.GetDistanceToGround(above);
}

void SwimState::LookForGround(Vector3 shift) {
    constexpr float ontoShore = 0.65f, aboveGround = 0.05f; // m
    const PlayerMovementConfig& config = Movement.Config();
    Vector3 here = PlayerBody.Position(), ahead = here + shift * config.ShiftForward;
    if (!IsInWater(SetY(here, GroundHeightAt(here) + config.WaterSwimMinDepth))) return Movement.ToRun();
    if (IsInWater(SetY(ahead, GroundHeightAt(ahead)))) return;
    PlayerMovementComponent& shared = Movement.Shared();
    shared.LerpY = true;
    shared.YTarget = ProjectToGround(ahead + shift * ontoShore + WorldUp * config.SwimMaxHeight).y + aboveGround;
    shared.OnLerpEnd = [&movement = Movement] { movement.ToRun(); };
    if (_waterMovement) _waterMovement->Destroy();
}

void SwimState::Exit() {
    if (_waterMovement) _waterMovement->Destroy();
    Movement.Gun().Enable();
    View.SetColliderEnabled(true);
}

} // namespace Vantor
