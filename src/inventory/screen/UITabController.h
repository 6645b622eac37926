/*
 * Keeps one of two tabs shown by passing both to Switch, in the order shown and hidden. It does
 * not react to its buttons itself: UIInventoryView subscribes to them and calls the Show methods.
 */
#pragma once

#include "ui/widgets/UIButton.h"

namespace Vantor {

// The two tabs of the inventory window and their pages.
class UITabController final : public Component {
public:
    struct ColorSettings {
        Color EnabledBackgroundColor, DisabledBackgroundColor, EnabledTextColor, DisabledTextColor;
    };

    struct Tab {
        Ref<UIButton> Button;
        // Stroke is active on the shown tab and BackStroke on the hidden one, never both.
        Ref<Object> Container, Stroke, BackStroke;
        Ref<Image> Background;
        Ref<Label> Text;
    };

    void ShowInventoryTab() { Switch(_inventoryTab, _resourcesTab); }

    void ShowResourcesTab() { Switch(_resourcesTab, _inventoryTab); }

    UIButton& InventoryButton() const { return *_inventoryTab.Button; }

    UIButton& ResourcesButton() const { return *_resourcesTab.Button; }

    static void Describe(Describer<UITabController>& type) {
        type.Fields<&UITabController::_colorSettings, &UITabController::_inventoryTab, &UITabController::_resourcesTab>();
    }

private:
    void Switch(const Tab& shown, const Tab& hidden) const;

    ColorSettings _colorSettings;
    Tab _inventoryTab, _resourcesTab;
};

} // namespace Vantor
