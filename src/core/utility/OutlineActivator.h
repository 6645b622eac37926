#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <memory>
#include <vector>

namespace Vantor {

// Outlines renderers by appending a material: the override if there is one, otherwise the default outline if that is enabled.
class OutlineActivator {
public:
    OutlineActivator(std::vector<Ref<Renderer>> renderers, std::shared_ptr<Material> defaultOutline)
        : _renderers(std::move(renderers)), _defaultOutline(std::move(defaultOutline)) {}

    void SetEnabledDefault(bool isEnabled);
    void EnableOverride(std::shared_ptr<Material> overrideOutline);
    void DisableOverride(); // not used in this city

private:
    void Add(const std::shared_ptr<Material>& outline);
    void Remove();

    std::vector<Ref<Renderer>> _renderers;
    std::shared_ptr<Material> _defaultOutline;
    bool _overrideEnabled = false, _defaultEnabled = false;
};

} // namespace Vantor
