/*
 * Animates loading spinners and shifts widgets away from screen edges. The spinners run as endless
 * tweens that start and stop with enabling or with SetSpinning, and the button passes its clicks
 * on as its own event. The notch margin instead compares the canvas's aspect each frame and moves
 * its widget only by the difference.
 */
#include "ui/widgets/LoadingWidgets.h"

#include "platform/tweens/Movement.h"
#include "platform/ui/Canvas.h"

#include <string_view>
#include <utility>

namespace Vantor {

constexpr std::string_view SpinnerId = "UILoadingFillSpinnerView";

void UILoadingFillSpinnerView::OnEnabled() {
    _image->SetFilled(1);
    _image->SetDirection(FillFrom::CounterClockwise);
    _image->GetObject().SetLocalRotation({});
    // Each round flips the fill direction twice, so the next begins counterclockwise again. It
    // lasts 2 seconds, as does the full turn below.
    Sequence(*this)
        .Append(FillTo(*_image, 0, 1).With(Ease::OutQuad))
        .Call(*this, [this] { FlipDirection(); })
        .Append(FillTo(*_image, 1, 1).With(Ease::InQuad))
        .Call(*this, [this] { FlipDirection(); })
        .Looped(-1)
        .Named(SpinnerId);
    Sequence(*this).Append(TurnLocalTo(*_image, {0, 0, -360}, 2, Turn::AddLocal).With(Ease::Linear)).Looped(-1).Named(SpinnerId);
}

void UILoadingFillSpinnerView::FlipDirection() {
    bool wasClockwise = _image->Direction() == FillFrom::Clockwise;
    _image->SetDirection(wasClockwise ? FillFrom::CounterClockwise : FillFrom::Clockwise);
}

void UILoadingFillSpinnerView::OnDisabled() { KillTweens(*this, SpinnerId); }

void UILoadingRotateSpinnerView::OnPrepared() { _rotationBackup = _rotateRoot->GetObject().LocalRotation(); }

void UILoadingRotateSpinnerView::SetSpinning(bool shouldSpin) {
    Object& root = _rotateRoot->GetObject();
    // The running tween itself serves as the on/off state, so repeated calls change nothing.
    // Another tween on this root would be mistaken for spinning.
    if (shouldSpin == IsTweening(root)) return;
    if (shouldSpin) {
        TurnLocalTo(root, {0, 0, 360}, 0.5f, Turn::AddLocal).Looped(-1).BoundTo(*this);
    } else {
        KillTweens(root);
        root.SetLocalRotation(_rotationBackup);
    }
}

void UILoadingButton::OnPrepared() {
    _button->Clicked.Subscribe(*this, [this] { Click.Raise(*this); });
}

constexpr float TopEdge = 75; // canvas units

void UIManualSafeArea::OnStarted() {
    auto& place = Rectangle::Of(*this);
    place.SetInset(Edge::Bottom, 0, -TopEdge);
    place.SetAnchors({0, 0}, {1, 1});
}

void UINotchMargin::OnFrame() {
    constexpr float withoutNotch = 16 / 9.0f, withNotch = 19.5f / 9, notch = 75; // aspects; canvas units beyond the usual distance
    Vector2 screen = Canvas::Of(*GetObject().Parent())->Size(); // its own canvas, if any, only lifts it above a dimmer
    // An aspect of 18 / 9 = 2 lies about 0.57 of the way from 1.78 to 2.17, which gives about 43
    // units.
    float margin = Clamp01((screen.x / screen.y - withoutNotch) / (withNotch - withoutNotch)) * notch;
    float change = margin - std::exchange(_margin, margin);
    if (change == 0) return;
    auto& place = Rectangle::Of(*this);
    if (place.AnchorMin().x != place.AnchorMax().x) return;
    // The factor is 1 at a left anchor, 0 in the middle and -1 at the right, so edge widgets move
    // inwards.
    place.SetAnchoredPosition(place.AnchoredPosition() + Vector2((1 - 2 * place.AnchorMin().x) * change, 0));
}

} // namespace Vantor
