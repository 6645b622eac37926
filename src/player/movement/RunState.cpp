/*
 * Moves the player on foot, with or without a load. Update turns, locks and animates the body each
 * frame, while FixedUpdate builds its velocity from gravity, an outside push and the stick. Step
 * sounds come from animation events subscribed in Enter, which a state can narrow through
 * IsMyStep. Both states share all of this and differ in speed, accepted steps and animation.
 */
#include "player/movement/RunState.h"

#include "platform/physics/Body.h"
#include "platform/time/Clock.h"
#include "player/movement/PlayerMovement.h"
#include "player/progress/PlayerStatsService.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void OnFeetState::Enter() {
    SetVerticalSpeed(0);
    auto& events = *View.Get<CharacterAnimatorEvents>();
    events.StepWithIdTriggered.Subscribe(*this, [this](const std::string& stepId) {
        // IsStepDue comes last because it records the time when it agrees. Asked earlier, a step
        // of another clip would use up the interval and silence the right one.
        if (IsMoving() && IsMyStep(stepId) && IsStepDue()) Services::Get<SoundService>().PlayStepSound(View.Position());
    });
    events.SideStepTriggered.Subscribe(*this, [this] {
        if (IsStepDue()) Services::Get<SoundService>().PlaySideStepSound(View.Position());
    });
}

bool OnFeetState::IsMoving() const {
    constexpr float smallest = 0.00001f;
    return Movement.Shift().Length() > smallest;
}

// Blended clips each raise step events, so events close together count as one.
bool OnFeetState::IsStepDue() {
    constexpr double apart = 0.2; // s
    // A rejected event does not restart the interval: of events at 1.0, 1.1 and 1.25 s, the first
    // and the third are heard. Running steps and side steps share the timer.
    if (Clock::Time() - _lastStepTime < apart) return false;
    _lastStepTime = Clock::Time();
    return true;
}

// While the player stands, the body is locked so that slopes and passers-by do not move it.
void OnFeetState::Update(float) {
    constexpr uint8_t upright = Lock::RotationX | Lock::RotationZ, still = upright | Lock::RotationY | Lock::PositionY;
    bool isMoving = IsMoving();
    // While the gun forbids turning, facing and locks stay as they were last set, even if the
    // player starts or stops.
    if (Movement.Gun().CanRotate()) {
        isMoving ? Face(Movement.Shift()) : SetVerticalSpeed(0);
        PlayerBody.SetLocks(isMoving ? upright : still);
    }
    Animator.SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Running);
    Animator.SetRunValue(isMoving, false);
}

void OnFeetState::FixedUpdate(float delta) {
    constexpr float fading = 0.95f, light = 1.5f, strong = 4; // factor per step; m/s; m/s
    // The fall speed carries over from the body, so gravity adds up over the steps. The horizontal
    // part is built anew each step.
    float fall = PlayerBody.Velocity().y - Movement.Config().Gravity * delta;
    Vector3 velocity = AdditionalMovement + WorldUp * fall;
    AdditionalMovement *= fading;
    if (IsMoving()) {
        // The push is measured after fading. One of 8 m/s leaves the stick without effect until
        // the 14th step (3.9 m/s), then allows half speed, and full speed from the 33rd (1.47
        // m/s).
        float push = AdditionalMovement.Length(), share = push < light ? 1 : push < strong ? 0.5f : 0;
        float talent = Services::Get<PlayerStatsService>().GetFactor(PlayerStatType::MovementSpeed);
        velocity += Normalize(Movement.Shift()) * (_speed * talent * share);
    }
    SetVelocity(velocity);
}

// Running

RunState::RunState(PlayerMovement& movement) : OnFeetState(movement, movement.Config().RunSpeed) {}

void RunState::Enter() {
    Movement.ResetClimbTimer();
    OnFeetState::Enter();
}

// Every weapon layer raises its own step events. Only those of the weapon in hand count.
bool RunState::IsMyStep(const std::string& stepId) const {
    static constexpr std::string_view names[] = {"Fists", "OneHanded", "TwoHandedLow", "TwoHandedHigh"};
    const PlayerRangedAttackerTool& gun = Movement.Gun();
    // With a weapon the id must contain both "Run" and the weapon's name. The names are indexed by
    // the animation type, so their order must follow that enum.
    return OnFeetState::IsMyStep(stepId) && (!gun.HasWeapon() || stepId.contains(names[std::to_underlying(gun.CurrentAnimationType())]));
}

// Carrying

CarryState::CarryState(PlayerMovement& movement) : OnFeetState(movement, movement.Config().CarrySpeed) {}

void CarryState::Enter() {
    OnFeetState::Enter();
    Animator.SetCarry(true);
}

void CarryState::Exit() { Animator.SetCarry(false); }

} // namespace Vantor
