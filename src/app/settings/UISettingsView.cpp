#include "app/settings/UISettingsView.h"

namespace Vantor {

void UISettingsView::OnPrepared() {
    for (const Ref<Button>& button : {_closeButton, _closeBackgroundButton})
        button->Clicked.Subscribe(*this, [this] { CloseButtonClicked.Raise(); });
    _soundButton->Clicked.Subscribe(*this, [this] { SoundButtonClicked.Raise(); });
    _vibrationButton->Clicked.Subscribe(*this, [this] { VibrationButtonClicked.Raise(); });
}

void UISettingsView::SetModel(const SettingsModel& model) {
    ShowSwitch(*_soundButton, model.SoundOn);
    ShowSwitch(*_vibrationButton, model.VibrationOn);
    _qualityWidget->Init(model.QualityList, model.QualityIndex, [this](int index) { QualityChanged.Raise(index); });
    _fpsWidget->Init(model.FpsNames, model.FpsIndex, [this](int index) { FpsChanged.Raise(index); });
}

void UISettingsView::ShowSwitch(const UIButton& button, bool isOn) const {
    button.GetObject().Get<Image>().SetSprite(isOn ? _onSprite : _offSprite);
    button.GetObject().GetDown<Label>(Inactive::Include).SetText(isOn ? "ON" : "OFF");
}

} // namespace Vantor
