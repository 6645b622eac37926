/*
 * Translates gameplay requests into animator parameters, triggers, layer weights and clip
 * replacements. The setters for running and swimming store targets, which OnFrame approaches while
 * the matching looping animation is current. Root motion arrives from the animator in Move, where
 * the flags decide whether it shifts the host, raises an event or does both. Parameters that
 * belong to a trigger are set before it fires, so that the transition finds them in place. Check
 * compares the controller with the parameter and event names that this code relies on.
 */
#include "units/character/CharacterAnimator.h"

#include "core/utility/Flags.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"

#include <utility>

namespace Vantor {

void CharacterAnimator::OnPrepared() {
    _animator = GetObject().Get<Platform::Animator>();
    _animator->KeepsStateWhenOff = true;
    _animator->RootMoved.Subscribe(*this, &CharacterAnimator::Move);
}

void CharacterAnimator::Init(Character& host) {
    CharacterPart::Init(host);
    // SetRootMotionFlags restores this value when root motion stops moving the host.
    // Character::Init looks up the body before it reaches the parts, so it is known here.
    if (Body* body = host.PhysicsBody()) _initialInterpolation = body->GetInterpolation();
    _rootMotionFlags = CharacterRootMotionFlags::None;
    _animator->UsesRootMotion = false;
}

void CharacterAnimator::OnFrame() {
    if (_changed > 0) --_changed;
    if (_currentLooping == LoopingAnimation::Swimming) EaseSwim();
    if (_currentLooping == LoopingAnimation::Running) EaseRun();
}

void CharacterAnimator::EaseSwim() { Ease(Parameter<"Swim value">(), _targetSwimValue, 0.3f, 0.15f); }

// The run value only decides whether the legs move. Their pace follows the measured ground speed, so that the feet do not slide.
void CharacterAnimator::EaseRun() {
    // A run value of 0.05 gives a share of 0.5, and from 0.1 on the share is 1.
    constexpr float fullyWalking = 0.1f;
    Ease(Parameter<"Run value">(), _targetRunValue, 0.15f, 0.05f);
    _animator->GroundSpeedShare = Clamp01(_animator->Float(Parameter<"Run value">()) / fullyWalking);
}

// Each call moves the parameter by a share of the remaining gap, `up` when rising and `down` when
// falling. From 0 toward 1 with 0.15 it becomes 0.15, then 0.2775.
void CharacterAnimator::Ease(ParameterId value, float target, float up, float down) {
    float now = _animator->Float(value);
    _animator->SetFloat(value, now + (target - now) * (target < now ? down : up));
}

bool CharacterAnimator::IsInRunning() const { return _animator->IsInState(0, "Running"); }

float CharacterAnimator::GetSwimAnimationShift() const {
    // The curve takes the eased swim value, not its target, so the shift changes as smoothly as
    // the animation.
    return _fromSwimSpeedToShift.At(_animator->Float(Parameter<"Swim value">())) * _swimShiftMax;
}

void CharacterAnimator::SetUpdateMode(AnimationClock mode) { _animator->RunsOn = mode; }

// Root motion

void CharacterAnimator::SetRootMotionFlags(CharacterRootMotionFlags flags) {
    // A direct request overrides one that is still waiting in SetRootMotionFlagsSoon.
    _rootMotionSoon.Stop();
    _rootMotionFlags = flags;
    bool movesHost = HasFlag(flags, CharacterRootMotionFlags::ApplyToHost);
    // Move sets the host's pose itself, so the body does not interpolate during that time.
    if (Body* body = Host().PhysicsBody()) body->SetInterpolation(movesHost ? Interpolation::None : _initialInterpolation);
    _animator->UsesRootMotion = flags != CharacterRootMotionFlags::None;
    // A step of zero seconds evaluates the animator without moving its time on.
    _animator->Advance(0);
}

void CharacterAnimator::SetRootMotionFlagsSoon(CharacterRootMotionFlags flags) {
    _rootMotionSoon.Stop();
    _rootMotionSoon = StartRoutine([this, flags]() -> Routine {
        co_await Frames(2);
        SetRootMotionFlags(flags);
    });
}

void CharacterAnimator::Move(const RootMotion& motion) {
    bool moves = motion.DeltaPosition != Vector3() || motion.DeltaRotation != Quaternion(); // false for seated characters
    if (moves && HasFlag(_rootMotionFlags, CharacterRootMotionFlags::ApplyToHost)) {
        Object& root = Host().GetObject();
        // The position advances by the step, while the rotation is taken over whole from the
        // animator.
        root.SetPose({root.Position() + motion.DeltaPosition, motion.RootRotation});
    }
    if (HasFlag(_rootMotionFlags, CharacterRootMotionFlags::InvokeEvents)) RootMotionUpdated.Raise(motion);
}

// Walking, swimming, falling

void CharacterAnimator::SetLoopingAnimation(LoopingAnimation animation) {
    constexpr int Pause = 5;
    // Requests are ignored during a transition and for a short pause after a change. OnFrame and
    // this test both lower `_changed`: with one request per frame it goes from 5 to 3, 1 and -1,
    // so the third frame's request gets through.
    if (animation == _currentLooping || _animator->IsInTransition(0) || --_changed > 0) return;
    _currentLooping = animation;
    _changed = Pause;
    RefreshLoopingAnimation();
}

void CharacterAnimator::RefreshLoopingAnimation() {
    if (_currentLooping == LoopingAnimation::None) return;
    // This also cancels a root motion change that is still waiting.
    SetRootMotionFlags(CharacterRootMotionFlags::None);
    switch (_currentLooping) {
    case LoopingAnimation::Running: return Fire<"Run">();
    case LoopingAnimation::Swimming: return Fire<"Swim">();
    case LoopingAnimation::Falling: return Fire<"Fall">();
    case LoopingAnimation::None: return;
    }
}

void CharacterAnimator::SetRunValue(float shiftMagnitude, bool immediately) {
    _targetRunValue = _runFix.At(shiftMagnitude);
    // Takes one easing step now instead of jumping to the target: from 0 toward 1 the value
    // becomes 0.15.
    if (immediately) EaseRun();
}

void CharacterAnimator::SetSwimValue(float shiftMagnitude, bool immediately) {
    _targetSwimValue = shiftMagnitude;
    if (immediately) EaseSwim();
}

void CharacterAnimator::SetCarry(bool carrying) {
    // Fires when carrying starts, not when it ends, and bypasses the pause in SetLoopingAnimation.
    if (carrying) Fire<"Run">();
    Set<"Carrying">(carrying);
}

void CharacterAnimator::SetRunVector(Vector2 vector) {
    _animator->SetFloat(Parameter<"RunX">(), vector.x);
    _animator->SetFloat(Parameter<"RunY">(), vector.y);
}

void CharacterAnimator::StandUp(Direction direction) {
    // The controller receives the enum's number, so reordering Direction would change which way
    // the character stands up.
    _animator->SetInt(Parameter<"StandUpDirection">(), std::to_underlying(direction));
    Fire<"StandUp">();
}

// Cars

void CharacterAnimator::AnimateCarEnterWithDoor(bool mirrored) {
    SetCarDoor(true);
    FireAtDoor<"Car enter">(mirrored);
}

void CharacterAnimator::AnimateCarEnterWithoutDoor(bool mirrored) {
    SetCarDoor(false);
    FireAtDoor<"Car enter">(mirrored);
}

void CharacterAnimator::SetCarEnterType(CarEnterType type) {
    SetLayer("Car Light", type == CarEnterType::Light);
    SetLayer("Car Van", type == CarEnterType::Van);
    SetLayer("Motorbike", type == CarEnterType::Motorbike);
}

// Ending the hack selects the light layer as well, so a van or motorbike type has to be set after
// this call.
void CharacterAnimator::SetHacking(bool isHacking) {
    _isHacking = isHacking;
    SetCarEnterType(CarEnterType::Light); // the hacking pose is on this layer
    Set<"Car hacking">(isHacking);
}

void CharacterAnimator::SetSpraying(bool isSpraying) {
    // One of two variants is drawn and the other is cleared; when spraying ends, both are cleared
    // whatever was drawn.
    bool first = GameRandom().Fraction() > 0.5;
    Set<"Spraying1">(isSpraying && first);
    Set<"Spraying2">(isSpraying && !first);
}

// Fights

void CharacterAnimator::SetLayer(std::string_view name, bool isOn) { _animator->SetLayerWeight(_animator->LayerIndex(name), isOn ? 1 : 0); }

void CharacterAnimator::SetEnemyFistLayer(bool isActive) {
    SetLayer("Enemy Melee", isActive);
    SetLayer("Showing Reloading", isActive);
}

// Fists match none of the three shooting layers, so that type turns them off and leaves the
// reloading layer on.
void CharacterAnimator::SetAttackMode(WeaponAnimationType type) {
    SetLayer("Shooting 1H", type == WeaponAnimationType::OneHanded);
    SetLayer("Shooting 2H Low", type == WeaponAnimationType::TwoHandedLow);
    SetLayer("Shooting 2H High", type == WeaponAnimationType::TwoHandedHigh);
    SetLayer("Showing Reloading", true);
}

void CharacterAnimator::SetAttackStyle(WeaponAnimationStyle style) {
    // The enum value is the index: style 0 gives mode 4 and style 3 gives mode 1. A new style
    // needs an entry here.
    static constexpr int CombatModes[] = {4, 3, 2, 1}; // by style; 0: none
    _animator->SetInt(Parameter<"Combat mode">(), CombatModes[std::to_underlying(style)]);
}

void CharacterAnimator::DisableAttackMode() {
    SetAttackMode(WeaponAnimationType::Fists);
    // SetAttackMode has just turned this layer on, so the order of the two calls matters.
    SetLayer("Showing Reloading", false);
    _animator->SetInt(Parameter<"Combat mode">(), 0);
}

void CharacterAnimator::ActivateSpecialMovementLayer(bool isActive) {
    SetLayer("Special Movements", isActive);
    // A trigger stays set until a transition uses it, so a leftover attack could otherwise fire
    // when the layer is next used.
    _animator->ResetTrigger(Parameter<"SpecialMovementAttack">());
}

void CharacterAnimator::SetSpecialMovement(SpecialMovementType type) {
    _animator->SetInt(Parameter<"SpecialMovement">(), std::to_underlying(type));
}

void CharacterAnimator::StartMeleeHit(int mode, float speed) {
    _animator->SetFloat(Parameter<"FarmSwingSpeed">(), speed);
    _animator->SetInt(Parameter<"FarmSwingMode">(), mode);
    Set<"FarmSwinging">(true);
    Fire<"FarmSwing">();
}

// Clip overrides

void CharacterAnimator::OverrideIdleAnimation(const AnimationClip& clip) { _animator->ReplaceClip("Idle", &clip); }

void CharacterAnimator::ClearIdleAnimationOverride() { _animator->ReplaceClip("Idle", nullptr); }

void CharacterAnimator::TriggerTaunt(const AnimationClip& clip) {
    // The given clip takes the slot of this one and stays there after the taunt, until the next
    // taunt replaces it.
    _animator->ReplaceClip("StretchingArms_00", &clip);
    Fire<"Taunt">();
}

// Climbing

void CharacterAnimator::SetClimbLadderValue(float value) { _animator->SetFloat(Parameter<"Climb ladder value">(), value); }

void CharacterAnimator::SetClimbLadderUpSpeed(float speed) { _animator->SetFloat(Parameter<"Climb ladder up speed">(), speed); }

void CharacterAnimator::SetClimbLadderDownSpeed(float speed) { _animator->SetFloat(Parameter<"Climb ladder down speed">(), speed); }

void CharacterAnimator::TriggerClimbLadderStart() {
    Fire<"Climb ladder start">();
    // Root motion starts two frames after the trigger. A SetRootMotionFlags call in between, for
    // example from a looping animation, cancels it.
    SetRootMotionFlagsSoon(CharacterRootMotionFlags::All);
}

// A local static is built at its first use, so names can be added during static initialization,
// whatever the order of the source files.
std::vector<std::string_view>& CharacterAnimator::UsedParameters() {
    static std::vector<std::string_view> names;
    return names;
}

static std::vector<const AnimationClip*> ClipsOf(const ControllerPlan& plan) {
    std::vector<const AnimationClip*> clips;
    for (const ControllerPlan::Layer& layer : plan.Layers)
        for (const ControllerPlan::State& state : layer.States)
            for (const ControllerPlan::Clip& clip : state.Clips) clips.push_back(clip.Played->Clip);
    return clips;
}

static bool Calls(const AnimationClip& clip, std::string_view method) { return Contains(clip.Events, method, &ClipEvent::Method); }

// An animator ignores a parameter that its controller does not have, so the clip behind it would never play. These events end a climb or a
// blow, and nothing else does.
void Check(const CharacterAnimator& animator, Problems& problems) {
    const auto* played = animator.GetObject().Find<Platform::Animator>();
    // The tests below read the controller, so they cannot run without one.
    if (!played || !played->Controller()) return problems.Add("", "needs an Animator with a controller on its object");
    for (std::string_view name : CharacterAnimator::UsedParameters())
        if (ControllerPlan::Of(*played->Controller()).PlaceOf(ParameterOf(name)) < 0)
            problems.Add("", Format("its controller lacks the parameter \"{0}\"", name));
    std::vector<const AnimationClip*> clips = ClipsOf(ControllerPlan::Of(*played->Controller()));
    // One calling clip anywhere in the controller satisfies this test.
    for (std::string_view method : {"BatEnd", "FistsAttackEnd", "ClimbLowFenceEnd", "ClimbHighFenceEnd", "ClimbLowBoxEnd",
             "ClimbHighBoxEnd", "ClimbLadderTopEnd", "ClimbLadderStartTopDownEnd"})
        if (std::ranges::none_of(clips, [&](const AnimationClip* clip) { return Calls(*clip, method); }))
            problems.Add("", Format("no clip of its controller calls {0}", method));
    // Looks at single clips: if one of two bat clips calls BatEnd, the test above passes, yet the
    // other could start a blow without ending it.
    for (const AnimationClip* clip : clips)
        if (Calls(*clip, "BatStart") && !Calls(*clip, "BatEnd"))
            problems.Add("", Format("the clip {0} calls BatStart, but not BatEnd", clip->Id));
}

} // namespace Vantor
