/*
 * Drives a character's animator by name. Most calls end in Fire, Set or FireAtDoor, which turn a
 * quoted parameter name into an id and write a trigger or a bool to the animator. Running and
 * swimming go through values that are eased frame by frame, with a looping animation chosen beside
 * them. The second class works the other way round: animation clips call its methods, and each one
 * that has an event raises it for code that subscribed.
 */
#pragma once

#include "platform/animation/Animator.h"
#include "units/character/CarEnterType.h"
#include "units/character/Character.h"

#include <algorithm>
#include <string>

namespace Vantor {

enum class WeaponAnimationType { Fists, OneHanded, TwoHandedLow, TwoHandedHigh };

enum class WeaponAnimationStyle { Fists, Bat, Single, Bursting };

enum class Direction { None, Front, Back, Left, Right };

enum class SpecialMovementType { Dash, AOE, ShotUp };

// The implicit values run from 0 to 3, so they can be read as bits: InvokeEvents is 1, ApplyToHost
// is 2, and All is 3, which is both. Inserting or reordering a value would break that.
enum class CharacterRootMotionFlags { None, InvokeEvents, ApplyToHost, All };

// A string literal cannot be a template argument itself, so its characters are copied into a
// public array, which can. Equal texts give equal arguments, so Fire<"Land"> is the same function
// wherever it is written.
template <size_t Length> struct ParameterName { // the name of an animator parameter, as a template argument

    // Length is deduced from the literal and includes the closing zero: "Land" gives 5. The zero
    // must be copied too, because ListedParameter reads Text up to it.
    consteval ParameterName(const char (&text)[Length]) { std::copy_n(text, Length, Text); }

    char Text[Length];
};

// The game's interface to a character's animations. The quoted names are parameters and layers of the animator's controller.
class CharacterAnimator final : public CharacterPart {
public:
    enum class LoopingAnimation { Running, Swimming, Falling, None };

    void Init(Character& host) override;

    // Passing false asks for a run value of zero without forcing it at once.
    void Disable() override { SetRunValue(0, false); }

    void OnPrepared() override;
    void OnFrame() override;

    // Not used in this city.
    Interpolation StoredInterpolation() const { return _initialInterpolation; } // the body's setting before root motion changed it

    bool IsInRunning() const;
    float GetSwimAnimationShift() const; // how far forward the swimming body lies
    void SetUpdateMode(AnimationClock mode);
    void SetRootMotionFlags(CharacterRootMotionFlags flags);
    void SetRootMotionFlagsSoon(CharacterRootMotionFlags flags); // after two frames, once the clip runs; a newer call cancels it
    Event<const RootMotion&> RootMotionUpdated;

    // Walking, swimming, falling. Requested every step, but changed at most once in five.
    void SetLoopingAnimation(LoopingAnimation animation);
    void RefreshLoopingAnimation();
    void SetRunValue(float shiftMagnitude, bool immediately);
    void SetSwimValue(float shiftMagnitude, bool immediately);
    void SetCarry(bool carrying);
    void SetRunVector(Vector2 vector); // not used in this city

    // Gestures
    void AnimateLanding() { Fire<"Land">(); }

    void AnimateHit() { Fire<"Hit receive">(); }

    // The name is a template argument and must be known at compile time, so a choice made at run
    // time needs two separate calls. A name built from `isRight` would not compile.
    void AnimateJumpAwaySide(bool isRight) { isRight ? Fire<"JumpAwaySideRight">() : Fire<"JumpAwaySideLeft">(); }

    void AnimateJumpAwayBack(bool isRight) { isRight ? Fire<"JumpAwayBackRight">() : Fire<"JumpAwayBackLeft">(); }

    void AnimateTurnHead() { Fire<"TurnHead">(); }

    void ShowFistGesture() { Fire<"FistGesture">(); }

    void ShowIndecentGesture() { Fire<"IndecentGesture">(); }

    // This is a bool and not a trigger, so it holds until it is set again. Whoever passes true
    // must also pass false later; the same goes for the other methods built on Set.
    void Waving(bool on) { Set<"IsWaving">(on); }

    void Presenting(bool on) { Set<"IsPresenting">(on); }

    void Scared(bool on) { Set<"IsScared">(on); }

    // Entering and leaving are two triggers, so each call fires one, even when the state asked for
    // is the same as before.
    void SetInStun(bool on) { on ? Fire<"StunEnter">() : Fire<"StunExit">(); }

    void StandUp(Direction direction);

    // Cars. `mirrored` selects the door on the other side.
    void AnimateCarOpenDoorOnEnter(bool mirrored) { FireAtDoor<"Car open door">(mirrored); }

    void AnimateCarEnterWithDoor(bool mirrored);
    void AnimateCarEnterWithoutDoor(bool mirrored);

    void AnimateCarThrow(bool mirrored) { FireAtDoor<"Car throw out">(mirrored); }

    void AnimateCarBeingThrown(bool mirrored) { FireAtDoor<"Car being thrown">(mirrored); }

    void AnimateCarExit(bool mirrored) { FireAtDoor<"Car exit">(mirrored); }

    // Like the other door calls, it leaves "Car mirrored" set as passed here, and the value stays
    // until the next door call writes it.
    void SetInCarInstant(bool mirrored) { FireAtDoor<"Car instant enter">(mirrored); }

    void CancelCarEnter() { Fire<"Car cancel enter">(); }

    void SetCarDoor(bool door) { Set<"Car has door">(door); }

    void SetCarEnterType(CarEnterType type);
    void SetHacking(bool isHacking); // opens a lock

    bool IsHacking() const { return _isHacking; }

    void SetSpraying(bool isSpraying);

    // Switches a whole layer and not a parameter, so the name goes in as an ordinary string.
    void ActivateClothShopLayer(bool isActive) { SetLayer("Shop", isActive); }

    void BuyNewCloth() { Fire<"BuyNewCloth">(); }

    // Fights
    void SetEnemyFistLayer(bool isActive);
    void SetAttackMode(WeaponAnimationType type);
    void SetAttackStyle(WeaponAnimationStyle style);
    void DisableAttackMode();

    void SetAiming(bool on) { Set<"Aiming">(on); }

    void SetSlowAiming(bool on) { Set<"Slow aiming mode">(on); }

    void TriggerAttack() { Fire<"Attack">(); }

    void SetReloading() { Fire<"Reloading">(); }

    void TriggerGrenadeThrowPreparation() { Fire<"GrenadeThrowPreparation">(); }

    void TriggerGrenadeThrow() { Fire<"GrenadeThrow">(); }

    void TriggerGrenadeThrowStop() { Fire<"StopGrenadeThrow">(); }

    void ShowWeapon() { Fire<"ShowWeapon">(); }

    void ActivateSpecialMovementLayer(bool isActive);
    void SetSpecialMovement(SpecialMovementType type);

    void SetSpecialMovementPrepare(bool on) { Set<"SpecialMovementPrepare">(on); }

    void SpecialMovementAttack() { Fire<"SpecialMovementAttack">(); }

    // The bat
    void StartMeleeHit(int mode, float speed = 1); // mode 1: at an object, 2: in a fight, 3: a failed hit

    // Uses the default speed of 1.
    void StartFailedMeleeHit() { StartMeleeHit(3); }

    // Clears only the swing. "FarmIdling" is a separate bool, which SetBatIdle must change.
    void StopMeleeHit() { Set<"FarmSwinging">(false); }

    void SetBatIdle(bool idling) { Set<"FarmIdling">(idling); }

    // Clip overrides
    void OverrideIdleAnimation(const AnimationClip& clip);
    void ClearIdleAnimationOverride();
    void TriggerTaunt(const AnimationClip& clip); // not used in this city

    // Climbing
    void SetClimbLadderEnabled(bool on) { Set<"Climb ladder enabled">(on); }

    void SetClimbLadderValue(float value);
    void SetClimbLadderUpSpeed(float speed);
    void SetClimbLadderDownSpeed(float speed);
    void TriggerClimbLadderStart();

    void TriggerClimbLadderStartTopDown() { Fire<"Climb ladder start top down">(); }

    void TriggerClimbLadderEnd() { Fire<"Climb ladder end">(); }

    void TriggerClimbHighFence() { Fire<"Climb high fence">(); }

    void TriggerClimbLowFence() { Fire<"Climb low fence">(); }

    void TriggerClimbHighBox() { Fire<"Climb high box">(); }

    void TriggerClimbLowBox() { Fire<"Climb low box">(); }

    static void Describe(Describer<CharacterAnimator>& type) {
        type.Fields<&CharacterAnimator::_runFix, &CharacterAnimator::_fromSwimSpeedToShift, &CharacterAnimator::_swimShiftMax>();
    }

private:
    // A friend, because the values to check are private.
    friend void Check(const CharacterAnimator& animator, Problems& problems);
    // Reached through a call, because the initializers of ListedParameter run in no fixed order
    // and each needs the list when its turn comes.
    static std::vector<std::string_view>& UsedParameters(); // listed when the program starts, for the content checker
    // There is one variable for each distinct name in the whole program, and its initializer
    // appends that name once, however many calls use it. emplace_back returns a reference to the
    // new element; the view is copied out of it, since the vector may move its elements when it
    // grows. The text itself belongs to the template argument and lives as long as the program.
    template <ParameterName name> static inline const std::string_view ListedParameter = UsedParameters().emplace_back(name.Text);

    // Each name has its own static id, so the lookup runs at the first call and later calls reuse
    // the result.
    template <ParameterName name> static ParameterId Parameter() {
        // Mentioning ListedParameter here is what brings it into being. Looking up name.Text
        // directly would find the same id, but the name would be missing from the list of used
        // parameters.
        static const ParameterId id = ParameterOf(ListedParameter<name>);
        return id;
    }

    template <ParameterName name> void Fire() { _animator->SetTrigger(Parameter<name>()); }

    template <ParameterName name> void Set(bool value) { _animator->SetBool(Parameter<name>(), value); }

    // Sets the side before the trigger, so that the animator already has the right side when it
    // acts on the trigger. The side is written at every call, because the bool keeps its last
    // value: after an exit with true, an exit with false must reset it.
    template <ParameterName name> void FireAtDoor(bool mirrored) {
        Set<"Car mirrored">(mirrored);
        Fire<name>();
    }

    // Takes its name at run time, so layer names do not enter the list of used parameters through
    // this call.
    void SetLayer(std::string_view name, bool isOn);
    void EaseSwim(); // one step a frame
    void EaseRun();
    // Has separate amounts for rising and falling, so a value can grow at one pace and drop at
    // another.
    void Ease(ParameterId value, float target, float up, float down);
    void Move(const RootMotion& motion);

    Ref<Platform::Animator> _animator; // on the same object
    Curve _runFix; // maps the stick's deflection to the run value
    Curve _fromSwimSpeedToShift;
    float _swimShiftMax = 0;

    CharacterRootMotionFlags _rootMotionFlags = CharacterRootMotionFlags::None;
    Interpolation _initialInterpolation = Interpolation::None;
    // Starts as Running and not as None, so a new character already has a looping animation.
    LoopingAnimation _currentLooping = LoopingAnimation::Running;
    float _targetRunValue = 0, _targetSwimValue = 0;
    int _changed = 0; // frames until the next change
    bool _isHacking = false;
    RoutineHandle _rootMotionSoon;
};

// Turns the events in animation clips into events that code can subscribe to.
class CharacterAnimatorEvents final : public CharacterPart {
public:
    // A method and an event cannot share a name within a class, so each event is named a little
    // differently from the method that raises it: FistsAttack raises FistsAttacked.
    Event<> GrabWeaponEvent, BatEventStarted, BatEventEnded, ClimbLadderTopEnded, ClimbLadderStartTopDownEnded, ClimbHighFenceEnded,
        ClimbLowFenceEnded, ClimbHighBoxEnded, ClimbLowBoxEnded, FistsAttacked, FistsAttackEnded, FistsAtFreezeFrame, FistsCanAllowMovement,
        SideStepTriggered;
    // Subscribers get a reference to the clip's string and should copy it if they keep it beyond
    // the call.
    Event<const std::string&> StepWithIdTriggered;

    // Called by clips
    void GrabWeapon() { GrabWeaponEvent.Raise(); }

    void BatStart() { BatEventStarted.Raise(); }

    void BatEnd() { BatEventEnded.Raise(); }

    void ClimbLadderTopEnd() { ClimbLadderTopEnded.Raise(); }

    void ClimbLadderStartTopDownEnd() { ClimbLadderStartTopDownEnded.Raise(); }

    void ClimbHighFenceEnd() { ClimbHighFenceEnded.Raise(); }

    void ClimbLowFenceEnd() { ClimbLowFenceEnded.Raise(); }

    void ClimbHighBoxEnd() { ClimbHighBoxEnded.Raise(); }

    void ClimbLowBoxEnd() { ClimbLowBoxEnded.Raise(); }

    void FistsAttack() { FistsAttacked.Raise(); }

    void FistsAttackEnd() { FistsAttackEnded.Raise(); }

    void FistsFreezeFrame() { FistsAtFreezeFrame.Raise(); }

    void FistsAllowMovement() { FistsCanAllowMovement.Raise(); }

    void Step(const std::string& stepId) { StepWithIdTriggered.Raise(stepId); }

    void SideStep() { SideStepTriggered.Raise(); }

    // Raises nothing, but it is listed in Describe with the others, so a clip can name it.
    void WalkStep() {}

    static void Describe(Describer<CharacterAnimatorEvents>& type) {
        using Events = CharacterAnimatorEvents;
        // Holds every method that clips call, including the empty WalkStep. A new one belongs here
        // as well as in the class.
        type.Methods<&Events::GrabWeapon, &Events::BatStart, &Events::BatEnd, &Events::ClimbLadderTopEnd,
            &Events::ClimbLadderStartTopDownEnd, &Events::ClimbHighFenceEnd, &Events::ClimbLowFenceEnd, &Events::ClimbHighBoxEnd,
            &Events::ClimbLowBoxEnd, &Events::FistsAttack, &Events::FistsAttackEnd, &Events::FistsFreezeFrame, &Events::FistsAllowMovement,
            &Events::Step, &Events::SideStep, &Events::WalkStep>();
    }
};

} // namespace Vantor
