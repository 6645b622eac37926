#pragma once

#include "platform/scene/Object.h"
#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// Swims at the surface. In shallow water or near the shore the player is lifted onto the ground.
class SwimState final : public PlayerMovementState {
public:
    using PlayerMovementState::PlayerMovementState;
    static bool IsDue(const PlayerMovement& movement);

    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

private:
    static bool IsInWater(const PlayerMovement& movement, Vector3 position);
    static bool IsShallow(const PlayerMovement& movement, float probeRadius, float minDepth);
    static float GroundHeightAt(const PlayerMovement& movement, Vector3 position, float probeRadius);

    void MeetWater();
    void Float(Vector3 shift, float delta);
    Vector3 AlongWalls(Vector3 shift) const;
    void LookForGround(Vector3 shift);

    Undo _gunAway;
    Ref<Object> _waterMovement;
    int _steps = 0;
};

} // namespace Vantor
