#pragma once

#include "core/Core.h"

namespace Vantor {

// A step before, during or after a camera presentation. Commands in a list run one after another.
struct IPresentationCommand : Owner {
    virtual Routine Execute() const = 0;
};

} // namespace Vantor
