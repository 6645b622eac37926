#pragma once

#include "quest_steps/workbenches/WorkbenchConfigs.h"
#include "quest_steps/workbenches/WorkbenchSegmentUtility.h"
#include "story/LastingSteps.h"

namespace Vantor {

// The base of the steps at a workbench. Each completes at once when its goal is already met.
template <class C> class WorkbenchSegment : public RoutineSegment<C>, public IQuestsViewHandler {
public:
    using RoutineSegment<C>::RoutineSegment;

    void Stop() override {
        this->StopRoutines();
        _utility.ClearBehaviours();
        _utility.Stop();
    }

    std::string_view GetQuestAnnouncerText() const override { return {}; }

protected:
    WorkbenchSegmentUtility _utility{this->_config.WorkbenchId, this->_context};
};

// The player pays for a construction, waits out its timer and taps it.
class BuildWorkbench final : public WorkbenchSegment<BuildWorkbenchConfig>, public IDebugSkip {
public:
    using WorkbenchSegment::WorkbenchSegment;
    void DebugSkip() override;

private:
    Routine Run() override;
    Routine BuildRoutine();
};

// The player carries parts from their producer into a construction. The resource line does the guiding.
class BringResourceToWorkbench final : public WorkbenchSegment<BringResourceToWorkbenchConfig> {
public:
    using WorkbenchSegment::WorkbenchSegment;

private:
    Routine Run() override;
};

// The player orders enough of a product. The step waits for a converter's order to finish; a hauling order only has to start.
class ProduceResourceInWorkbench final : public WorkbenchSegment<ProduceResourceInWorkbenchConfig> {
public:
    using WorkbenchSegment::WorkbenchSegment;

private:
    Routine Run() override;
    Routine WaitUntilCrafted();
    int MissingAmount() const;
    void ShowProgress(int amount) const;
};

// The player raises the bat to a level.
class UpgradeTool final : public WorkbenchSegment<UpgradeToolConfig>, public IDebugSkip {
public:
    using WorkbenchSegment::WorkbenchSegment;
    void DebugSkip() override;

private:
    Routine Run() override;

    int TargetLevel() const { return _config.RequiredLevel - 1; } // saved levels count from 0
};

} // namespace Vantor
