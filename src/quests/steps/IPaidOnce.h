#pragma once

#include "core/persistence/StateServices.h"

#include <string>
#include <string_view>

namespace Vantor {

// A step in which the player pays for something. The saved game remembers the payment at once: a quest that begins anew after a restart
// neither asks for it again nor repeats the steps before it.
struct IPaidOnce {
    virtual ~IPaidOnce() = default;
    virtual std::string_view PaymentId() const = 0; // in the saved game

    bool IsPaid() const { return SavedGame().OneTimeSegmentState.CompletedIds.Contains(PaymentId()); }

    void SetPaid() { SavedGame().OneTimeSegmentState.CompletedIds.Add(std::string(PaymentId())); }
};

} // namespace Vantor
