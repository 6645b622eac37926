#pragma once

#include "core/Core.h"

#include <optional>

namespace Vantor {

// For whoever has to know whether the player died meanwhile, and where he got up again. Given up by ending it.
class ReviveResultMonitor final : public Owner {
public:
    bool HasResult() const { return _isReviveAccepted.has_value(); }

    bool IsReviveAccepted() const { // true: he got up where he fell
        if (!HasResult()) throw InvalidOperation("Nobody was revived yet");
        return *_isReviveAccepted;
    }

    void SetReviveAccepted(bool isAccepted) { _isReviveAccepted = isAccepted; }

private:
    std::optional<bool> _isReviveAccepted;
};

} // namespace Vantor
