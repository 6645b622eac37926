#pragma once

#include "core/Core.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"

#include <optional>
#include <span>

namespace Vantor {

// One button of a grid, with a normal and a selected look.
class UIDebugSelectButtonWidget final : public Component {
public:
    void SetSelected(bool isSelected);

    bool IsSelected() const { return _selected->IsActiveSelf(); }

    Platform::Button& Button() const { return *_button; }

    Platform::Label& Label() const { return *_label; }

    static void Describe(Describer<UIDebugSelectButtonWidget>& type) {
        using Widget = UIDebugSelectButtonWidget;
        type.Fields<&Widget::_button, &Widget::_label, &Widget::_normal, &Widget::_selected>();
    }

private:
    Ref<Platform::Button> _button;
    Ref<Platform::Label> _label;
    Ref<Object> _normal, _selected;
};

// A grid of buttons, of which between a least and a greatest number are selected.
class UIDebugGridWidget final : public Component {
public:
    Event<> Updated; // only when a press pushes the oldest selection out

    // Buttons whose index is not among the available ones are hidden, and keep their index.
    void Init(std::span<const std::string> buttonsNames, int minSelected, int maxSelected, bool isDefaultSelected,
        const std::optional<std::vector<int>>& availableItemIndexes = {});
    void TrySelect(const std::vector<int>& selectedItems);
    void OnSelectItem(int index);
    std::vector<int> GetSelectedItemIndexes() const; // ascending
    int GetFirstSelectedIndex() const; // throws InvalidOperation if nothing is selected

    static void Describe(Describer<UIDebugGridWidget>& type) { type.Fields<&UIDebugGridWidget::_buttonPrefab>(); }

private:
    void RefreshLooks();

    const UIDebugSelectButtonWidget* _buttonPrefab = nullptr;
    std::vector<Ref<UIDebugSelectButtonWidget>> _allSelectButtons;
    std::vector<int> _selection; // oldest first
    int _minSelected = 0, _maxSelected = 1;
};

} // namespace Vantor
