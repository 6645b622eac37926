#pragma once

#include "platform/base/Event.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UICloudResolveView.h"
#include "ui/widgets/UIPopUpNotificator.h"

#include <string_view>
#include <vector>

namespace Vantor {

// The progress bar of the loading screen.
class UILoadingScreenProgress final : public Component {
public:
    float CurrentProgress() const { return _currentProgress; } // 0 to 1

    void SetProgress(float progress);
    void AnimateProgress(float toProgress, float duration); // from the current value, in real time; replaces a running animation

    static void Describe(Describer<UILoadingScreenProgress>& type) { type.Fields<&UILoadingScreenProgress::_progress>(); }

private:
    Ref<Image> _progress; // filled
    float _currentProgress = 0;
    Tween _currentTween;
};

// Covers the screen while the game starts or changes level, with a progress bar or two buttons. It belongs to the app, not to a level.
class UILoadingView final : public Component {
public:
    Event<> PlayButtonClicked, SignInButtonClicked;

    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    void ShowLoading(); // shows the progress bar
    void ShowButtons();
    void SetSignInLoading(bool value); // blocks the buttons while signing in; not used in this city
    void ShowErrorMessage(std::string_view message);

    UILoadingScreenProgress& LoadingScreenProgress() const { return *_loadingScreenProgress; }

    UICloudResolveView& CloudResolveView() const { return *_cloudResolveView; } // for a sign-in during the start; not used in this city

    void OnPrepared() override;

    static void Describe(Describer<UILoadingView>& type) {
        type.Fields<&UILoadingView::_buttonsContainer, &UILoadingView::_playButton, &UILoadingView::_signInButton,
            &UILoadingView::_signInLoadingSpinner, &UILoadingView::_notificator, &UILoadingView::_loadingScreenProgress,
            &UILoadingView::_cloudResolveView>();
        type.Optional<&UILoadingView::_objectsToHideOnLoading>();
    }

private:
    void ShowParts(bool isLoading);

    Ref<Object> _buttonsContainer;
    Ref<UIButton> _playButton, _signInButton;
    std::vector<Ref<Object>> _objectsToHideOnLoading; // hidden while signing in
    Ref<Object> _signInLoadingSpinner;
    Ref<UIPopUpNotificator> _notificator;
    Ref<UILoadingScreenProgress> _loadingScreenProgress;
    Ref<UICloudResolveView> _cloudResolveView;
};

} // namespace Vantor
