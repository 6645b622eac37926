#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "city_life/citizens/CitizenConfig.h"
#include "platform/tweens/Tween.h"
#include "units/character/Character.h"

namespace Vantor {

// Keeps a citizen at the pose it had when the state was created. If it is pushed away, it runs back.
class StandNpcState final : public Owner, public INpcState {
public:
    StandNpcState(Character& character, const StandUpConfig& config);

    void Enter() override;
    void Exit() override;

private:
    Routine StandRoutine();

    const StandUpConfig& _config;
    Ref<Character> _character;
    Pose _startPose;
    float _standardDrag;
    RoutineHandle _standRoutine;
    Tween _settleMove, _settleTurn;
};

} // namespace Vantor
