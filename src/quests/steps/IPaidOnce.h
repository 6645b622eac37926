#pragma once

#include "core/persistence/StateServices.h"

#include <string>
#include <string_view>

namespace Vantor {

// A step in which the player pays for something, or is given something. The saved game remembers it at once: a quest that begins anew after
// a restart neither asks nor pays for it again, and does not repeat the steps before it.
struct IPaidOnce {
    virtual ~IPaidOnce() = default;
    virtual std::string_view PaymentId() const = 0; // in the saved game; no other step may have it

    bool IsPaid() const { return SavedGame().OneTimeSegmentState.CompletedIds.Contains(PaymentId()); }

    void SetPaid() { SavedGame().OneTimeSegmentState.CompletedIds.Add(std::string(PaymentId())); }
};

// A fight of a quest. The saved game remembers a victory, so a quest that begins anew goes on with what comes after it.
struct IWinnable {
    virtual ~IWinnable() = default;
    virtual bool IsWon() const = 0; // the step then ends at once
};

// A step that leaves something on the player which later steps show. A quest that goes on with a paid step puts it back.
struct ILeavesOnPlayer {
    virtual ~ILeavesOnPlayer() = default;
    virtual void PutBack() = 0; // does nothing if it is still there
};

// A step that goes on for some seconds after the player has its reward. If it is the quest's last one, the quest is passed from there on.
struct IRewarding {
    virtual ~IRewarding() = default;
    virtual bool IsRewarded() const = 0;
};

} // namespace Vantor
