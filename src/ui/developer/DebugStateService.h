#pragma once

#include "core/services/Services.h"

#include <utility>

namespace Vantor {

// Switches that developers may set in a running level. All of them are off again in the next level.
class DebugStateService final : public Owner, public IService {
public:
    bool IsPlayerBlockingDamage = false;
    bool DoesPlayerHaveInfiniteAmmo = false;
    bool IsLongCharacterDeathEnabled = false; // a ragdoll falls for 40 s instead of 4 s

    void RaiseSkip() { _shouldSkip = true; }

    bool FlushSkip() { return std::exchange(_shouldSkip, false); } // true once for each RaiseSkip; not used in this city

private:
    bool _shouldSkip = false;
};

} // namespace Vantor
