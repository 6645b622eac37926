#pragma once

#include "platform/time/Clock.h"
#include "platform/time/Endings.h"
#include "platform/time/Reused.h"
#include "platform/time/Tween.h"

#include <cstddef>
#include <limits>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

// Somebody to be told about a tween. A chain: more may be added while one is being called.
struct TweenCall {
    enum class When : uint8_t { Start, Update, Complete };

    When At;
    Ref<Owner> Listener;
    std::function<void()> Action;
    std::unique_ptr<TweenCall> Next;
};

struct TweenState {
    uint64_t Number = 0; // among the endings; 0 when it is over
    uint64_t Target = 0;
    std::string Name;
    uint64_t Bound = 0; // ends with this one, too
    bool EndsWhenOff = false;
    std::unique_ptr<Motion> Moves; // none: it only waits
    std::unique_ptr<TweenCall> Calls;

    Easing Eases;
    double Delay = 0, Length = 0; // of one round
    int Rounds = 1;
    Loop Kind = Loop::Restart;
    TimeKind On = TimeKind::Scaled;
    bool IsRelative = false, IsReversed = false;

    // Its place in time
    double Since = 0, From = 0; // at that time of its clock it stood there
    int Direction = 1; // -1: back, 0: paused
    bool HasBegun = false; // its start value is read
    bool HasStarted = false; // the first update was
    bool IsAtEnd = false;
    double Shown = -1; // where it stood in the last update, without its delay

    // A sequence, and what is in one
    struct Part {
        double At;
        uint64_t Tween;
    };

    bool IsSequence = false;
    std::vector<Part> Parts;
    double JoinAt = 0; // where the part before begins
    int Round = 0;
    double Inside = 0; // where it stood in that round
    uint64_t Outer = 0;
    int Behind = 0; // whole ways that the sequence has behind it, where it goes on from there

    bool IsEmpty() const { return IsSequence && Parts.empty() && Length == 0; }

    double FullLength() const { return Rounds < 0 ? std::numeric_limits<double>::infinity() : Length * Rounds; }

    double ClockTime() const { return On == TimeKind::Scaled ? Clock::Time() : Clock::UnscaledTime(); }
};

// All tweens, in the order of their making.
class TweenList {
public:
    TweenState* Make(const Owner& target, double length); // none: the target is gone
    void Run();
    void Begin(TweenState& tween);
    void Rewind(TweenState& tween);
    void Kill(TweenState& tween, bool complete);
    template <class F> int KillThose(F isMeant, bool complete);
    void OwnerGone(const Owner& owner);
    void SwitchedOff(const Component& host);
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
    void Show(TweenState& tween, double position); // where it belongs at that time since its making
    void ShowParts(TweenState& sequence, double position);
    void ChangeRound(TweenState& sequence, int round);
    void End(TweenState& tween);
    void Call(TweenState& tween, TweenCall::When when);
    void FreeEnded();

    Reused<TweenState> _states;
    std::vector<TweenState*> _all, _ended;
};

extern TweenList& tweens;

// complete: jumps to its end, and calls. How many there were.
template <class F> int TweenList::KillThose(F isMeant, bool complete) {
    int killed = 0;
    for (size_t i = 0, count = _all.size(); i < count; ++i) { // those made by the calls go on
        if (!_all[i]->Number || !isMeant(*_all[i])) continue;
        Kill(*_all[i], complete);
        ++killed;
    }
    return killed;
}

} // namespace Vantor::Platform
