#pragma once

#include "core/persistence/ResourceType.h"
#include "inventory/screen/UIResourceSlot.h"
#include "platform/base/Tables.h"
#include "platform/tweens/Tween.h"
#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

using SalvageYield = OrderedMap<ResourceType, int>;

// The salvage panel of the inventory window: what the marked items would give, and its buttons. SalvageHandler drives it.
class UISalvageView final : public Component {
public:
    UIButton& SalvageModeButton() const { return *_salvageModeButton; }

    UIButton& SalvageButton() const { return *_salvageButton; }

    UIButton& CloseButton() const { return *_backButton; }

    void Show();
    void Hide(); // fades out; it counts as open until then

    bool IsOpened() const { return _base->IsActiveSelf(); }

    void SetSalvageModeButtonActive(bool isActive) { _salvageModeButton->SetActive(isActive); }

    void UpdateResources(const SalvageYield& yield);

    static void Describe(Describer<UISalvageView>& type) {
        using V = UISalvageView;
        type.Fields<&V::_base, &V::_slots, &V::_salvageButton, &V::_backButton, &V::_salvageModeButton>();
    }

private:
    struct SalvageItemsContext {
        ResourceType Type = ResourceType::Dollar;
        int Value = 0; // 0: the counter is free
    };

    void SetSlot(ResourceType type, int value);
    static void AnimateSlot(UIResourceSlot& slot, bool appear);

    Ref<AlphaGroup> _base;
    std::vector<Ref<UIResourceSlot>> _slots;
    Ref<UIButton> _salvageButton, _backButton, _salvageModeButton;
    std::vector<SalvageItemsContext> _contexts; // by slot
};

} // namespace Vantor
