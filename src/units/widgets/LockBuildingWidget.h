/*
 * Joins an icon, two texts and a progress ring into one display. `Appear` empties the ring, so
 * progress must be set after it.
 */
#pragma once

#include "units/widgets/CircleProgressBar.h"

#include <string>

namespace Vantor {

// The amount is text here, so it may hold more than a plain number.
struct LockData {
    std::shared_ptr<const Sprite> Icon;
    std::string Amount, Text;
};

// Shows what unlocks a building, and the progress towards it. Not used in this city.
class LockBuildingWidget final : public Component {
public:
    void Appear();
    void Disappear();
    void SetData(const LockData& lockData);
    // Replaces the amount alone; the icon and unlock text from `SetData` stay.
    void SetAmount(int amount);

    // The ring clamps the value to 0 to 1.
    void SetProgress(float progress) { _circleProgressBar->SetProgress(progress); }

    void Bounce();

    static void Describe(Describer<LockBuildingWidget>& type) {
        using Widget = LockBuildingWidget;
        type.Fields<&Widget::_circleProgressBar, &Widget::_amountText, &Widget::_unlockText, &Widget::_icon, &Widget::_backGround>();
    }

private:
    Ref<CircleProgressBar> _circleProgressBar;
    Ref<WorldText> _amountText, _unlockText;
    Ref<SpriteRenderer> _icon, _backGround;
};

} // namespace Vantor
