#pragma once

#include "core/Core.h"

#include <optional>

namespace Vantor {

// Tells its owner whether the player has died and been revived since the monitor was created. Destroy it to stop monitoring.
class ReviveResultMonitor final : public Owner {
public:
    bool HasResult() const { return _isReviveAccepted.has_value(); }

    bool IsReviveAccepted() const { // true: revived on the spot; not used in this city
        if (!HasResult()) throw InvalidOperation("Nobody was revived yet");
        return *_isReviveAccepted;
    }

    void SetReviveAccepted(bool isAccepted) { _isReviveAccepted = isAccepted; }

private:
    std::optional<bool> _isReviveAccepted;
};

} // namespace Vantor
