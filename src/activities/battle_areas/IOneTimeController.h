#pragma once

#include "core/Core.h"

namespace Vantor {

// Plays one segment that the player does once: a fight, a race, a pick-up.
class IOneTimeController : public Owner {
public:
    virtual bool IsCompleted() const = 0;
    virtual Routine Run() = 0; // ends when the segment is done
    virtual void SetFarNavigationEnabled(bool isEnabled) = 0;
    virtual Routine Complete() = 0; // ends it early
};

} // namespace Vantor
