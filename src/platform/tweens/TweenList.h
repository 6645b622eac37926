#pragma once

#include "platform/time/Clock.h"
#include "platform/time/Endings.h"
#include "platform/time/Reused.h"
#include "platform/tweens/Tween.h"

#include <cstddef>
#include <limits>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

// A tween's callback. They form a linked list, so more may be added while one runs.
struct TweenCall {
    enum class When : uint8_t { Start, Update, Complete };

    When At;
    Ref<Owner> Listener;
    Function<void()> Action;
    std::unique_ptr<TweenCall> Next;
};

struct TweenState {
    uint64_t Number = 0; // its number in Endings; 0 when it is over
    uint64_t Target = 0;
    std::string Name;
    uint64_t Bound = 0; // another owner that it ends with
    bool EndsWhenOff = false;
    std::unique_ptr<Motion> Moves; // null for a tween that only waits
    std::unique_ptr<TweenCall> Calls;

    Easing Eases;
    double Delay = 0, Length = 0; // seconds; Length is that of one round
    int Rounds = 1;
    Loop Kind = Loop::Restart;
    TimeKind On = TimeKind::Scaled;
    bool IsRelative = false;

    // Its place in time
    double Since = 0; // the clock time at which it was created
    bool HasStarted = false; // its start value is read
    bool IsAtEnd = false;
    double Shown = -1; // its position at the last update, without the delay

    // A sequence, and what is in one
    struct Part {
        double At;
        uint64_t Tween;
    };

    bool IsSequence = false;
    std::vector<Part> Parts;
    double JoinAt = 0; // where the previous part begins
    int Round = 0;
    double Inside = 0; // its position within the current loop
    uint64_t Outer = 0;
    int Behind = 0; // completed loops of the sequence, for incremental ones

    bool IsEmpty() const { return IsSequence && Parts.empty() && Length == 0; }

    double FullLength() const { return Rounds < 0 ? std::numeric_limits<double>::infinity() : Length * Rounds; }

    double ClockTime() const { return Clock::TimeOf(On); }

    double Position() const { return ClockTime() - Since; }
};

// All tweens, in order of creation.
class TweenList {
public:
    TweenState* Make(const Owner& target, double length); // null if the target is destroyed
    void Run();
    void Rewind(TweenState& tween);
    void Kill(TweenState& tween, bool complete);
    template <class F> int KillThose(F isMeant, bool complete);
    void OwnerGone(const Owner& owner);
    void SwitchedOff(const Owner& host);
    void Clear();

    const std::vector<TweenState*>& All() const { return _all; } // some may be over

    static Tween HandleOf(const TweenState& tween) {
        Tween handle;
        handle._number = tween.Number;
        return handle;
    }

    static uint64_t NumberOf(const Tween& tween) { return tween._number; }

    static TweenState* Find(uint64_t number) { return Endings::Find<TweenState>(number); }

private:
    void Update(TweenState& tween);
    void Start(TweenState& tween);
    void Show(TweenState& tween, double position); // position: seconds since its creation
    void ShowParts(TweenState& sequence, double position);
    void ChangeRound(TweenState& sequence, int round);
    void End(TweenState& tween);
    void Call(TweenState& tween, TweenCall::When when);
    void FreeEnded();

    Reused<TweenState> _states;
    std::vector<TweenState*> _all, _ended;
};

extern TweenList& tweens;

// Returns how many were killed. With complete they jump to their end and run their callbacks.
template <class F> int TweenList::KillThose(F isMeant, bool complete) {
    int killed = 0;
    for (size_t i = 0, count = _all.size(); i < count; ++i) { // tweens that the callbacks create are left alone
        if (!_all[i]->Number || !isMeant(*_all[i])) continue;
        Kill(*_all[i], complete);
        ++killed;
    }
    return killed;
}

} // namespace Vantor::Platform
