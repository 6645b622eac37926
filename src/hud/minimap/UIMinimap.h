/*
 * Shows a picture that is handed in from outside and passes the clicks of its inner button on as
 * its own event, so listeners need not know the button. The state of the police flashing is read
 * from the overpaint, which keeps other icons in step with it.
 */
#pragma once

#include "hud/minimap/UIMinimapPoliceOverpaint.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// The map in the HUD's corner.
class UIMinimap final : public FadingHudElement {
public:
    Event<> Clicked;

    void SetPicture(std::shared_ptr<RenderImage> picture) { _picture->SetImage(std::move(picture)); }

    // Both tests are needed: an active map can be faded out entirely, and one with full alpha can
    // sit under an inactive parent.
    bool IsSeen() const { return IsActiveInTree() && Alpha() > 0; }

    bool IsPoliceRed() const { return _policeOverpaint->IsRed(); } // police icons flash in step with it

    Rectangle& BorderRectTransform() const { return *_border; } // not used in this city

    void OnPrepared() override {
        _button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
    }

    static void Describe(Describer<UIMinimap>& type) {
        type.Base<FadingHudElement>()
            .Fields<&UIMinimap::_picture, &UIMinimap::_border, &UIMinimap::_button, &UIMinimap::_policeOverpaint>();
    }

private:
    Ref<CameraImage> _picture;
    Ref<Rectangle> _border;
    Ref<UIButton> _button;
    Ref<UIMinimapPoliceOverpaint> _policeOverpaint;
};

} // namespace Vantor
