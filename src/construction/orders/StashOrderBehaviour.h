#pragma once

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/orders/CollectablePile.h"
#include "construction/orders/OrderOverheads.h"

namespace Vantor {

// The stash's one endless order: a van brings the chosen resource once a period, and the player picks it up from a pile.
class StashOrderBehaviour final : public IOrderBehaviour {
public:
    explicit StashOrderBehaviour(const StashConfig& config) : _config(config) {}

    void Init(Object& player, WorkbenchView& view, WorkbenchState& state) override;
    Routine RunOneCycle() override;
    void Stop() override;
    void ChooseBroughtType(int index);

    TimeData GetTimeData() const override { return TimeData::Since(_stashState.LastIncomeTimeStamp, _config.IncomeTimeSpan()); }

    bool ShouldHaveOverhead() const override { return true; }

    bool IsInteracted() const override; // the player stands at the pile

private:
    int GetStashedAmount() const;
    Routine IncomeRoutine();
    void CheckPickUp();
    void GiveItem();
    void RefreshPile();
    void RefreshOverhead(TimeData delivery);

    const StashConfig& _config;
    StashState& _stashState = SavedConstructs().StashState;
    Ref<UIStashWorkbenchOverhead> _overhead;
    CollectablePile _pile;
    RoutineHandle _incomeVisualisationRoutine;
    float _pickupTimePassed = 0; // seconds
};

} // namespace Vantor
