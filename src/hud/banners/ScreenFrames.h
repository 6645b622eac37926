#pragma once

#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

namespace Vantor {

// What frames the screen for as long as it is switched on.

// The black bands of the cinema.
class UICinematicBands final : public UIElement {
public:
    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<UICinematicBands>&) {}
};

// Red and blue lights: the police are after the player.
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
