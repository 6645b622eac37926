#pragma once

#include "core/Core.h"

namespace Vantor {

// A view that moves out of the way while a banner ad is shown.
struct IBannerAreaHandler {
    virtual ~IBannerAreaHandler() = default;
    virtual void Enable(float bottomY) = 0; // canvas units above its normal place
    virtual void Disable() = 0;
};

} // namespace Vantor
