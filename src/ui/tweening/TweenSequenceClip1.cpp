/*
 * Runs the steps of a clip in list order against the binds of one view. Playing, jumping and
 * rewinding first kill each step without completing it, so that no older tween of the step works
 * against the new values.
 */
#include "ui/tweening/TweenSequenceClip1.h"

namespace Vantor {

TweenSequenceClip1::Played TweenSequenceClip1::Play(const TweenBindCollection& binds) const {
    Played played;
    float latestEnd = 0;
    for (const auto& element : TweenElements) {
        element->Kill(binds, false);
        Tween tween = element->Play(binds);
        float delay = tween.Delay(), end = delay + tween.FullDuration();
        // The comparison is strict: with ends of 0.5, 0.8 and 0.8 the second tween stays Last. If
        // no end is above 0, Last stays an empty tween.
        if (end > latestEnd) {
            played.Last = tween;
            latestEnd = end;
        }
        if (delay <= 0) played.First = tween;
    }
    return played;
}

void TweenSequenceClip1::PlayImmediately(const TweenBindCollection& binds) const {
    for (const auto& element : TweenElements) {
        element->Kill(binds, false);
        element->PlayImmediately(binds);
    }
}

void TweenSequenceClip1::RewindImmediately(const TweenBindCollection& binds) const {
    for (const auto& element : TweenElements) {
        element->Kill(binds, false);
        element->RewindImmediately(binds);
    }
}

void TweenSequenceClip1::Kill(const TweenBindCollection& binds, bool complete) const {
    for (const auto& element : TweenElements) element->Kill(binds, complete);
}

} // namespace Vantor
