/*
 * Switches a quest dot between three images and plays an effect on the animated changes.
 */
#include "quests/widgets/UIQuestItemView.h"

namespace Vantor {

void UIQuestItemView::ShowOnly(const Ref<Image>& shown) {
    for (const Ref<Image>& image : {_emptyImage, _completedImage, _currentImage}) image->SetActive(image == shown);
}

Routine UIQuestItemView::AnimateToCompleted() {
    _toCompletedFx->SetActive(true);
    _toCompletedFx->Play();
    SetCompleted();
    // Waits for one frame only, not for the effect to end.
    co_await NextFrame();
}

Routine UIQuestItemView::AnimateToCurrent() {
    _toCurrentFx->Play();
    ShowOnly(_currentImage);
    co_await NextFrame();
}

} // namespace Vantor
