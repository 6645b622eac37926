#pragma once

#include "core/Core.h"
#include "hud/feedback/ResourceFeedback.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

// The "+5" lines on the HUD. RewardApplyService keeps them over the player's head.
class UIResourceFeedback final : public FadingHudElement {
public:
    void SetPosition(Vector3 worldPoint);

    void SetTracking(bool isTracking) { _lines->SetTracking(isTracking); }

    void SetAllowHide(bool isAllowedHide) { _lines->SetAllowHide(isAllowedHide); }

    void SetTemporaryHide() { _lines->SetTemporaryShown(false); }

    void SetTemporaryShow() { _lines->SetTemporaryShown(true); }

    const ResourceFeedback& Lines() const { return *_lines; }

    static void Describe(Describer<UIResourceFeedback>& type) { type.Base<FadingHudElement>().Fields<&UIResourceFeedback::_lines>(); }

private:
    Ref<ResourceFeedback> _lines; // a child, whose object is moved
};

} // namespace Vantor
