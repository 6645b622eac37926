#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <optional>
#include <vector>

namespace Vantor {

// Activates objects only while the player is inside this object's rectangle or that of a child. Each object's scale is its rectangle's
// half-size. Not used in this city.
class ActivationZoneAABB final : public Component {
public:
    bool IsInside(Vector3 position) const;

    void Enable() { SetObjectsActive(true); }

    void Disable() { SetObjectsActive(false); }

    void OnFrame() override;

    static void Describe(Describer<ActivationZoneAABB>& type) { type.Optional<&ActivationZoneAABB::_activationObjects>(); }

private:
    static constexpr float FirstLookAfter = 0.4f; // seconds

    void SetObjectsActive(bool isActive);

    std::vector<Ref<Object>> _activationObjects;
    float _delay = FirstLookAfter; // seconds until the first test; the player may still be teleported
    std::optional<bool> _isInside;
};

} // namespace Vantor
