#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <span>

namespace Vantor::Platform {

// The combined effect of the AlphaGroups and Masks above a widget.
struct Surroundings {
    explicit Surroundings(const Object& widget); // its own group counts, its own mask does not

    float Alpha = 1;
    bool IsInteractable = true, BlocksPointer = true;

    // A clipping plane in world space. Points behind it are hidden.
    struct Side {
        Vector3 Normal;
        float Distance = 0;
    };

    std::span<const Side> Cuts; // valid until the next Surroundings is constructed

    bool Hides(Vector3 point) const;
};

} // namespace Vantor::Platform
