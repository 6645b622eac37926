/*
 * Builds tweens and sequences and changes their settings through small copyable handles. A handle
 * holds nothing but a number, which is looked up in TweenList for every call, so one whose tween
 * is over finds no state and the call has no effect. The setters return the handle for chaining,
 * and most of them stop working once the tween has started. A sequence gathers other tweens as
 * parts with a start offset and grows its own length to cover them. The movement over time happens
 * in TweenList, which reads what is stored here.
 */
#include "platform/tweens/Tween.h"

#include "platform/tweens/TweenList.h"

#include <algorithm>
#include <utility>

namespace Vantor::Platform {

// Runs the setter on the tween's state, or drops the change without notice when the tween is over
// or has started. By then the start value has been read and the length may be part of a running
// sequence.
template <class F> static void Set(uint64_t number, F set) {
    TweenState* tween = TweenList::Find(number);
    if (tween && !tween->HasStarted) set(*tween);
}

// Walks to the tail before adding, so callbacks of the same kind run in the order in which they
// were added. Unlike Set it also accepts a tween that has started.
static void AddCall(uint64_t number, TweenCall::When when, Owner& owner, Function<void()> action) {
    TweenState* tween = TweenList::Find(number);
    if (!tween) return;
    std::unique_ptr<TweenCall>* last = &tween->Calls;
    while (*last) last = &(*last)->Next;
    *last = std::make_unique<TweenCall>(when, Ref<Owner>(owner), std::move(action));
}

Tween StartTween(Owner& target, std::unique_ptr<Motion> motion, float seconds) {
    TweenState* made = tweens.Make(target, static_cast<double>(seconds));
    // Make returns null for a target that is gone. The empty handle then turns the chained
    // settings into no-ops, so callers need no check of their own.
    if (!made) return {};
    made->Moves = std::move(motion);
    return TweenList::HandleOf(*made);
}

Tween After(Owner& owner, float seconds, Function<void()> action) {
    // Without a motion the tween changes no value and just lets its length pass before the
    // callback.
    return StartTween(owner, nullptr, seconds).OnComplete(owner, std::move(action));
}

Tween Tween::With(Ease ease, float strength, float period) const {
    Set(_number, [&](TweenState& tween) {
        auto seconds = static_cast<float>(tween.Length);
        // The period comes in seconds but is stored as a share of one round: 0.3 s in a tween of
        // 1.5 s gives 0.2. A length of 0 would divide by zero, so it stores 0. The whole Easing is
        // replaced, which also drops a curve set earlier.
        tween.Eases = {ease, strength, seconds > 0 ? period / seconds : 0};
    });
    return *this;
}

Tween Tween::With(const Curve& ease) const {
    Set(_number, [&](TweenState& tween) { tween.Eases = {.Drawn = std::make_shared<const Curve>(ease)}; });
    return *this;
}

Tween Tween::Delayed(float seconds) const {
    Set(_number, [&](TweenState& tween) { tween.Delay = std::max(static_cast<double>(seconds), 0.0); });
    return *this;
}

Tween Tween::Looped(int times, Loop kind) const {
    Set(_number, [&](TweenState& tween) {
        // Zero rounds count as one; a negative number stays as it is and means endless.
        tween.Rounds = times == 0 ? 1 : times;
        tween.Kind = kind;
    });
    return *this;
}

Tween Tween::On(TimeKind kind) const {
    Set(_number, [&](TweenState& tween) {
        tween.On = kind;
        // The position is the clock's time minus Since, so Since must be read again from the new
        // clock. A value from the old one would make the tween jump or stand still.
        tween.Since = tween.ClockTime();
    });
    return *this;
}

Tween Tween::Named(std::string_view id) const {
    if (TweenState* tween = TweenList::Find(_number)) tween->Name = id;
    return *this;
}

Tween Tween::Relative() const {
    Set(_number, [](TweenState& tween) { tween.IsRelative = true; });
    return *this;
}

Tween Tween::BoundTo(Owner& owner, bool untilSwitchedOff) const {
    TweenState* tween = TweenList::Find(_number);
    if (!tween) return *this;
    // Binding to an owner that is already gone ends the tween at once, without its completion
    // callbacks.
    if (owner.IsGone()) {
        Kill();
        return *this;
    }
    tween->Bound = owner.Identity();
    tween->EndsWhenOff = untilSwitchedOff;
    // The mark ties this owner to the cutters that TweenList registers for HasTweens, which kill
    // bound tweens.
    Slots::Mark(owner.Identity(), Slots::HasTweens);
    return *this;
}

Tween Tween::OnStart(Owner& owner, Function<void()> call) const {
    AddCall(_number, TweenCall::When::Start, owner, std::move(call));
    return *this;
}

Tween Tween::OnUpdate(Owner& owner, Function<void()> call) const {
    AddCall(_number, TweenCall::When::Update, owner, std::move(call));
    return *this;
}

Tween Tween::OnComplete(Owner& owner, Function<void()> call) const {
    AddCall(_number, TweenCall::When::Complete, owner, std::move(call));
    return *this;
}

bool Tween::IsActive() const {
    const TweenState* tween = TweenList::Find(_number);
    return tween && !tween->IsEmpty();
}

float Tween::Delay() const {
    const TweenState* tween = TweenList::Find(_number);
    return tween ? static_cast<float>(tween->Delay) : 0;
}

float Tween::FullDuration() const {
    const TweenState* tween = TweenList::Find(_number);
    return tween ? static_cast<float>(tween->FullLength()) : 0;
}

// An ended handle and a sequence without content both wait on number 0, not on their own number.
Wait Tween::operator co_await() const { return Wait(Wait::Kind::End, 0, IsActive() ? _number : 0); }

void Tween::Kill(bool complete) const {
    if (TweenState* tween = TweenList::Find(_number)) tweens.Kill(*tween, complete);
}

Sequence::Sequence(Owner& target) {
    // A sequence begins with length 0 and is lengthened by Put and Interval.
    TweenState* made = tweens.Make(target, 0);
    if (!made) return;
    made->IsSequence = true;
    _number = made->Number;
}

// Adds a tween at the offset that the function computes. With a sequence of 2 s, appending a 1 s
// tween delayed by 0.5 s sets JoinAt to 2 and Length to 3.5; joining one of 3 s then also begins
// at 2 and makes Length 5.
static void Put(uint64_t sequence, Tween tween, Function<double(const TweenState& sequence)> at) {
    Set(sequence, [&](TweenState& outer) {
        TweenState* inner = tween.IsActive() ? TweenList::Find(TweenList::NumberOf(tween)) : nullptr;
        // Ignores ended tweens, the sequence itself and tweens that already have a sequence. An
        // empty sequence counts as inactive too, so a nested one must be filled before it is
        // added.
        if (!inner || inner == &outer || inner->Outer) return;
        outer.JoinAt = at(outer);
        outer.Parts.push_back({outer.JoinAt, inner->Number});
        outer.Length = std::max(outer.Length, outer.JoinAt + inner->Delay + inner->FullLength());
        inner->Outer = outer.Number;
    });
}

Sequence Sequence::Append(Tween tween) const {
    Put(_number, tween, [](const TweenState& sequence) { return sequence.Length; });
    return *this;
}

Sequence Sequence::Join(Tween tween) const {
    Put(_number, tween, [](const TweenState& sequence) { return sequence.JoinAt; });
    return *this;
}

Sequence Sequence::Insert(float at, Tween tween) const {
    Put(_number, tween, [at](const TweenState&) { return static_cast<double>(at); });
    return *this;
}

Sequence Sequence::Interval(float seconds) const {
    Set(_number, [&](TweenState& sequence) {
        // A Join after an interval starts with the gap, not behind it: from length 2, an interval
        // of 1 s leaves JoinAt at 2 and Length at 3.
        sequence.JoinAt = sequence.Length;
        sequence.Length += std::max(static_cast<double>(seconds), 0.0);
    });
    return *this;
}

Sequence Sequence::Call(Owner& owner, Function<void()> action) const { return Append(After(owner, 0, std::move(action))); }

int KillTweens(const Owner& target, std::string_view id, bool complete) {
    // An owner without the mark has had no tweens, which saves a walk through the whole list.
    if (!Slots::IsMarked(target.Identity(), Slots::HasTweens)) return 0;
    return tweens.KillThose(
        [&](const TweenState& tween) { return tween.Target == target.Identity() && (id.empty() || tween.Name == id); }, complete);
}

int KillTweens(std::string_view id, bool complete) {
    return tweens.KillThose([&](const TweenState& tween) { return tween.Name == id; }, complete);
}

bool IsTweening(const Owner& target, std::string_view id) {
    if (!Slots::IsMarked(target.Identity(), Slots::HasTweens)) return false;
    return std::ranges::any_of(tweens.All(), [&](const TweenState* tween) {
        // Ended tweens stay in the list with number 0 until they are freed, so they must be
        // skipped here.
        return tween->Number && !tween->IsEmpty() && tween->Target == target.Identity() && (id.empty() || tween->Name == id);
    });
}

} // namespace Vantor::Platform
