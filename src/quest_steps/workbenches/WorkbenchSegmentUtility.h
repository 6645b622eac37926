#pragma once

#include "core/persistence/ResourceType.h"
#include "platform/time/Routine.h"
#include "quests/resource_lines/NavigationToConstruct.h"
#include "quests/steps/Segment.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

struct ISubElementBehaviour;
struct TimeData;
class Workbench;

// What the steps at a workbench share: its highlight, the guidance, the camera's flight to it, the resource lines and the row's timer.
class WorkbenchSegmentUtility final : public Owner {
public:
    WorkbenchSegmentUtility(const std::string& workbenchId, const SegmentContext& context)
        : _workbenchId(workbenchId), _context(context), _navigation(workbenchId, context.Layer, context.Type) {}

    // Waits until the workbench is in the world, highlights it and makes it usable. Stop leaves it usable.
    Routine Start();
    void Stop();

    void StartCameraFlight() const; // skipped if the player is near; the flight outlives the step

    // The lines belong to the quest line: a day's job beside it has none.
    void PrepareBehaviours(std::span<const ResourceAmount> required, bool construction); // construction: subtract what is paid in
    void HideBehaviour(size_t index);
    void ClearBehaviours(); // also lines that another step has added

    void UpdateNavigation(); // guides while the workbench's own overhead is not shown
    void StopNavigation();

    void SetBlockShowOverheadsTemporary(float seconds) const;

    // These show the timer in the quest's row until it is full, and keep guiding until the player has tapped the result.
    Routine NavigateConstructionTime();
    Routine NavigateProductionTime();

    static void KeepQuestLineTracked(); // stops the daily quests from taking the guidance over

    // Sends the parts of a hauling producer to a construction.
    static void Connect(const std::string& constructingWorkbenchId, const std::string& producingWorkbenchId, int requiredEnterAmount);

private:
    bool HasLines() const { return _context.Kind == QuestKind::Line; }

    Routine NavigateTime(Function<bool()> isOver, Function<TimeData()> getTime);

    const std::string& _workbenchId;
    const SegmentContext& _context;
    NavigationToConstruct _navigation;
    Ref<Workbench> _workbench;
    std::vector<Ref<ISubElementBehaviour>> _behaviours;
};

} // namespace Vantor
