#include "economy/talents/UITalentElement.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

void UITalentElement::MoveIntoLayers(std::span<const Ref<Object>> layers) {
    SetState(_currentState); // the first clip resolves the paths of all clips, which must happen while the parts are still here
    _targetLayerHandler.SetLayers(layers);
}

void UITalentElement::SetLevel(int level) { _levelLabel->SetText(ToText(level)); }

void UITalentElement::SetIcon(const std::shared_ptr<const Sprite>& icon) {
    _iconImageGroup->SetSprite(icon);
    _iconImageGroup->SetActive(icon != nullptr);
}

void UITalentElement::SetResourceCost(std::shared_ptr<const Sprite> icon, int amount) {
    _resourceIconImage->SetSprite(std::move(icon));
    _resourceCostLabel->SetText(ToText(amount));
}

void UITalentElement::SetState(State state) {
    _currentState = state;
    _sequenceController->PlayImmediately(NameOf(state));
}

Tween UITalentElement::DoState(State state) {
    _currentState = state;
    return _sequenceController->Play(NameOf(state));
}

} // namespace Vantor
