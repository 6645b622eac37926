/*
 * Switches a list of objects as the player crosses the zone's border, testing the position each
 * frame after an initial delay and acting only on a change.
 */
#include "player/interactions/ActivationZoneAABB.h"

#include "core/geometry/VectorExtensions.h"
#include "core/services/Services.h"
#include "units/character/Player.h"

namespace Vantor {

static bool IsInSquareOf(const Object& zone, Vector3 position) {
    Vector3 reach = zone.LocalScale();
    return IsInSquareXZ(position, zone.Position(), {reach.x, reach.z});
}

bool ActivationZoneAABB::IsInside(Vector3 position) const {
    return IsInSquareOf(GetObject(), position) ||
           std::ranges::any_of(GetObject().Children(), [&](const Object* child) { return IsInSquareOf(*child, position); });
}

void ActivationZoneAABB::OnFrame() {
    const auto* player = Services::TryGet<Player>();
    if (!player) { // it may exist before the level's services
        // Restarting the delay here makes it count from the player's appearance, not from the
        // zone's.
        _delay = FirstLookAfter;
        return;
    }
    _delay -= Clock::Delta();
    if (_delay > 0) return;
    bool isInside = IsInside(player->GetObject().Position());
    // Before the first test _isInside is empty and equals neither value, so that test sets the
    // objects even if the player is outside.
    if (_isInside == isInside) return;
    _isInside = isInside;
    SetObjectsActive(isInside);
}

void ActivationZoneAABB::SetObjectsActive(bool isActive) {
    for (const Ref<Object>& thing : _activationObjects)
        if (thing) thing->SetActive(isActive);
}

} // namespace Vantor
