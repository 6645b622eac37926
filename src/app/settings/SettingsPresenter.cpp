#include "app/settings/SettingsPresenter.h"

#include "app/settings/UISettingsButton.h"
#include "core/persistence/StateServices.h"
#include "core/time/GameTimeService.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "online/auth/AuthenticationService.h"
#include "online/cloud/CloudAutoSaveService.h"
#include "online/cloud/CloudService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

#include <string>
#include <tuple>
#include <utility>

namespace Vantor {

static SettingsState& Saved() { return Services::Get<BootStateService>().GetBootState().SettingsState; }

void SettingsPresenter::OnStart() {
    HapticManager::SetEnabled(Saved().VibrationOn);
    UISystem::Get<UISettingsButton>().Clicked.Subscribe(*this, &SettingsPresenter::OnSettingButtonClicked);
    _view = UISystem::Get<UISettingsView>();
    _view->CloseButtonClicked.Subscribe(*this, &SettingsPresenter::OnCloseButtonClicked);
    _view->SoundButtonClicked.Subscribe(*this, &SettingsPresenter::OnSoundButtonClicked);
    _view->VibrationButtonClicked.Subscribe(*this, &SettingsPresenter::OnVibrationButtonClicked);
    _view->AuthButtonClicked.Subscribe(*this, &SettingsPresenter::OnAuthButtonClicked);
    _view->OtherGameButtonClicked.Subscribe(*this, [this] { StartTask(ChooseGameAgainAsync(_cancellation.Token())); });
}

void SettingsPresenter::SetNames(std::vector<std::string> qualityNames, std::vector<std::string> fpsNames) {
    _model.QualityList = std::move(qualityNames);
    _model.FpsNames = std::move(fpsNames);
}

void SettingsPresenter::SetQualityModel(int qualityIndex, int fpsIndex) {
    _model.QualityIndex = qualityIndex;
    _model.FpsIndex = fpsIndex;
}

void SettingsPresenter::OnSettingButtonClicked() {
    SetGameBehindVisible(false);
    Services::Get<CloudAutoSaveService>().LookSoon();
    RefreshView();
    _view->Show();
    _watching = StartRoutine(WatchAccountRoutine());
}

// Says when the account can be reached again, and when it has received what was earned last. Comparing the game with the account's
// copy is slow, so it is done only after one of the two has changed.
Routine SettingsPresenter::WatchAccountRoutine() {
    auto state = [] {
        const auto& cloud = Services::Get<CloudService>();
        return std::tuple(cloud.SaveResolved(), cloud.SeenCopy(), std::string(SavedGame().CloudState.Revision));
    };
    for (auto shown = state();; co_await Seconds(0.3f, TimeKind::Real))
        if (auto now = state(); std::exchange(shown, now) != now) RefreshView();
}

void SettingsPresenter::OnCloseButtonClicked() {
    _watching.Stop();
    SetGameBehindVisible(true);
    _view->Hide();
}

void SettingsPresenter::SetGameBehindVisible(bool isVisible) {
    _hiddenOverheads = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(isVisible);
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    isVisible ? hud.StopTemporaryInvisibility(true) : hud.StartTemporaryInvisibility(true);
    Services::Get<GameTimeService>().SetPausedBy(*this, !isVisible);
}

void SettingsPresenter::OnSoundButtonClicked() {
    bool isOn = Saved().SoundOn = !Saved().SoundOn;
    RefreshView();
    auto& sounds = Services::Get<SoundService>();
    sounds.SetMuted(!isOn);
    if (isOn) sounds.PlayButtonPress();
}

void SettingsPresenter::OnVibrationButtonClicked() {
    bool isOn = Saved().VibrationOn = !Saved().VibrationOn;
    RefreshView();
    HapticManager::SetEnabled(isOn);
    if (isOn) HapticManager::ForceHaptic(Haptic::LightImpact);
}

void SettingsPresenter::OnAuthButtonClicked() {
    if (!_model.SignedIn) StartTask(SignInAsync(_cancellation.Token()));
}

Task<> SettingsPresenter::SignInAsync(CancellationToken token) {
    _view->SetLoadingEnabled(true);
    auto& authentication = Services::Get<AuthenticationService>();
    TaskResult result = co_await authentication.SettingsSignIn(UISystem::Get<UICloudResolveView>(), token);
    if (result == TaskResult::Success) {
        _model.PlayerId = authentication.GetPlayerId();
        Services::Get<CloudAutoSaveService>().SendSoon();
    } else {
        _view->ShowErrorMessage(WordsFor(result));
    }
    RefreshView();
    _view->SetLoadingEnabled(false);
}

Task<> SettingsPresenter::ChooseGameAgainAsync(CancellationToken token) {
    TaskResult result = co_await Services::Get<CloudService>().ChooseAgain(UISystem::Get<UICloudResolveView>(), false, token);
    if (result != TaskResult::Success) _view->ShowErrorMessage(WordsFor(result));
}

void SettingsPresenter::RefreshView() {
    _model.SoundOn = Saved().SoundOn;
    _model.VibrationOn = Saved().VibrationOn;
    const auto& cloud = Services::Get<CloudService>();
    _model.SignedIn = cloud.SaveResolved();
    _model.Standing = cloud.Standing();
    _model.HasToChoose = cloud.IsPutOff();
    _model.IsOutOfTouch = !_model.SignedIn && Services::Get<AuthenticationService>().RemembersPlayer();
    _model.HasOtherGame = cloud.HasPutAside();
    _view->SetModel(_model);
}

} // namespace Vantor
