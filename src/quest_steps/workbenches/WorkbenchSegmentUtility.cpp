/*
 * Does the work that the steps at a workbench have in common: it finds the construct by its id,
 * sends the camera there, shows resource lines and drives the timer in the quest's row. Start has
 * to finish before the camera flight or the overhead block is used, because both dereference the
 * workbench that it stores. UpdateNavigation copes without one. The flight and the release of the
 * overheads run on other services and may end after the step does.
 */
#include "quest_steps/workbenches/WorkbenchSegmentUtility.h"

#include "activities/daily_quests/DailyQuestService.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/constructs/Workbench.h"
#include "construction/home/HomeService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/hud/SubElementsController.h"
#include "quests/resource_lines/ResourceLines.h"
#include "units/character/Player.h"

namespace Vantor {

// Holds its own Ref and uses nothing of the utility, since the step may end while the flight goes
// on. The workbench may vanish during a pause, hence the check before each blink.
static Routine FlyToWorkbenchRoutine(Ref<Workbench> workbench) {
    auto& anchors = Services::Get<CameraAnchorService>();
    auto& homes = Services::Get<HomeService>();
    std::optional<std::string> home = homes.TryGetConstructHome(workbench->SpawnPoint().Id());
    // Matched by the call with true once the camera is back. A construct that belongs to no home
    // skips both.
    if (home) homes.ForceRoofHide(*home, false);
    co_await anchors.LookAtRoutine(Pose{workbench->ViewCameraPosition(), workbench->ViewCameraRotation()});
    for (float pause : {0.4f, 0.2f}) {
        if (workbench) workbench->Blink();
        co_await Seconds(pause);
    }
    co_await Seconds(0.3f);
    co_await anchors.ReturnRoutine();
    if (home) homes.ForceRoofHide(*home, true);
}

Routine WorkbenchSegmentUtility::Start() {
    auto& constructs = Services::Get<ConstructService>();
    constructs.SetInteractable(_workbenchId, true);
    while (!(_workbench = constructs.GetById(_workbenchId)) || !_workbench->IsStarted()) co_await NextFrame();
    _workbench->SetQuestOutline(true);
}

// The step may be stopped while Start still waits, with the Ref empty or the workbench not started
// yet; the outline is left alone then.
void WorkbenchSegmentUtility::Stop() {
    StopNavigation();
    if (_workbench && _workbench->IsStarted()) _workbench->SetQuestOutline(false);
}

void WorkbenchSegmentUtility::StartCameraFlight() const {
    constexpr float IgnoreCameraFlightDistance = 10; // metres
    float distance = Distance(Services::Get<Player>().Position(), _workbench->SpawnPoint().GetObject().Position());
    // At 9 metres nothing happens; from 10 on the camera flies, unless flights are switched off.
    if (distance < IgnoreCameraFlightDistance || Services::Get<CameraMover>().NoCameraFlight) return;
    Services::Get<CoroutineHost>().StartRoutine(FlyToWorkbenchRoutine(_workbench));
}

// Resource lines

void WorkbenchSegmentUtility::PrepareBehaviours(std::span<const ResourceAmount> required, bool construction) {
    if (HasLines())
        _behaviours = ShowResourceLines(required, construction ? SavedConstructs().FindConstructionState(_workbenchId) : nullptr);
}

void WorkbenchSegmentUtility::HideBehaviour(size_t index) {
    // Steps outside the quest line have no behaviours, so the range check lets callers hide a line
    // without asking for the kind of quest first.
    if (index < _behaviours.size() && _behaviours[index]) _behaviours[index]->Hide();
}

void WorkbenchSegmentUtility::ClearBehaviours() {
    // The controller is shared, so a quest of another kind must not wipe the quest line's rows.
    if (!HasLines()) return;
    _behaviours.clear();
    Services::Get<SubElementsController>().Clear();
}

// Guidance and timers

void WorkbenchSegmentUtility::UpdateNavigation() { _workbench && _workbench->IsOverheadShown() ? _navigation.Stop() : _navigation.Start(); }

void WorkbenchSegmentUtility::StopNavigation() { _navigation.Stop(); }

void WorkbenchSegmentUtility::SetBlockShowOverheadsTemporary(float seconds) const {
    _workbench->SetBlockShowOverheads(true);
    // Captures a copy of the Ref instead of this, as the step can be over before the time is up.
    Services::Get<Delay>().AfterTime(*_workbench, seconds, [workbench = _workbench] { workbench->SetBlockShowOverheads(false); });
}

Routine WorkbenchSegmentUtility::NavigateConstructionTime() {
    return NavigateTime([this] { return SavedConstructs().IsWorkbenchConstructed(_workbenchId); },
        [this] { return Services::Get<ConstructService>().GetConstructionTime(_workbenchId); });
}

Routine WorkbenchSegmentUtility::NavigateProductionTime() {
    auto isOver = [this] {
        const WorkbenchState* state = SavedConstructs().FindWorkbenchState(_workbenchId);
        // A missing state or timer counts as over, so nobody waits for a production that isn't
        // running.
        return !state || !state->TimerState || !state->TimerState->Started;
    };
    return NavigateTime(isOver, [this] { return Services::Get<ConstructService>().GetProducingTime(_workbenchId); });
}

Routine WorkbenchSegmentUtility::NavigateTime(Function<bool()> isOver, Function<TimeData()> getTime) {
    _context.Model->SetIsTimerShowing(true);
    // Hides the timer also when the routine is dropped halfway.
    Undo hideTimer([this] { _context.Model->SetIsTimerShowing(false); });
    for (bool isFull = false; !isOver(); co_await NextFrame()) {
        TimeData time = getTime();
        _context.Model->SetTimerProgress(time.Percentage);
        _context.Model->SetTimerTime(time.TimeLeft);
        // The exchange lets this branch run once, on the first frame with a full timer. The loop
        // itself goes on guiding until isOver holds.
        if (time.IsCompleted() && !std::exchange(isFull, true)) {
            KeepQuestLineTracked();
            hideTimer.Now();
        }
        UpdateNavigation();
    }
    StopNavigation();
}

void WorkbenchSegmentUtility::KeepQuestLineTracked() { Services::Get<DailyQuestService>().DisableAutoSwitching(); }

void WorkbenchSegmentUtility::Connect(
    const std::string& constructingWorkbenchId, const std::string& producingWorkbenchId, int requiredEnterAmount) {
    auto& constructs = Services::Get<ConstructService>();
    // Without a spawn point there is no position to deliver to, so no connection is made.
    if (const ConstructSpawnPoint* point = constructs.TryGetSpawnPoint(constructingWorkbenchId))
        constructs.TryConnectOrderToConstruction(
            constructingWorkbenchId, producingWorkbenchId, requiredEnterAmount, point->GetObject().Position());
}

} // namespace Vantor
