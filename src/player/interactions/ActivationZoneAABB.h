#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <optional>
#include <vector>

namespace Vantor {

// Things that are on only while the player stands in an area of the ground: in its own square, or in that of an object below it. The scale
// of each says how far its square reaches from its middle.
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
    float _delay = FirstLookAfter; // seconds until the first look: the player may still be put somewhere else
    std::optional<bool> _isInside;
};

} // namespace Vantor
