#pragma once

#include "app/scenes/LoadingPresenter.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// What covers the whole screen and outlives every level: the black screen, the stripes of the cinema, the loading screen.
class LoadingViewService final : public Owner, public IService, public IAwake {
public:
    LoadingViewService(Image& blackScreen, Object& cinematicStripes, UILoadingView& loadingView)
        : _blackScreen(blackScreen), _cinematicStripes(cinematicStripes), _loadingPresenter(loadingView) {}

    void OnAwake() override; // the game starts covered

    LoadingPresenter& GetLoadingPresenter() { return _loadingPresenter; }

    void ShowProgress(float seconds); // of a load that is expected to take so long
    void ShowError(); // the load has failed: nothing else comes up

    Routine ShowBlackScreenRoutine(); // until all is black
    Routine HideBlackScreenRoutine(); // until it begins to fade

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
