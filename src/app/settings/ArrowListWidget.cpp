/*
 * Steps an index through a list of strings, showing the entry and reporting each step to the
 * callback given to Init.
 */
#include "app/settings/ArrowListWidget.h"

namespace Vantor {

void ArrowListWidget::OnPrepared() {
    _leftButton->Clicked.Subscribe(*this, [this] { Step(-1); });
    _rightButton->Clicked.Subscribe(*this, [this] { Step(1); });
}

void ArrowListWidget::Init(std::vector<std::string> list, int startIndex, OnIndexChanged onIndexChanged) {
    _list = std::move(list);
    _index = startIndex;
    _onIndexChanged = std::move(onIndexChanged);
    SetActive(!_list.empty());
    if (!_list.empty()) UpdateVisual();
}

void ArrowListWidget::Step(int by) {
    // No range check here: UpdateVisual disables an arrow at its end of the list. With 3 entries
    // and index 2, 3 < 3 fails.
    _index += by;
    UpdateVisual();
    _onIndexChanged(_index);
}

void ArrowListWidget::UpdateVisual() {
    _text->SetText(_list.at(size_t(_index)));
    _leftButton->SetInteractable(_index > 0);
    _rightButton->SetInteractable(_index + 1 < std::ssize(_list));
}

} // namespace Vantor
