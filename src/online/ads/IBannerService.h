#pragma once

#include "core/services/Services.h"
#include "platform/time/Task.h"

namespace Vantor {

// Shows a banner ad along the lower edge of the screen.
class IBannerService : public IService {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0; // the banner starts hidden
    virtual void SetBannerActive(bool isActive) = 0;
    virtual bool NeedsRoom() const = 0; // false: no banner ever comes, and the HUD stays where it is
};

// Opens the ad network's diagnostics from the developer menu.
class IAdsDebugService : public IService {
public:
    virtual void ShowDebuggerIfPossible() = 0; // the ad network's own test panel
};

} // namespace Vantor
