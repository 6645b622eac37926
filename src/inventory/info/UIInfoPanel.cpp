#include "inventory/info/UIInfoPanel.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UIInfoPanel::OnPrepared() {
    _closeButton->Clicked.Subscribe(*this, [this] { CloseClicked.Raise(); });
}

// A close that is still running would otherwise switch off a panel that has been opened again.
void UIInfoPanel::KillWindowTweens() {
    KillTweens(*_window);
    KillTweens(*_canvasGroup);
}

void UIInfoPanel::OpenInstantly() {
    KillWindowTweens();
    SetActive(true);
    _canvasGroup->SetAlpha(1);
    _canvasGroup->SetInteractable(true);
    _window->SetLocalScale(Vector3(1));
    EnableInteractivity(true);
}

void UIInfoPanel::Open() {
    OpenInstantly();
    EnableInteractivity(false);
    _canvasGroup->SetAlpha(0);
    _window->SetLocalScale(Vector3(_timing.OpenScale));
    ScaleTo(*_window, 1, _timing.OpenSeconds).With(Ease::OutBack).On(TimeKind::Real);
    FadeTo(*_canvasGroup, 1, _timing.OpenSeconds).On(TimeKind::Real).OnComplete(*this, [this] { EnableInteractivity(true); });
}

void UIInfoPanel::CloseWithAnimation() {
    KillWindowTweens();
    OnClosing();
    _canvasGroup->SetInteractable(false); // the inventory has refreshed and would miss further changes
    ScaleTo(*_window, _timing.CloseScale, _timing.CloseSeconds).With(Ease::InBack).On(TimeKind::Real).OnComplete(*this, [this] {
        SetActive(false);
    });
    FadeTo(*_canvasGroup, 0, _timing.FadeOutSeconds).On(TimeKind::Real);
}

void UIInfoPanel::CloseInstantly() {
    KillWindowTweens();
    OnClosing();
    SetActive(false);
}

} // namespace Vantor
