#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <memory>

namespace Vantor::Platform {

// How a change runs from start to end. In: slow at first; Out: slow at the end.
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

// strength: the overshoot of the back eases (0 is the usual tenth), or the amplitude of the elastic ones (at least 1).
// period: of the elastic swings, as a fraction of the duration (0 is the usual one).
float Eased(Ease ease, float fraction, float strength = 0, float period = 0);

// An ease with its settings, or a curve drawn by hand.
struct Easing {
    Ease Kind = Ease::Default;
    float Strength = 0, Period = 0;
    std::shared_ptr<const Curve> Drawn;

    float At(float fraction) const { return Drawn ? Drawn->At(fraction * Drawn->EndTime()) : Eased(Kind, fraction, Strength, Period); }
};

} // namespace Vantor::Platform
