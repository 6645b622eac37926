#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The van that backs up to the stash and throws crates onto its pile.
class StashView final : public Component {
public:
    void Init();
    Routine BringResources(int amount); // ends after the last crate; the van leaves a second later

    static void Describe(Describer<StashView>& type) {
        using View = StashView;
        type.Fields<&View::_van, &View::_vanAppearPivot, &View::_vanFinishPivot, &View::_vanLeftDoor, &View::_vanRightDoor,
            &View::_flightStart, &View::_flightEnd, &View::_vanLeftDoorInitialAngle, &View::_vanLeftDoorEndAngle,
            &View::_vanRightDoorInitialAngle, &View::_vanRightDoorEndAngle, &View::_cube>();
    }

private:
    void TurnDoors(float left, float right);
    void ThrowCrate();
    Routine LeaveRoutine();

    Ref<Object> _van, _vanAppearPivot, _vanFinishPivot, _vanLeftDoor, _vanRightDoor, _flightStart, _flightEnd;
    float _vanLeftDoorInitialAngle = 0, _vanLeftDoorEndAngle = 0, _vanRightDoorInitialAngle = 0, _vanRightDoorEndAngle = 0; // degrees
    Ref<Object> _cube; // the template of a crate
    RoutineHandle _leaving;
};

} // namespace Vantor
