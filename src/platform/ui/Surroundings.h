#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <span>

namespace Vantor::Platform {

// What the groups and masks above a widget make of it.
struct Surroundings {
    explicit Surroundings(const Object& widget); // its own group counts, its own mask does not

    float Alpha = 1;
    bool IsInteractable = true, BlocksPointer = true;

    // In the world: what is cut away lies behind one of them.
    struct Side {
        Vector3 Normal;
        float Distance = 0;
    };

    std::span<const Side> Cuts; // good until the next one is made

    bool Hides(Vector3 point) const;
};

} // namespace Vantor::Platform
