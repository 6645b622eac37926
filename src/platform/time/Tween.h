/*
 * Declares how game code makes and steers tweens. Functions such as MoveTo, To and After return a
 * Tween, a handle that holds just a number; its settings return a Tween again, so they can be
 * chained onto the call that made it. A Sequence is itself a tween and arranges others in time.
 * Owners are passed along so that tweens and their calls are tied to somebody's life.
 */
#pragma once

#include "platform/scene/Object.h"
#include "platform/time/Routine.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>
#include <type_traits>

namespace Vantor::Platform {

enum class Ease : uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Default = OutQuad
};
float Eased(Ease ease, float fraction, float strength = 0, float period = 0); // outside a tween
// Incremental goes on from where the last round ended: a tween from 0 to 10 runs from 20 to 30 in
// its third round.
enum class Loop { Restart, BackAndForth, Incremental };
enum class Turn { Shortest, Full, AddLocal, AddWorld };

// Bits that can be combined: X and Y together are 3.
enum Axes : uint8_t { AxisX = 1, AxisY = 2, AxisZ = 4, AllAxes = 7 };

class Tween {
public: // a light handle; settings may change until the first update; an empty or ended one takes every call
    Tween With(Ease ease, float strength = 0, float period = 0) const;
    Tween With(const Curve& ease) const;
    Tween Delayed(float seconds) const;
    // A round of 2 seconds looped 3 times has a full length of 6; an endless one has an infinite
    // length.
    Tween Looped(int times, Loop kind = Loop::Restart) const; // below 0: endless
    Tween On(TimeKind kind) const;
    Tween Named(std::string_view id) const;
    Tween Relative() const;
    Tween Reversed() const;
    Tween BoundTo(Owner& owner, bool untilSwitchedOff = false) const;
    Tween OnStart(Owner& owner, std::function<void()> call) const;
    Tween OnUpdate(Owner& owner, std::function<void()> call) const;
    Tween OnComplete(Owner& owner, std::function<void()> call) const; // each call adds one
    bool IsActive() const;
    float Delay() const;
    float FullDuration() const;
    Wait operator co_await() const;
    void Kill(bool complete = false) const;
    void Pause() const;
    void Play() const;
    void PlayBack() const;
    void Restart() const;
};

// The settings inherited from Tween return a plain Tween, so in a chain the calls that add parts
// must come before them.
class Sequence : public Tween {
public:
    explicit Sequence(Owner& target);
    Sequence Append(Tween tween) const;
    Sequence Join(Tween tween) const;
    Sequence Insert(float at, Tween tween) const;
    Sequence Interval(float seconds) const;
    Sequence Call(Owner& owner, std::function<void()> action) const;
};

// Both constructors convert implicitly, so the functions below take an object or one of its
// components alike. It holds a reference and is meant to last for the call only.
struct ObjectOf {
    Object& Target;

    ObjectOf(Object& object) : Target(object) {}

    ObjectOf(const Component& part) : Target(part.GetObject()) {}
}; // of either

Tween MoveTo(ObjectOf thing, Vector3 position, float seconds, Axes axes = AllAxes);
Tween MoveLocalTo(ObjectOf thing, Vector3 position, float seconds, Axes axes = AllAxes);
Tween MoveAlong(ObjectOf thing, std::span<const Vector3> points, float seconds, bool flat = false); // begins at the first point
Tween ScaleTo(ObjectOf thing, float scale, float seconds);
Tween ScaleTo(ObjectOf thing, Vector3 scale, float seconds, Axes axes = AllAxes);
Tween TurnTo(ObjectOf thing, Quaternion rotation, float seconds);
Tween TurnLocalTo(ObjectOf thing, Vector3 angles, float seconds, Turn turn = Turn::Shortest);
// vibrato is the number of swings per second, with at least two in all. elasticity scales the
// swings to the opposite side: 1 mirrors them, 0 brings them just back to the start value.
Tween PunchPosition(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity);
Tween PunchScale(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity);
Tween ShakePosition(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades = true);
Tween ShakeRotation(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades = true); // degrees
// V is deduced from the getter and setter alone, so the end value may be anything that converts to
// it, such as an int for a float.
template <std::derived_from<Owner> T, class C, class V>
Tween To(T& target, V (C::*get)() const, void (C::*set)(V), std::type_identity_t<V> end, float seconds);
// Here V comes from the end value alone, which lets lambdas be passed for the other two.
template <class V> Tween To(
    Owner& target, std::type_identity_t<std::function<V()>> get, std::type_identity_t<std::function<void(V)>> set, V end, float seconds);
Tween After(Owner& owner, float seconds, std::function<void()> action); // the everyday delay: a tween that only waits
int KillTweens(const Owner& target, std::string_view id = {}, bool complete = false);
int KillTweens(std::string_view id, bool complete = false);
bool IsTweening(const Owner& target, std::string_view id = {});

} // namespace Vantor::Platform
