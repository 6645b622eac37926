/*
 * Fills one line of a quest's row from its model and shows its selected and completed states.
 * SetModel only disables the button of a completed line; the tick comes from SetCompleted.
 */
#include "quests/hud/UISubElement.h"

namespace Vantor {

void UISubElement::SetModel(const QuestResourceElementModel& model) {
    _icon->SetSprite(model.Sprite);
    _icon->SetActive(model.Sprite != nullptr); // an image without a sprite is a white square
    _canvasBar->SetActive(model.HasBar);
    _counter->SetActive(model.HasBar);
    _description->SetActive(!model.HasBar);
    // Progress beyond the goal is cut off: 1.2 fills the bar to 1.
    if (model.HasBar) _bar->SetFilled(Clamp01(model.BarProgress()));
    (model.HasBar ? _counter : _description)->SetText(model.Description);
    if (_button) _button->SetInteractable(!model.Completed);
}

void UISubElement::SetSelected(bool active) {
    for (const Ref<Image>& back : _selectedBacks) back->SetActive(active);
}

void UISubElement::SetCompleted(bool complete) {
    // Plays on every call with true, even if the line was completed before.
    if (complete) _completeEffect->Play();
    _tick->SetActive(complete);
    _pointBase->SetActive(!complete);
    _canvasBar->SetAlpha(complete ? 0.33f : 1);
    IsCompleted = complete;
}

} // namespace Vantor
