/*
 * Fades a drag hint in and out while its finger and text loop. Showing starts the loops, and the
 * end of the fade-out resets them to the state saved at preparation.
 */
#include "ui/widgets/UIDragTooltip.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UIDragTooltip::OnPrepared() {
    _fingerLocalPositionBackup = _finger->GetObject().LocalPosition();
    _dragTextColorBackup = _dragText->GetColor();
}

void UIDragTooltip::OnCreated() {
    _canvasGroup->SetAlpha(0);
    // Calls the base directly, since this class's own version would fade out first.
    Component::SetActive(false);
}

void UIDragTooltip::SetActive(bool isActive) {
    // Also stops a pending fade-out, whose end would reset the hint just shown again.
    KillTweens(*_canvasGroup);
    if (!isActive) {
        FadeTo(*_canvasGroup, 0, 0.3f).OnComplete(*this, [this] { Reset(); });
        return;
    }
    Component::SetActive(true);
    FadeTo(*_canvasGroup, 1, 1);
    // If shown again during the fade-out, the finger is still moving and goes on without a jump.
    if (!IsTweening(_finger->GetObject())) {
        std::vector<Vector3> path;
        for (const auto& point : _pathObjects) path.push_back(point->GetObject().Position());
        MoveAlong(*_finger, path, _fingerAnimationTime, true).With(Ease::Linear).Looped(-1);
    }
    if (!IsTweening(*_dragText)) FadeTo(*_dragText, _textOpacity, _textAnimationTime).Looped(-1, Loop::BackAndForth);
}

void UIDragTooltip::Reset() {
    Component::SetActive(false);
    KillTweens(_finger->GetObject());
    _finger->GetObject().SetLocalPosition(_fingerLocalPositionBackup);
    KillTweens(*_dragText);
    _dragText->SetColor(_dragTextColorBackup);
}

} // namespace Vantor
