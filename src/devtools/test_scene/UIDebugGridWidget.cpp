/*
 * Builds a grid of buttons from a list of names and keeps track of which are selected. Init makes
 * the buttons and sets the limits, a press goes to OnSelectItem, and TrySelect sets the selection
 * from code. All of them go through RefreshLooks, which carries _selection over to the buttons.
 */
#include "devtools/test_scene/UIDebugGridWidget.h"

#include "platform/base/Log.h"

namespace Vantor {

void UIDebugSelectButtonWidget::SetSelected(bool isSelected) {
    _selected->SetActive(isSelected);
    _normal->SetActive(!isSelected);
}

void UIDebugGridWidget::Init(std::span<const std::string> buttonsNames, int minSelected, int maxSelected, bool isDefaultSelected,
    const std::optional<std::vector<int>>& availableItemIndexes) {
    _maxSelected = std::max(maxSelected, 1);
    _minSelected = std::max(minSelected, 0);
    for (const auto& widget : std::exchange(_allSelectButtons, {})) widget->GetObject().DestroyNow();
    for (const std::string& name : buttonsNames) {
        int index = int(_allSelectButtons.size());
        UIDebugSelectButtonWidget& widget = *_allSelectButtons.emplace_back(Clone(*_buttonPrefab, &GetObject()));
        widget.Label().SetText(name);
        widget.GetObject().SetName(name); // scripted runs tap a button by its name
        widget.Button().Clicked.Subscribe(*this, [this, index] { OnSelectItem(index); });
        widget.SetActive(!availableItemIndexes || Contains(*availableItemIndexes, index));
    }
    TrySelect(isDefaultSelected ? std::vector{0} : std::vector<int>());
}

// Indexes without a button are dropped. The limits are not applied and Updated is not raised, so a
// listener may call this without starting a loop.
void UIDebugGridWidget::TrySelect(const std::vector<int>& selectedItems) {
    _selection.clear();
    for (int index = 0; index < std::ssize(_allSelectButtons); ++index)
        if (Contains(selectedItems, index)) _selection.push_back(index);
    RefreshLooks();
}

void UIDebugGridWidget::OnSelectItem(int index) {
    bool wasSelected = std::erase(_selection, index) > 0;
    // A press that would leave too few selected is undone, and the button becomes the newest. With
    // limits of 1 and 1, pressing 2 while 0 is selected gives {0, 2}, then {2}, and raises
    // Updated; pressing 2 again changes nothing.
    if (!wasSelected || std::ssize(_selection) < _minSelected) _selection.push_back(index);
    bool isOver = std::ssize(_selection) > _maxSelected;
    if (isOver) _selection.erase(_selection.begin());
    RefreshLooks();
    if (isOver) Updated.Raise();
}

std::vector<int> UIDebugGridWidget::GetSelectedItemIndexes() const {
    std::vector<int> indexes = _selection;
    std::ranges::sort(indexes);
    return indexes;
}

int UIDebugGridWidget::GetFirstSelectedIndex() const {
    if (_selection.empty()) throw InvalidOperation("Nothing is selected in " + GetObject().Name());
    return std::ranges::min(_selection);
}

void UIDebugGridWidget::RefreshLooks() {
    for (size_t i = 0; i < _allSelectButtons.size(); ++i) _allSelectButtons[i]->SetSelected(Contains(_selection, int(i)));
}

} // namespace Vantor
