/*
 * Takes a construct from unpaid to built in one coroutine: a wait for resources, then a timer,
 * then the removal of the overhead. Taps move resources from the wallet into the saved
 * ConstructionState, and the waiting loop polls that record, so a later visit goes on from what
 * was entered before. Init must come first, because it sets the state and the overhead that the
 * routines use.
 */
#include "construction/constructs/ClickBuildingBehaviour.h"

#include "construction/constructs/WorkbenchView.h"
#include "core/persistence/ResourceService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void ClickBuildingBehaviour::Init(Object& player, WorkbenchView& view) {
    Attach(player, view);
    _state = &FindOrAddConstructionState(_id);
    _overhead = AddOverhead<UIConstructionOverhead>(view.OverheadPivot());
    _overhead->SetTitle(_title);
}

// A construct that needs nothing never starts its timer, which therefore counts as over.
Routine ClickBuildingBehaviour::BuildingRoutine() {
    _overhead->SetRegularState();
    if (!IsEverythingEntered(*_state, _resourcesNeeded)) co_await ResourceRoutine();
    if (_constructionTime >= TimeSpan(0.1)) co_await TimerRoutine();
    RemoveOverhead();
}

Routine ClickBuildingBehaviour::ResourceRoutine() {
    ShowRows();
    _overhead->FillResourceClicked.Subscribe(*this, &ClickBuildingBehaviour::Fill);
    _resourceService->AmountSet.Subscribe(*this, [this] { // loot may still be flying in when the player arrives
        if (_shouldHaveOverhead) ShowRows();
    });
    // A continue still runs the co_await in the loop header, so one frame passes either way. The
    // body below it runs only in the frame in which the player steps in.
    for (; !IsEverythingEntered(*_state, _resourcesNeeded); co_await NextFrame()) {
        if (!UpdatePlayerInside()) continue;
        ShowRows();
        ShowNeededCounters(_resourcesNeeded);
    }

    HideNeededCounters(); // also of what was entered on an earlier visit
    // Stamped before the pauses below, so their second (0.7 + 0.3) already counts as building
    // time.
    StartTimer(*_state->TimerState);
    _overhead->FillResourceClicked.Unsubscribe(*this);
    _resourceService->AmountSet.Unsubscribe(*this);
    co_await Seconds(0.7f);
    _shouldHaveOverhead = false;
    co_await Seconds(0.3f);
}

void ClickBuildingBehaviour::Fill(ResourceType type) {
    // The type must be one of the needed ones. With 10 needed, 4 entered and 3 in the wallet, 6
    // are missing and 3 are taken. A surplus makes the missing amount negative, and nothing is
    // spent.
    int missing = FindBy(_resourcesNeeded, type, &ResourceAmount::Type)->Amount - GetEnteredAmount(*_state, type);
    int amount = std::min(_resourceService->Get(type), missing);
    if (amount <= 0) return;
    AddEnteredAmount(*_state, type, amount);
    _resourceService->Spend(type, amount);
    Services::Get<SoundService>().PlayItemPut(_view->GetObject().Position());
    ShowRows();
}

void ClickBuildingBehaviour::ShowRows() {
    _overhead->SetWaitingForResources(CreateFillModels(_resourcesNeeded, *_state, true), !_overhead->IsVisible());
}

Routine ClickBuildingBehaviour::TimerRoutine() {
    _overhead->SetTimerState();
    // While this object exists, GetTimeData and ShouldHaveOverhead answer from it and IsInteracted
    // is false.
    _timerBehaviour = Make<TimerBehaviour>(_id, _overhead->Timer(), *_overheadContainer, *_state->TimerState, _constructionTime);
    _timerBehaviour->ScheduleNotification("complete_construction", _title);
    _timerBehaviour->ScheduleNotification("complete_construction_repeat", _title);
    _view->AnimateStartBuilding();
    co_await _timerBehaviour->WaitForTimerRoutine();
    _view->AnimateStopBuildingAnimation();
    co_await _timerBehaviour->WaitForCompleteRoutine();
    _view->AnimateFullStopBuilding();
    _timerBehaviour.reset();
}

} // namespace Vantor
