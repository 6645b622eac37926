#include "app/settings/UISettingsView.h"

#include "platform/base/Text.h"

namespace Vantor {

void UISettingsView::OnPrepared() {
    for (const Ref<Button>& button : {_closeButton, _closeBackgroundButton})
        button->Clicked.Subscribe(*this, [this] { CloseButtonClicked.Raise(); });
    _soundButton->Clicked.Subscribe(*this, [this] { SoundButtonClicked.Raise(); });
    _vibrationButton->Clicked.Subscribe(*this, [this] { VibrationButtonClicked.Raise(); });
    _authButton->Clicked.Subscribe(*this, [this] { AuthButtonClicked.Raise(); });
    _otherGameButton->Clicked.Subscribe(*this, [this] { OtherGameButtonClicked.Raise(); });
}

static std::string_view WordsFor(CloudStanding standing) {
    switch (standing) {
    case CloudStanding::Unknown: return "Asking your account...";
    case CloudStanding::Kept: return "Kept for all your phones";
    case CloudStanding::Unsent: return "Not sent yet: what you did last";
    case CloudStanding::OtherIsNewer: return "Your other phone's game loads when you play on";
    }
    return {};
}

void UISettingsView::SetModel(const SettingsModel& model) {
    ShowSwitch(*_soundButton, model.SoundOn);
    ShowSwitch(*_vibrationButton, model.VibrationOn);
    _qualityWidget->Init(model.QualityList, model.QualityIndex, [this](int index) { QualityChanged.Raise(index); });
    _fpsWidget->Init(model.FpsNames, model.FpsIndex, [this](int index) { FpsChanged.Raise(index); });
    _otherGameButton->SetActive(model.HasOtherGame);
    _signInContainer->SetActive(!model.SignedIn);
    _signOutContainer->SetActive(model.SignedIn);
    _signInText->SetText(model.HasToChoose ? "CHOOSE" : model.IsOutOfTouch ? "TRY AGAIN" : "SIGN IN");
    _signInHint->SetText(model.HasToChoose    ? "Which game goes on?"
                         : model.IsOutOfTouch ? "Signed in, but not up to date"
                                              : "Your game on all your phones");
    _signedInHint->SetText(WordsFor(model.Standing));
    _playerIdText->SetText(Format("ID: {0}", model.PlayerId));
    _playerIdText->SetActive(!model.PlayerId.empty());
}

void UISettingsView::SetLoadingEnabled(bool value) {
    _authButton->SetInteractable(!value);
    _otherGameButton->SetInteractable(!value); // both can open the choice between two games
    _signInText->SetActive(!value);
    _loadingSpinner->SetActive(value);
}

void UISettingsView::ShowErrorMessage(std::string_view message) { _notificator->ShowMessage(_authButton->GetObject().Position(), message); }

void UISettingsView::ShowSwitch(const UIButton& button, bool isOn) const {
    button.GetObject().Get<Image>().SetSprite(isOn ? _onSprite : _offSprite);
    button.GetObject().GetDown<Label>(Inactive::Include).SetText(isOn ? "ON" : "OFF");
}

} // namespace Vantor
