#pragma once

#include "core/Core.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

// A base for views that BannerPresenter lifts above the banner ad. The view's root must rest at (0, 0).
struct IBannerAreaHandler {
    virtual ~IBannerAreaHandler() = default;

    void Enable(float bottomY) { Rectangle::Of(dynamic_cast<Component&>(*this)).SetAnchoredPosition({0, bottomY}); } // canvas units

    void Disable() { Enable(0); }
};

} // namespace Vantor
