/*
 * Shows chest progress by stretching the fill of each segment, and plays the shrink animation on
 * unlock. SetFill is the common path: whole counts and the tween both go through it, and GetFill
 * reads the same anchor back, so no separate progress value is stored.
 */
#include "quests/business/UILocalQuestChestProgressView.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

float UILocalQuestChestProgressView::GetFill(int index) const { return Clamp01(_segments.at(index).Fill->AnchorMax().x); }

void UILocalQuestChestProgressView::SetFill(int index, float value) {
    Rectangle& fill = *_segments.at(index).Fill;
    // Moves just the right edge; the other anchors are kept. A value of 1.4 is clamped to 1.
    fill.SetAnchors(fill.AnchorMin(), {Clamp01(value), fill.AnchorMax().y});
}

void UILocalQuestChestProgressView::SetCurrentChestPointCount(int count) {
    // With five segments, a count of 2 gives fills of 1, 1, 0, 0, 0.
    for (int index = 0; index < std::ssize(_segments); ++index) SetFill(index, index < count ? 1 : 0);
}

void UILocalQuestChestProgressView::SetTargetChestPointCount(int count) {
    for (int index = 0; index < std::ssize(_segments); ++index) _segments[index].Root->SetActive(index < count);
}

void UILocalQuestChestProgressView::SetUnlockState() {
    GetObject().SetActive(true);
    if (_animator) _animator->SetTrigger(ParameterOf("ShrinkImmediately"));
}

Routine UILocalQuestChestProgressView::SetUnlockStateRoutine() {
    GetObject().SetActive(true);
    if (!_animator) co_return;
    _animator->SetTrigger(ParameterOf("Shrink"));
    // The animation's callback raises the flag; it is lowered afterwards so that the next unlock
    // waits again.
    co_await Until([this] { return _isShrinkCompleted; });
    _isShrinkCompleted = false;
}

Tween UILocalQuestChestProgressView::TweenProgressFill(int index, float duration) {
    return To<float>(
        *_segments.at(index).Fill, [this, index] { return GetFill(index); }, [this, index](float value) { SetFill(index, value); }, 1,
        duration);
}

void UILocalQuestChestProgressView::FillWhiteColor(int index) {
    const Segment& segment = _segments.at(index);
    Image& image = *segment.FillImage;
    // GetColor is read while the sequence is being built, before the tint to white runs, so the
    // second tint leads back to the starting colour.
    Sequence(*segment.Root).Append(TintTo(image, {1, 1, 1, 1}, 0.2f)).Append(TintTo(image, image.GetColor(), 0.3f)).With(Ease::OutQuad);
}

} // namespace Vantor
