#pragma once

#include "platform/scene/Object.h"
#include "platform/time/Ease.h"
#include "platform/time/Routine.h"
#include "platform/tweens/Motion.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string_view>
#include <type_traits>

namespace Vantor::Platform {

enum class Loop { Restart, BackAndForth, Incremental };
enum class Turn { Shortest, Full, AddLocal, AddWorld }; // Full: takes the angles as given, also beyond 360

enum Axes : uint8_t { AxisX = 1, AxisY = 2, AxisZ = 4, AllAxes = 7 };

// A handle to a value's change over time. The start value is read when the tween begins: after its delay, or at its turn in a sequence.
// Tweens never replace each other. If several change one value the latest wins, so kill the old one first.
// What is on a canvas moves in real time, because windows freeze the game; all else moves in game time. `On` chooses another clock.
// Settings may change until the first update. Calls on an empty or ended handle do nothing.
class Tween {
public:
    Tween With(Ease ease, float strength = 0, float period = 0) const; // overshoot of back, amplitude and seconds of elastic
    Tween With(const Curve& ease) const;
    Tween Delayed(float seconds) const;
    Tween Looped(int times, Loop kind = Loop::Restart) const; // below 0: endless
    Tween On(TimeKind kind) const;
    Tween Named(std::string_view id) const;
    Tween Relative() const;
    Tween BoundTo(Owner& owner, bool untilSwitchedOff = false) const; // killed with the owner, or when that component is switched off

    Tween OnStart(Owner& owner, Function<void()> call) const; // after the delay
    Tween OnUpdate(Owner& owner, Function<void()> call) const;
    Tween OnComplete(Owner& owner, Function<void()> call) const; // each call adds a callback

    bool IsActive() const;
    float Delay() const;
    float FullDuration() const; // all rounds; endless: infinity
    Wait operator co_await() const;

    void Kill(bool complete = false) const; // complete: jumps to the end and runs the callbacks, unless it is endless

protected:
    friend class TweenList;
    uint64_t _number = 0;
};

// Tweens on one time line. The sequence's clock and loops apply to all of them.
class Sequence : public Tween {
public:
    explicit Sequence(Owner& target);
    Sequence Append(Tween tween) const;
    Sequence Join(Tween tween) const; // starts together with the previous tween
    Sequence Insert(float at, Tween tween) const;
    Sequence Interval(float seconds) const;
    Sequence Call(Owner& owner, Function<void()> action) const;
};

// An argument that takes an object, or a component for its object.
struct ObjectOf {
    Object& Target;

    ObjectOf(Object& object) : Target(object) {}

    ObjectOf(const Component& part) : Target(part.GetObject()) {}
};

Tween MoveTo(ObjectOf thing, Vector3 position, float seconds, Axes axes = AllAxes);
Tween MoveLocalTo(ObjectOf thing, Vector3 position, float seconds, Axes axes = AllAxes);
Tween MoveAlong(
    ObjectOf thing, std::span<const Vector3> points, float seconds, bool flat = false); // begins at the first; flat: keeps its depth
Tween ScaleTo(ObjectOf thing, float scale, float seconds);
Tween ScaleTo(ObjectOf thing, Vector3 scale, float seconds, Axes axes = AllAxes);
Tween TurnTo(ObjectOf thing, Quaternion rotation, float seconds);
Tween TurnLocalTo(ObjectOf thing, Vector3 angles, float seconds, Turn turn = Turn::Shortest);

// These end where they began. vibrato: swings a second.
Tween PunchPosition(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity);
Tween PunchScale(ObjectOf thing, Vector3 by, float seconds, int vibrato, float elasticity);
Tween ShakePosition(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades = true);
Tween ShakeRotation(ObjectOf thing, Vector3 strength, float seconds, int vibrato, float randomness, bool fades = true); // degrees

Tween After(Owner& owner, float seconds, Function<void()> action); // runs the action after a delay

int KillTweens(const Owner& target, std::string_view id = {}, bool complete = false);
int KillTweens(std::string_view id, bool complete = false);
bool IsTweening(const Owner& target, std::string_view id = {});

Tween StartTween(Owner& target, std::unique_ptr<Motion> motion, float seconds);

// Tweens any value with a getter and a setter: To(*group, &AlphaGroup::Alpha, &AlphaGroup::SetAlpha, 1, 0.3f)
template <std::derived_from<Owner> T, class C, class V>
Tween To(T& target, V (C::*get)() const, void (C::*set)(V), std::type_identity_t<V> end, float seconds) {
    auto read = [&target, get] { return (target.*get)(); };
    auto write = [&target, set](const std::remove_cvref_t<V>& value) { (target.*set)(value); };
    using Moves = ValueMotion<std::remove_cvref_t<V>, decltype(read), decltype(write)>;
    return StartTween(target, std::make_unique<Moves>(read, write, end), seconds);
}

template <class V>
Tween To(Owner& target, std::type_identity_t<Function<V()>> get, std::type_identity_t<Function<void(V)>> set, V end, float seconds) {
    using Moves = ValueMotion<V, Function<V()>, Function<void(V)>>;
    return StartTween(target, std::make_unique<Moves>(std::move(get), std::move(set), end), seconds);
}

} // namespace Vantor::Platform
