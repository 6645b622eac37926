/*
 * Connects the settings window to the saved settings, the sound and haptic services and the
 * sign-in. The view raises events, the handlers change the saved state or a service, and
 * RefreshView copies the result into the model and hands all of it to the view. The quality and
 * frame rate choices come from outside through SetNames and SetQualityModel, and wait in the model
 * until the next refresh.
 */
#include "app/settings/SettingsPresenter.h"

#include "core/persistence/StateServices.h"
#include "core/time/GameTimeService.h"
#include "hud/buttons/UISettingsButton.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "online/auth/AuthenticationService.h"
#include "online/cloud/CloudService.h"
#include "platform/data/Enums.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Returns a reference into the boot state, so that assigning through it changes the saved settings
// themselves.
static SettingsState& Saved() { return Services::Get<BootStateService>().GetBootState().SettingsState; }

void SettingsPresenter::OnStart() {
    // Applies the saved choice at the start, because the click handler calls SetEnabled only when
    // the switch is pressed.
    HapticManager::SetEnabled(Saved().VibrationOn);
    UISystem::Get<UISettingsButton>().Clicked.Subscribe(*this, &SettingsPresenter::OnSettingButtonClicked);
    _view = UISystem::Get<UISettingsView>();
    _view->CloseButtonClicked.Subscribe(*this, &SettingsPresenter::OnCloseButtonClicked);
    _view->SoundButtonClicked.Subscribe(*this, &SettingsPresenter::OnSoundButtonClicked);
    _view->VibrationButtonClicked.Subscribe(*this, &SettingsPresenter::OnVibrationButtonClicked);
    _view->AuthButtonClicked.Subscribe(*this, &SettingsPresenter::OnAuthButtonClicked);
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
    RefreshView();
    _view->Show();
}

void SettingsPresenter::OnCloseButtonClicked() {
    SetGameBehindVisible(true);
    _view->Hide();
}

void SettingsPresenter::SetGameBehindVisible(bool isVisible) {
    // The returned Undo is kept in a member, as a temporary would end at once.
    _hiddenOverheads = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(isVisible);
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    isVisible ? hud.StopTemporaryInvisibility(true) : hud.StartTemporaryInvisibility(true);
    // Replacing the held Undo with an empty one ends the pause, so opening and closing need no
    // separate flag.
    _pause = isVisible ? Undo() : Services::Get<GameTimeService>().Pause();
}

void SettingsPresenter::OnSoundButtonClicked() {
    // Flips the saved value and keeps the new one: with sound on, both SoundOn and isOn become
    // false.
    bool isOn = Saved().SoundOn = !Saved().SoundOn;
    RefreshView();
    auto& sounds = Services::Get<SoundService>();
    sounds.SetMuted(!isOn);
    // Comes after SetMuted, since the press that turns sound on should already be heard.
    if (isOn) sounds.PlayButtonPress();
}

void SettingsPresenter::OnVibrationButtonClicked() {
    bool isOn = Saved().VibrationOn = !Saved().VibrationOn;
    RefreshView();
    HapticManager::SetEnabled(isOn);
    // Gives a sample of the vibration, which needs haptics enabled by the line before.
    if (isOn) HapticManager::ForceHaptic(Haptic::LightImpact);
}

void SettingsPresenter::OnAuthButtonClicked() {
    // Uses the sign-in state of the last refresh. Once signed in, a click does nothing.
    if (!_model.SignedIn) StartTask(SignInAsync(_cancellation.Token()));
}

Task<> SettingsPresenter::SignInAsync(CancellationToken token) {
    _view->SetLoadingEnabled(true);
    auto& authentication = Services::Get<AuthenticationService>();
    TaskResult result = co_await authentication.SettingsSignIn(UISystem::Get<UICloudResolveView>(), token);
    // The player id stays in the model, so later refreshes still show it. A failed attempt leaves
    // the id as it was and shows the name of the result.
    if (result == TaskResult::Success)
        _model.PlayerId = authentication.GetPlayerId();
    else
        _view->ShowErrorMessage(NameOf(result));
    // Reads the sign-in state again, which swaps the sign-in and signed-in containers before the
    // button is enabled.
    RefreshView();
    _view->SetLoadingEnabled(false);
}

void SettingsPresenter::RefreshView() {
    _model.SoundOn = Saved().SoundOn;
    _model.VibrationOn = Saved().VibrationOn;
    _model.SignedIn = Services::Get<CloudService>().SaveResolved();
    _view->SetModel(_model);
}

} // namespace Vantor
