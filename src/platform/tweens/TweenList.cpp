/*
 * Holds the state of the tweens and moves them on. Run updates those outside a sequence from their
 * clock; Show turns a position into a round and a fraction and hands it to the motion, or to
 * ShowParts, which calls Show again for the parts. Ending a tween sets its number to 0 but leaves
 * its state in the list, because callbacks may kill tweens while loops still refer to them. For
 * the same reason the code checks the number again after running callbacks. FreeEnded gives the
 * states back later.
 */
#include "platform/tweens/TweenList.h"

#include "platform/base/Log.h"
#include "platform/base/Reset.h"
#include "platform/time/TimeWork.h"
#include "platform/ui/Rectangle.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace Vantor::Platform {

// Never destroyed: owners may die after this file's statics.
TweenList& tweens = *new TweenList;

// Its initializer runs at program start and connects the list to resets and to owners that die or
// are switched off.
[[maybe_unused]] static const bool areTweensSetUp = [] {
    OnReset([] { tweens.Clear(); });
    Slots::SetCutters(
        Slots::HasTweens, [](const Owner& owner) { tweens.OwnerGone(owner); }, [](const Owner& host) { tweens.SwitchedOff(host); });
    return true;
}();

// What is on a canvas goes on moving while a window freezes the game.
static TimeKind ClockOf(const Owner& target) {
    const auto* part = dynamic_cast<const Component*>(&target);
    // A target that is neither a component nor an object has no place on a canvas and gets game
    // time.
    const auto* object = part ? &part->GetObject() : dynamic_cast<const Object*>(&target);
    return object && object->Find<Rectangle>() ? TimeKind::Real : TimeKind::Scaled;
}

TweenState* TweenList::Make(const Owner& target, double length) {
    if (target.IsGone()) return nullptr;
    TweenState& tween = _states.Take();
    tween.On = ClockOf(target);
    // Handles keep this number instead of a pointer, because the state itself is reused for later
    // tweens.
    tween.Number = Endings::Begin(&tween);
    tween.Target = target.Identity();
    tween.Length = std::max(length, 0.0);
    // ClockTime depends on On, so the clock must be chosen before this.
    tween.Since = tween.ClockTime();
    Slots::Mark(target.Identity(), Slots::HasTweens);
    _all.push_back(&tween);
    return &tween;
}

void TweenList::Run() {
    // Tweens created during the loop begin in the next frame.
    for (size_t i = 0, count = _all.size(); i < count; ++i) {
        TweenState& tween = *_all[i];
        // Tweens in a sequence get their position from ShowParts, not from the clock.
        if (!tween.Number || tween.Outer) continue;
        try {
            Update(tween);
        } catch (...) {
            LogCaught("A tween");
            // A tween that throws is ended without its completion callbacks, and the others still
            // get their update.
            End(tween);
        }
    }
    FreeEnded();
}

void TweenList::Update(TweenState& tween) {
    Show(tween, tween.Position());
    if (!tween.Number || !tween.IsAtEnd) return;
    // Ends first, so the completion callbacks already see the handle as inactive.
    End(tween);
    Call(tween, TweenCall::When::Complete);
}

void TweenList::Start(TweenState& tween) {
    // The flag is set before anything else and isn't reset by Rewind, so start values are read
    // once, even in a looped sequence.
    if (std::exchange(tween.HasStarted, true)) return;
    for (const TweenState::Part& part : tween.Parts) { // parts may have got a delay or more rounds since they were added
        if (const TweenState* inner = Find(part.Tween)) tween.Length = std::max(tween.Length, part.At + inner->Delay + inner->FullLength());
    }
    if (!tween.Moves) return;
    tween.Moves->Begin();
    tween.Moves->Arrange(tween.IsRelative);
}

// Example: with a delay of 0.5, a length of 2 and 3 rounds, position 5.5 gives way 5 and rounds
// 2.5, so round 2 at fraction 0.5. At 6.5 way reaches the full 6 and the tween is at its end.
void TweenList::Show(TweenState& tween, double position) {
    if (!tween.HasStarted) {
        if (position < tween.Delay - TimeWork::Tolerance) return;
        Start(tween);
        Call(tween, TweenCall::When::Start);
        if (!tween.Number) return;
    }
    double full = tween.FullLength();
    double way = position - tween.Delay;
    bool isAtEnd = way >= full - TimeWork::Tolerance;
    way = isAtEnd ? full : std::max(way, 0.0);
    // Shown begins at -1, which no clamped way can equal, so the first call gets through even at
    // way 0.
    if (way == std::exchange(tween.Shown, way) && isAtEnd == tween.IsAtEnd) return; // its position has not changed
    tween.IsAtEnd = isAtEnd;

    double rounds = tween.Length > 0 ? way / tween.Length : tween.Rounds;
    int round = static_cast<int>(rounds);
    // At the end the division gives one round too many: 6 / 2 is 3, but the last round has index 2
    // and must show its end, not the start of a fourth.
    if (isAtEnd) round = std::max(tween.Rounds - 1, 0);
    double fraction = isAtEnd ? 1 : rounds - round;
    if (tween.Kind == Loop::BackAndForth && round % 2 != 0) fraction = 1 - fraction;
    if (tween.IsSequence) {
        ChangeRound(tween, round);
        // With an infinite length the fraction is 0, and 0 times infinity is not a number, so the
        // elapsed time is passed on instead.
        ShowParts(tween, std::isinf(tween.Length) ? way : fraction * tween.Length); // a part of it may be endless
    } else if (tween.Moves)
        tween.Moves->Show(static_cast<float>(fraction), tween.Eases, tween.Behind + (tween.Kind == Loop::Incremental ? round : 0));
    if (tween.Number) Call(tween, TweenCall::When::Update);
}

void TweenList::ChangeRound(TweenState& sequence, int round) {
    if (round == sequence.Round) return;
    // Odd rounds of a back-and-forth loop run from the end to the start, so they finish at 0. The
    // next round continues from there and needs no rewinding.
    bool wentBack = sequence.Kind == Loop::BackAndForth && sequence.Round % 2 != 0;
    ShowParts(sequence, wentBack ? 0 : sequence.Length); // finishes the previous round
    sequence.Round = round;
    if (sequence.Kind == Loop::BackAndForth) return;

    // Goes backwards so that, where several parts change one value, the earliest part writes last
    // and its start value stands.
    for (const TweenState::Part& part : std::views::reverse(sequence.Parts)) {
        TweenState* inner = Find(part.Tween);
        if (!inner) continue;
        if (sequence.Kind == Loop::Restart)
            Rewind(*inner);
        else {
            inner->Behind = round;
            // Makes the part count as not yet shown, so that it is drawn and can complete again in
            // the new round.
            inner->Shown = -1;
            inner->IsAtEnd = false;
        }
    }
    sequence.Inside = 0;
}

void TweenList::ShowParts(TweenState& sequence, double position) {
    // Moving back visits the parts in reverse, so that the earlier of two parts on one value has
    // the last word.
    bool isBack = position < std::exchange(sequence.Inside, position);
    for (size_t i = 0; i < sequence.Parts.size() && sequence.Number; ++i) {
        TweenState::Part part = sequence.Parts[isBack ? sequence.Parts.size() - 1 - i : i];
        TweenState* inner = Find(part.Tween);
        if (!inner) continue;
        bool wasAtEnd = inner->IsAtEnd;
        Show(*inner, position - part.At);
        // Completion counts only on the step that reaches the end. The part keeps its number,
        // because the sequence may return to it; those waiting for it are therefore woken
        // separately.
        if (!inner->Number || !inner->IsAtEnd || wasAtEnd) continue;
        Endings::WakeWaiting(inner->Number);
        Call(*inner, TweenCall::When::Complete);
    }
}

void TweenList::Rewind(TweenState& tween) {
    tween.Shown = -1;
    tween.IsAtEnd = false;
    tween.Round = 0;
    tween.Inside = 0;
    // A part that has not started has no start value to restore.
    if (!tween.HasStarted) return;
    for (const TweenState::Part& part : std::views::reverse(tween.Parts)) {
        if (TweenState* inner = Find(part.Tween)) Rewind(*inner);
    }
    if (tween.Moves) tween.Moves->Show(0, tween.Eases, tween.Behind);
}

void TweenList::Kill(TweenState& tween, bool complete) {
    // An endless tween has no end to jump to, so it just stops.
    if (!complete || tween.Rounds < 0) {
        End(tween);
        return;
    }
    // Starting it here makes Show skip the delay, and also the start callbacks. The infinite
    // position is then cut down to the full length.
    Start(tween);
    Show(tween, std::numeric_limits<double>::infinity());
    if (!tween.Number) return;
    End(tween);
    Call(tween, TweenCall::When::Complete);
}

void TweenList::End(TweenState& tween) {
    // Clears the number before the motion and the parts are stopped. The parts end with the
    // sequence, without completion callbacks of their own.
    Endings::End(std::exchange(tween.Number, 0));
    if (tween.HasStarted && tween.Moves) tween.Moves->Stop();
    for (const TweenState::Part& part : tween.Parts) {
        if (TweenState* inner = Find(part.Tween)) End(*inner);
    }
}

void TweenList::Call(TweenState& tween, TweenCall::When when) {
    for (TweenCall* call = tween.Calls.get(); call; call = call->Next.get()) {
        if (call->At == when && call->Listener) Guarded("A tween's call", call->Action);
        // Completion callbacks go on regardless, since Update and Kill have cleared the number
        // before calling them.
        if (!tween.Number && when != TweenCall::When::Complete) return; // the callback has killed the tween
    }
}

// Freeing the callbacks' captures may create new tweens.
void TweenList::FreeEnded() {
    // Collects the ended tweens first, because a tween created while states are given back adds to
    // _all, which must not be walked at that time.
    std::erase_if(_all, [&](TweenState* tween) {
        if (!tween->Number) _ended.push_back(tween);
        return !tween->Number;
    });
    for (size_t i = 0; i < _ended.size(); ++i) _states.GiveBack(*_ended[i]);
    _ended.clear();
}

void TweenList::OwnerGone(const Owner& owner) {
    KillThose([&](const TweenState& tween) { return tween.Target == owner.Identity() || tween.Bound == owner.Identity(); }, false);
}

void TweenList::SwitchedOff(const Owner& host) {
    KillThose([&](const TweenState& tween) { return tween.EndsWhenOff && tween.Bound == host.Identity(); }, false);
}

void TweenList::Clear() {
    KillThose([](const TweenState&) { return true; }, false);
    FreeEnded();
}

} // namespace Vantor::Platform
