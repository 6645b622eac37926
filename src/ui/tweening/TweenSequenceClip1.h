#pragma once

#include "ui/tweening/TweenElement.h"

#include <string>
#include <vector>

namespace Vantor {

// An animation of a view, written once for all views of its kind: steps that begin together, each after its own delay.
struct TweenSequenceClip1 {
    std::string Id;
    std::vector<OneOf<ITweenElement>> TweenElements;

    struct Played {
        Tween First, Last; // the last tween without a delay; the tween that ends last
    };

    Played Play(const TweenBindCollection& binds) const;
    void PlayImmediately(const TweenBindCollection& binds) const;
    void RewindImmediately(const TweenBindCollection& binds) const;
    void Kill(const TweenBindCollection& binds, bool complete) const;
};

} // namespace Vantor
