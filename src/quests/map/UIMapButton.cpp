/*
 * Animates the map button's introduction to the player and wraps the button for the HUD. The start
 * routine flies it in from an anchor with presses disabled, and the completion routine enables
 * them and waits for one, so they must run in that order. The moves and scalings return to a rest
 * pose recorded once in OnPrepared.
 */
#include "quests/map/UIMapButton.h"

#include "core/services/Services.h"
#include "hud/buttons/PressFeedback.h"
#include "platform/tweens/Movement.h"
#include "ui/widgets/ShowHideController.h"

namespace Vantor {

void UIMapButton::OnPrepared() {
    // Recorded before anything moves the root; a later reading could catch it in the middle of a
    // tween.
    _moveRootAnchoredPositionBackup = _moveRoot->AnchoredPosition();
    _moveRootLocalPositionBackup = _moveRoot->GetObject().LocalPosition();
    _moveRootLocalScaleBackup = _moveRoot->GetObject().LocalScale();
    _button->Clicked.Subscribe(*this, [this] { Click.Raise(); });
    _focusView->Init();
    SetTapHintVisible(false);
    _tutorialCircleImage->SetActive(false);
}

void UIMapButton::Bounce(float duration) {
    KillTweens(_moveRoot->GetObject());
    // Starts from the recorded scale and not the current one, so bounces in quick succession don't
    // add up: each begins at 1.4 times the rest size.
    _moveRoot->GetObject().SetLocalScale(_moveRootLocalScaleBackup * 1.4f);
    ScaleTo(*_moveRoot, _moveRootLocalScaleBackup, duration).With(Ease::OutElastic, 0.2f, 0.4f);
}

Routine UIMapButton::StartTutorialRoutine() {
    constexpr float ringTime = 0.8f, returnTime = 0.4f; // s
    Object &moved = _moveRoot->GetObject(), &ring = _tutorialCircleImage->GetObject();
    // Stays disabled when this routine ends; CompleteTutorialRoutine enables it again.
    _button->SetEnabled(false);
    _focusView->Focus(Rectangle::Of(*_button));
    KillTweens(moved, {}, true);
    moved.SetPosition(_showStartAnchor->GetObject().Position());
    moved.SetLocalScale(_moveRootLocalScaleBackup * 0.1f);
    co_await ScaleTo(moved, _moveRootLocalScaleBackup * 2.5f, 0.7f).With(Ease::OutBack);

    ring.SetActive(true);
    // Not awaited: the blink runs beside the ring, and both last 0.8 s.
    TutorialBlink(ringTime);
    co_await Sequence(ring)
        .Append(FadeTo(*_tutorialCircleImage, 0, ringTime).With(Ease::OutCubic))
        .Join(ScaleTo(ring, 2, ringTime).With(Ease::OutCubic));
    ring.SetActive(false);
    co_await Seconds(0.3f, TimeKind::Real); // a window that was just opening has stopped game time

    co_await Sequence(moved)
        .Append(SlideTo(*_moveRoot, _moveRootAnchoredPositionBackup, returnTime).With(Ease::InBack))
        .Join(ScaleTo(moved, _moveRootLocalScaleBackup, returnTime).With(Ease::InExpo));
}

void UIMapButton::TutorialBlink(float duration) {
    Image& image = *_tutorialBlinkImage;
    Sequence(image)
        .Append(TintTo(image, _tutorialBlinkColor, duration / 2).With(Ease::OutQuad))
        .Append(TintTo(image, image.GetColor(), duration / 2).With(Ease::InQuad));
}

Routine UIMapButton::CompleteTutorialRoutine() {
    SetTapHintVisible(true);
    _button->SetEnabled(true);
    co_await WaitClickButton(_button);
    EndTutorial();
}

void UIMapButton::EndTutorial() {
    SetTapHintVisible(false);
    _focusView->StopAll();
}

Vector3 UIMapButton::GetTutorialReturnDirection() const {
    // Worked out from the recorded position, so the direction is right even while the button is
    // away from home.
    Vector3 home = _moveRoot->GetObject().Parent()->PointToWorld(_moveRootLocalPositionBackup);
    return Normalize(home - _showStartAnchor->GetObject().Position());
}

void UIMapButtonView::OnCreated() {
    // The button stays hidden until something activates it, as StartTutorialRoutine does before
    // the fly-in.
    SetActive(false);
    _notification->SetActive(false);
    _mapButton->Click.Subscribe(*this, [this] {
        Click.Raise();
        PlayPressFeedback();
    });
}

void UIMapButtonView::SetNotification(bool isShown) {
    _notification->SetActive(isShown);
    _mapButton->GetButton().SetAutoScale(isShown);
}

Routine UIMapButtonView::StartTutorialRoutine() {
    SetActive(true);
    co_await _mapButton->StartTutorialRoutine();
}

} // namespace Vantor
