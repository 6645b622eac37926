#pragma once

#include "platform/physics/Collider.h"
#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// Examines the obstacle ahead of the player and chooses the climb for it. Only a `ParkourObject` can be climbed.
class ClimbHandler {
public:
    explicit ClimbHandler(PlayerMovement& movement);

    Own<IPlayerMovementState> TryGetState() const; // null: nothing to climb

private:
    std::optional<Hit> ClimbRaycast(float height) const; // finds a ParkourObject ahead, at that height above the feet
    Own<IPlayerMovementState> TryGetFence(const Hit& hit, float rise) const;
    Own<IPlayerMovementState> TryGetBox(const Hit& hit, float rise) const;
    bool IsFree(const Hit& hit, float behind, float above) const; // is there room to stand, that far behind the hit and above the feet

    PlayerMovement& _movement;
    Pose _feet;
};

} // namespace Vantor
