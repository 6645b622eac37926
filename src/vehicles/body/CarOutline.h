#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"
#include "units/feedback/NavigationType.h"

#include <vector>

namespace Vantor {

// Highlights a car: by default the one the player can enter, or in the color of a guidance layer.
class CarOutline final : public Component {
public:
    void Init() { DisableOverride(); }

    void SetEnabledDefault(bool isEnabled);
    void EnableOverride(NavigationType type);
    void DisableOverride();
    void SetOutlineMaterial(const std::shared_ptr<Material>& material);
    void SetRenderersActive(bool isActive);

    static void Describe(Describer<CarOutline>& type) { type.Fields<&CarOutline::_renderers>(); }

private:
    std::vector<Ref<Renderer>> _renderers;
    bool _isDefaultEnabled = false, _isOverrideEnabled = false;
};

} // namespace Vantor
