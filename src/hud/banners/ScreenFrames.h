#pragma once

#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// Screen borders that show while their object is active.

// The black letterbox bands of cinematics.
class UICinematicBands final : public UIElement {
public:
    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UICinematicBands>&) {}
};

// Red and blue lights that flash during a police chase.
class UIScreenspacePoliceChase final : public UIElement {
public:
    void OnCreated() override { SetActive(false); }

    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Describer<UIScreenspacePoliceChase>& type) {
        type.Fields<&UIScreenspacePoliceChase::_red, &UIScreenspacePoliceChase::_blue>();
    }

private:
    Ref<Image> _red, _blue;
};

} // namespace Vantor
