/*
 * Shows the salvage yield on a fixed set of counters. Show frees them all, and UpdateResources
 * then passes each amount to SetSlot, which finds, takes or frees a counter and animates the
 * change.
 */
#include "inventory/screen/UISalvageView.h"

#include "hud/feedback/ResourceAssets.h"
#include "platform/content/Content.h"
#include "platform/tweens/Movement.h"

#include <algorithm>

namespace Vantor {

void UISalvageView::Show() {
    KillTweens(*_base);
    _base->SetAlpha(1);
    _base->SetInteractable(true);
    _base->SetActive(true);
    // Keeps one context for each slot at the same index. SetSlot relies on this, and shows nothing
    // before the first Show.
    _contexts.assign(_slots.size(), {});
    for (const auto& slot : _slots) {
        KillTweens(slot->GetObject());
        slot->SetActive(false);
    }
}

void UISalvageView::Hide() {
    _base->SetInteractable(false);
    FadeTo(*_base, 0, 0.2f).On(TimeKind::Real).OnComplete(*this, [this] { _base->SetActive(false); });
}

void UISalvageView::UpdateResources(const SalvageYield& yield) {
    for (const auto& [type, value] : yield) SetSlot(type, value);
}

// A new resource takes the first free counter. Without one it is not shown, but still paid.
void UISalvageView::SetSlot(ResourceType type, int value) {
    // The type alone is not enough, because a free counter still carries one.
    auto context = std::ranges::find_if(_contexts, [&](const SalvageItemsContext& used) { return used.Value != 0 && used.Type == type; });
    if (context == _contexts.end() && value != 0) context = std::ranges::find(_contexts, 0, &SalvageItemsContext::Value);
    if (context == _contexts.end()) return;

    UIResourceSlot& slot = *_slots[context - _contexts.begin()];
    // From 0 to 30 the counter pops up, from 30 to 50 only its text bounces, and from 50 to 0 it
    // shrinks away.
    if (context->Value == 0 || value == 0) AnimateSlot(slot, value != 0);
    slot.SetModel({Content::Only<ResourceAssets>().TypeBindings.Get(type).BlackOutlineSprite, value});
    if (context->Value != 0 && context->Value != value) slot.Item().BounceTextAnimation();
    *context = {type, value};
}

void UISalvageView::AnimateSlot(UIResourceSlot& slot, bool appear) {
    constexpr float Small = 0.3f;
    // A counter is free once its value is 0, even while it shrinks. If it is taken again then, the
    // old tween must not switch it off.
    KillTweens(slot.GetObject());
    slot.SetActive(true);
    slot.GetObject().SetLocalScale(Vector3(appear ? Small : 1));
    if (appear)
        ScaleTo(slot, 1, 0.6f).With(Ease::OutElastic, 0.5f).On(TimeKind::Real);
    else
        ScaleTo(slot, Small, 0.15f).On(TimeKind::Real).OnComplete(slot, [&slot] { slot.SetActive(false); });
}

} // namespace Vantor
