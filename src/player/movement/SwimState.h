#pragma once

#include "platform/scene/Object.h"
#include "player/movement/PlayerMovementState.h"

namespace Vantor {

// At the surface of the water, until it is shallow or the shore is near: then he is lifted onto it.
class SwimState final : public PlayerMovementState {
public:
    using PlayerMovementState::PlayerMovementState;
    static bool IsDue(const PlayerMovement& movement);

    void Enter() override;
    void FixedUpdate(float delta) override;
    void Exit() override;

private:
    bool IsInWater(Vector3 position) const;
    void Float(Vector3 shift, float delta);
    void LookForGround(Vector3 shift);
    float GroundHeightAt(Vector3 position) const;

    Ref<Object> _waterMovement;
    int _steps = 0;
};

} // namespace Vantor
