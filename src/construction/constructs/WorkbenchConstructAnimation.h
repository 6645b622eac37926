#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// The scaffold around a construct whose timer runs. The children of its root appear one after another: effects play, the rest pops up.
class WorkbenchConstructAnimation final : public Component {
public:
    void PlayForward();
    void StopBuilding(); // the effects end, and everything settles with a squash
    void PlayComplete(Function<void()> onComplete); // the scaffold collapses, and the workbench bounces

    void OnCreated() override;

    static void Describe(Describer<WorkbenchConstructAnimation>& type) {
        using Show = WorkbenchConstructAnimation;
        type.Fields<&Show::_workbench, &Show::_rootBuildingAnimation, &Show::_completeFx, &Show::_activateDelay, &Show::_deactivateDuration,
            &Show::_bounceDuration>();
    }

private:
    Routine PopInRoutine();
    Routine SettleRoutine();
    Routine CollapseRoutine(Function<void()> onComplete);

    Ref<Object> _workbench, _rootBuildingAnimation;
    Ref<ParticleEffect> _completeFx; // outside of the scaffold, which is gone when it plays
    float _activateDelay = 0, _deactivateDuration = 0, _bounceDuration = 0; // seconds

    Vector3 _workbenchInitialScale{1};
    RoutineHandle _playRoutine;
};

} // namespace Vantor
