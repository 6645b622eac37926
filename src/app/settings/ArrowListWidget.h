#pragma once

#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <functional>
#include <string>
#include <vector>

namespace Vantor {

// Chooses one entry of a list with a left and a right arrow.
class ArrowListWidget final : public Component {
public:
    using OnIndexChanged = Function<void(int index)>;

    void Init(std::vector<std::string> list, int startIndex, OnIndexChanged onIndexChanged); // an empty list: the widget hides

    void OnPrepared() override;

    static void Describe(Describer<ArrowListWidget>& type) {
        type.Fields<&ArrowListWidget::_leftButton, &ArrowListWidget::_rightButton, &ArrowListWidget::_text>();
    }

private:
    void Step(int by);
    void UpdateVisual();

    Ref<UIButton> _leftButton, _rightButton;
    Ref<Label> _text;
    std::vector<std::string> _list;
    int _index = 0;
    OnIndexChanged _onIndexChanged;
};

} // namespace Vantor
