/*
 * Runs producers whose items wait on a pile until the player collects them. Two routines work side
 * by side: RunOneCycle starts production and follows its timer, and HandOutRoutine gives out
 * finished items while the player is inside. They share the saved start time and ProducingAmount,
 * from which the number of finished items is worked out anew each time. A converter's cycle ends
 * when its last item is handed out; a generator's amount does not drop here, so its watch loop
 * keeps running.
 */
#include "construction/orders/ProduceCollectableOrderBehaviour.h"

#include "core/services/CoroutineHost.h"
#include "platform/base/Text.h"

namespace Vantor {

void ProduceCollectableOrderBehaviour::Init(Object& player, WorkbenchView& view, WorkbenchState& state) {
    Attach(player, view);
    _state = &state;
    if (IsGenerator()) {
        _generatorOverhead = AddOverhead<UIGeneratorWorkbenchOverhead>(view.OverheadPivot());
        _generatorOverhead->SetIcon(_icon);
        _generatorOverhead->SetAmount(0, _config.MaxGenerated);
    } else {
        _overhead = _converterOverhead = AddOverhead<UIConverterWorkbenchOverhead>(view.OverheadPivot());
        _overhead->SetIcon(_icon);
        // Needs _state and the overhead from above: it shows the timer at once if a saved order is
        // still running.
        RefreshBlockedState();
    }
    Services::Get<CoroutineHost>().StartRoutine(HandOutRoutine());
}

void ProduceCollectableOrderBehaviour::Stop() {
    IProduceOrderBehaviour::Stop();
    _pile.Clear();
}

void ProduceCollectableOrderBehaviour::SetCharacterLocked(bool isLocked) {
    _blocked = isLocked;
    RefreshOverhead();
}

void ProduceCollectableOrderBehaviour::ShowCost(const OrderCost& cost, int amount) {
    _converterOverhead->SetConverterView(cost, _config.ProduceResourceType, amount);
}

Routine ProduceCollectableOrderBehaviour::RunOneCycle() {
    if (!IsGenerator()) {
        co_await WaitForOrderRoutine();
    } else if (!IsWorking()) {
        // A generator whose saved timer still runs skips this and keeps its progress.
        _state->ProducingAmount = _config.MaxGenerated;
        StartTimer(*_state->TimerState);
    }
    _view->StartAnimateWorking();
    co_await WatchProductionRoutine();
    _view->StopAnimateWorking();
    _shouldHaveOverhead = false;
    _state->TimerState->Started = false;
}

Routine ProduceCollectableOrderBehaviour::WatchProductionRoutine() {
    _shouldHaveOverhead = true;
    if (_overhead) {
        UIConstructionTimer& timer = _overhead->Timer();
        timer.SpeedUpClicked.Subscribe(*this,
            [this] { _speedUp->Accept(_config.Id, *_state->TimerState, [this] { return BuildTimeEach() * _state->ProducingAmount; }); });
        timer.SetProgressState(!_overhead->IsVisible());
        timer.SetSpeedUpTime(SpeedUpOffer::AdTimeReducementMinutes);
    }
    for (; _state->ProducingAmount > 0; co_await NextFrame()) {
        TimeData order = GetTimeData();
        RefreshPile(GetProducedAmount(order));
        if (IsGenerator() && !_shouldHaveOverhead && !order.IsCompleted()) { // it was full, and the player has taken some
            _view->StartAnimateWorking();
            _shouldHaveOverhead = true;
        }
        // Once an order is complete, a converter just needs its pile kept up to date until the
        // items are collected.
        if (!_shouldHaveOverhead) continue;
        ShowProgress(order);
        if (!order.IsCompleted()) continue;
        _view->StopAnimateWorking();
        _shouldHaveOverhead = false;
        _speedUp->RemoveTracking();
    }
    if (_overhead) _overhead->Timer().SpeedUpClicked.Unsubscribe(*this);
}

void ProduceCollectableOrderBehaviour::ShowProgress(TimeData order) {
    if (IsGenerator()) return _generatorOverhead->SetAmount(GetProducedAmount(order), _config.MaxGenerated);
    UIConstructionTimer& timer = _overhead->Timer();
    timer.SetWaitingTimer(GetItemTimeData(order));
    // Of 10 items with 3 finished, 7 are left. Handing one out lowers both numbers, to 9 and 2, so
    // the label stays the same.
    int unfinished = _state->ProducingAmount - GetProducedAmount(order);
    if (std::exchange(_shownUnfinished, unfinished) != unfinished) timer.SetResourceText(ToText(unfinished));
    SpeedUpButtonState button = SpeedUpOffer::ButtonFor(order.TimeLeft);
    timer.SetSpeedUpButtonState(button, !IsOverheadShown());
    if (button != SpeedUpButtonState::NoButton) _speedUp->Track(_config.Id);
}

// The items come faster and faster while the player stays.
Routine ProduceCollectableOrderBehaviour::HandOutRoutine() {
    constexpr float longest = 0.25f, shortest = 0.075f, factor = 0.8f; // seconds between two items
    for (float interval = longest;; co_await NextFrame()) {
        int produced = IsPlayerInside() ? GetProducedAmount() : 0;
        if (produced <= 0) {
            interval = longest;
            continue;
        }
        RefreshPile(produced);
        GiveItem(produced);
        // The waits run 0.2, 0.16, 0.128, 0.102 and 0.082 seconds and then stay at 0.075. Leaving
        // the area or running out of finished items starts them over.
        interval = std::max(interval * factor, shortest);
        co_await Seconds(interval);
    }
}

// The pile stops one short of the slots: 8 slots and 12 finished items show 7 models.
void ProduceCollectableOrderBehaviour::RefreshPile(int produced) {
    while (_pile.Count() < std::min(produced, _view->PileSlots() - 1)) _pile.Add(*_view, Product());
}

// The timer's start moves forward by one item's time, so that the end of a converter's order stays where it is.
// A generator that has been full for long fills up again as fast as it is emptied, until it has made up for that time.
void ProduceCollectableOrderBehaviour::GiveItem(int produced) {
    if (_pile.Count() == 0) return;
    // While more items are finished than shown, an extra one is given and the pile keeps its
    // height; the top one goes once the pile shows them all.
    if (_pile.Count() < produced)
        _pile.GiveExtra(*_view, Product());
    else
        _pile.GiveTop();
    // A converter with 10 items of 60 seconds, 3 of them finished, goes on with 9 items and a
    // start 60 seconds later: the end stays at 600, and 120 of 540 seconds make 2 finished. A
    // generator keeps its amount, so its end moves 60 seconds later.
    _state->TimerState->StartedTimeStamp += _config.ProduceBuildTimeSeconds;
    if (!IsGenerator()) --_state->ProducingAmount;
}

} // namespace Vantor
