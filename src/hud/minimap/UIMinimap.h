#pragma once

#include "hud/minimap/UIMinimapPoliceOverpaint.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// The map in the HUD's corner.
class UIMinimap final : public FadingHudElement {
public:
    void SetPicture(std::shared_ptr<RenderImage> picture) { _picture->SetImage(std::move(picture)); }

    bool IsSeen() const { return IsActiveInTree() && Alpha() > 0; }

    bool IsPoliceRed() const { return _policeOverpaint->IsRed(); } // police icons flash in step with it

    Rectangle& BorderRectTransform() const { return *_border; } // not used in this city

    static void Describe(Describer<UIMinimap>& type) {
        type.Base<FadingHudElement>().Fields<&UIMinimap::_picture, &UIMinimap::_border, &UIMinimap::_policeOverpaint>();
    }

private:
    Ref<CameraImage> _picture;
    Ref<Rectangle> _border;
    Ref<UIMinimapPoliceOverpaint> _policeOverpaint;
};

} // namespace Vantor
