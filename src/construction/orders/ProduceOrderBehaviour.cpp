/*
 * Takes an order and turns it into a running timer. WaitForOrderRoutine shows the offer and
 * listens until StartOrder has started the timer, and the time methods then derive progress from
 * the saved start and ProducingAmount. RefreshOverhead picks the state of the card and, unless
 * blocked, fills in the cost.
 */
#include "construction/orders/ProduceOrderBehaviour.h"

#include "core/persistence/ResourceService.h"

namespace Vantor {

void IProduceOrderBehaviour::SetProduceAmount(int amount) {
    if (std::exchange(_produceAmount, amount) != amount && IsInteracted()) RefreshOverhead();
}

TimeData IProduceOrderBehaviour::GetTimeData() const {
    // Lets the time be read before Init has set _state.
    const WorkbenchState* state = _state ? _state : SavedConstructs().FindWorkbenchState(_config.Id);
    if (!state || !state->TimerState) return {};
    return TimeData::Since(state->TimerState->StartedTimeStamp, BuildTimeEach() * state->ProducingAmount);
}

TimeData IProduceOrderBehaviour::GetItemTimeData(TimeData order) const {
    // At 35 percent of 4 items, 1.4 are done: one is finished and the next is at 0.4, with 36 of
    // its 60 seconds left.
    float progress = order.Percentage * _state->ProducingAmount - GetProducedAmount(order);
    return {BuildTimeEach() * (1 - progress), progress};
}

Routine IProduceOrderBehaviour::WaitForOrderRoutine() {
    if (IsWorking()) co_return;
    RefreshOverhead();
    _overhead->ProduceClicked.Subscribe(*this, &IProduceOrderBehaviour::StartOrder);
    _resourceService->AmountSet.Subscribe(*this, [this] {
        if (IsInteracted()) RefreshOverhead();
    });
    _shouldHaveOverhead = false;
    for (; !IsWorking(); co_await NextFrame()) {
        if (!UpdatePlayerInside()) continue;
        RefreshOverhead();
        ShowNeededCounters(_config.ProduceResourcesNeeded);
    }
    _overhead->ProduceClicked.Unsubscribe(*this);
    _resourceService->AmountSet.Unsubscribe(*this);
}

void IProduceOrderBehaviour::StartOrder() {
    OrderCost cost(_config.ProduceResourcesNeeded, _produceAmount);
    if (_produceAmount < 1 || !cost.IsAffordable || _blocked || IsWorking()) return;
    // The offer is used up here, so the next order needs a new SetProduceAmount. The cost has to
    // be worked out before this clears the amount.
    _state->ProducingAmount = std::exchange(_produceAmount, 0);
    StartTimer(*_state->TimerState);
    for (const ResourceElementModel& model : cost.Models) _resourceService->Spend(model.Resource.Type, model.Resource.Amount);
    _overhead->SetTimerState();
}

void IProduceOrderBehaviour::RefreshOverhead() {
    RefreshBlockedState();
    if (!_overhead || _blocked) return;
    int amount = GetShownAmount();
    // Without an offer the card still shows the price of one item, but no button.
    _overhead->SetProduceButtonShown(_produceAmount >= 1);
    ShowCost(OrderCost(_config.ProduceResourcesNeeded, amount), amount);
}

void IProduceOrderBehaviour::RefreshBlockedState() {
    if (!_overhead) return;
    // A block comes first and hides even a running timer.
    if (_blocked)
        ShowBlocked();
    else if (IsWorking())
        _overhead->SetTimerState();
    else
        _overhead->SetRegularState();
}

} // namespace Vantor
