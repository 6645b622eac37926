#pragma once

#include "platform/physics/Collider.h"
#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// Looks at what the player runs into, and says how he gets over or onto it. Only what is marked as a `ParkourObject` is climbed.
class ClimbHandler {
public:
    explicit ClimbHandler(PlayerMovement& movement);

    Own<IPlayerMovementState> TryGetState() const; // none: not at all

private:
    std::optional<Hit> ClimbRaycast(float height) const; // what of the kind is ahead, that high above the feet
    Own<IPlayerMovementState> TryGetFence(const Hit& hit, float rise) const;
    Own<IPlayerMovementState> TryGetBox(const Hit& hit, float rise) const;
    bool IsFree(const Hit& hit, float behind, float above) const; // room to stand, so far behind the hit and above the feet

    PlayerMovement& _movement;
    Pose _feet;
};

} // namespace Vantor
