#pragma once

#include "core/services/Hooks.h"
#include "online/ads/IBannerService.h"
#include "ui/root/IBannerAreaHandler.h"

#include <vector>

namespace Vantor {

// Decides when the banner ad is on the screen, and moves the HUD's lowest views above it. A quest step switches it on.
class BannerPresenter final : public Owner, public IService, public IStart, public IUpdate, public IDestroy {
public:
    static constexpr float BottomYOffset = 185; // canvas units

    void Enable(); // for the rest of the level
    void SetEnableDebug(bool enable); // moves the views only

    void OnStart() override;
    void OnUpdate() override;
    void Destroy() override;

private:
    std::vector<Ref<IBannerAreaHandler>> _bannerAreas;
    Ref<IBannerService> _bannerService;
    Own<Owner> _diagnostic;
    bool _isEnabled = false, _isBannerActive = false;
};

} // namespace Vantor
