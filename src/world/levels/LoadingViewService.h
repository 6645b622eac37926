#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/levels/LoadingPresenter.h"

namespace Vantor {

// The full-screen covers that outlive every level: the black screen, the cinematic stripes and the loading screen.
class LoadingViewService final : public Owner, public IService, public IAwake {
public:
    LoadingViewService(Image& blackScreen, Object& cinematicStripes, UILoadingView& loadingView)
        : _blackScreen(blackScreen), _cinematicStripes(cinematicStripes), _loadingPresenter(loadingView) {}

    void OnAwake() override; // the game starts behind the black screen

    LoadingPresenter& GetLoadingPresenter() { return _loadingPresenter; }

    void ShowProgress(float seconds); // for a load that is expected to take that long
    void ShowError(std::string_view reason); // after a failed load or start

    Routine ShowBlackScreenRoutine(); // waits until the screen is black
    Routine HideBlackScreenRoutine(); // waits until the fade begins

    void SetBlackScreenActiveAnimated(bool isActive) { CreateBlackScreenActivationTween(isActive); }

    void SetBlackScreenActiveImmediately(bool isActive);

    bool IsBlackScreenActive() const { return _blackScreen->IsActiveSelf(); } // also while it fades

    void SetCinematicStripesActive(bool isActive) { _cinematicStripes->SetActive(isActive); }

private:
    Tween CreateBlackScreenActivationTween(bool isActive);

    Ref<Image> _blackScreen;
    Ref<Object> _cinematicStripes;
    LoadingPresenter _loadingPresenter;
};

} // namespace Vantor
