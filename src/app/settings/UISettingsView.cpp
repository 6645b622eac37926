/*
 * Turns the window's button clicks into events and draws a SettingsModel onto its widgets. It
 * decides nothing itself: a click only raises an event, and the switches change when the presenter
 * calls SetModel with new values.
 */
#include "app/settings/UISettingsView.h"

#include "core/utility/StringConstants.h"
#include "platform/base/Text.h"

namespace Vantor {

void UISettingsView::OnPrepared() {
    // The close button and the background one raise the same event, so the presenter has a single
    // way to close.
    for (const Ref<Button>& button : {_closeButton, _closeBackgroundButton})
        button->Clicked.Subscribe(*this, [this] { CloseButtonClicked.Raise(); });
    _soundButton->Clicked.Subscribe(*this, [this] { SoundButtonClicked.Raise(); });
    _vibrationButton->Clicked.Subscribe(*this, [this] { VibrationButtonClicked.Raise(); });
    _authButton->Clicked.Subscribe(*this, [this] { AuthButtonClicked.Raise(); });
}

void UISettingsView::SetModel(const SettingsModel& model) {
    ShowSwitch(*_soundButton, model.SoundOn);
    ShowSwitch(*_vibrationButton, model.VibrationOn);
    // Runs on every SetModel, so both lists return to the model's indices. Init itself doesn't
    // call the callback; only an arrow press does.
    _qualityWidget->Init(model.QualityList, model.QualityIndex, [this](int index) { QualityChanged.Raise(index); });
    _fpsWidget->Init(model.FpsNames, model.FpsIndex, [this](int index) { FpsChanged.Raise(index); });
    _signInContainer->SetActive(!model.SignedIn);
    _signOutContainer->SetActive(model.SignedIn);
    _playerIdText->SetText(Format(StringConstants::PlayerId, model.PlayerId));
    _playerIdText->SetActive(!model.PlayerId.empty());
}

void UISettingsView::SetLoadingEnabled(bool value) {
    _authButton->SetInteractable(!value);
    _signInText->SetActive(!value);
    _loadingSpinner->SetActive(value);
}

void UISettingsView::ShowErrorMessage(std::string_view message) { _notificator->ShowMessage(_authButton->GetObject().Position(), message); }

void UISettingsView::ShowSwitch(const UIButton& button, bool isOn) const {
    button.GetObject().Get<Image>().SetSprite(isOn ? _onSprite : _offSprite);
    // Includes inactive objects, so the label is found even while it is switched off.
    button.GetObject().GetDown<Label>(Inactive::Include).SetText(isOn ? _onWord : _offWord);
}

} // namespace Vantor
