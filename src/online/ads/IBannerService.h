#pragma once

#include "core/services/Services.h"
#include "platform/time/Task.h"

namespace Vantor {

// A strip along the lower edge of the screen.
class IBannerService : public IService {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0; // it is hidden until wanted
    virtual void SetBannerActive(bool isActive) = 0;
};

class IAdsDebugService : public IService {
public:
    virtual void ShowDebuggerIfPossible() = 0; // the ad network's own test panel
};

} // namespace Vantor
