#pragma once

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/orders/OrderOverheads.h"

namespace Vantor {

// What both kinds of producer share: the player orders a number of items, which finish one after another on a saved timer.
class IProduceOrderBehaviour : public IOrderBehaviour {
public:
    IProduceOrderBehaviour(const ProduceWorkbenchConfig& config, std::shared_ptr<const Sprite> icon)
        : _config(config), _icon(std::move(icon)) {}

    void SetProduceAmount(int amount); // the order that is offered; 0: none
    TimeData GetTimeData() const override; // of the whole order

    bool IsInteracted() const override { return !IsWorking() && _shouldHaveOverhead; }

protected:
    bool IsWorking() const { return _state && _state->TimerState->Started; }

    TimeSpan BuildTimeEach() const { return TimeSpan(_config.ProduceBuildTimeSeconds); }

    int GetProducedAmount() const { return IsWorking() ? GetProducedAmount(GetTimeData()) : 0; }

    int GetProducedAmount(TimeData order) const { return static_cast<int>(order.Percentage * _state->ProducingAmount); }

    TimeData GetItemTimeData(TimeData order) const; // of the item being made

    int GetShownAmount() const { return std::max(_produceAmount, 1); } // of items, on the card

    Routine WaitForOrderRoutine(); // ends at once while an order runs
    void RefreshOverhead();
    void RefreshBlockedState();
    virtual void ShowCost(const OrderCost& cost, int amount) = 0;
    virtual void ShowBlocked() = 0;

    const ProduceWorkbenchConfig& _config;
    std::shared_ptr<const Sprite> _icon;
    WorkbenchState* _state = nullptr;
    Ref<UIProducerOverhead> _overhead; // null before Init, and for a generator
    bool _blocked = false;

private:
    void StartOrder();

    int _produceAmount = 0;
};

} // namespace Vantor
