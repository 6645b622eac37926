#pragma once

#include "core/Core.h"
#include "core/utility/FormatText.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// The full-screen show of a bat upgrade: the old bat gives way to the new one, which then flies into the bat's badge.
class UIToolLevelUpPopup final : public UIElement {
public:
    void Setup(std::shared_ptr<const Sprite> oldIcon, std::shared_ptr<const Sprite> newIcon, int level); // the level as it is shown
    Routine AnimateUpgrade(Vector3 flyInPosition);
    void StartHide();

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UIToolLevelUpPopup>& type) {
        using Popup = UIToolLevelUpPopup;
        type.Fields<&Popup::_formatText, &Popup::_switchShift, &Popup::_flyInScale, &Popup::_initialNewToolAnchoredPosition,
            &Popup::_baseCanvas, &Popup::_backCanvas, &Popup::_toolOldIcon, &Popup::_toolNewIcon, &Popup::_lvlUpText>();
    }

private:
    Routine SwitchIcons();

    FormatText<1> _formatText;
    float _switchShift = 0; // canvas units
    float _flyInScale = 1;
    Vector2 _initialNewToolAnchoredPosition;
    Ref<AlphaGroup> _baseCanvas, _backCanvas;
    Ref<Image> _toolOldIcon, _toolNewIcon;
    Ref<Label> _lvlUpText;
};

} // namespace Vantor
