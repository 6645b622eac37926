#pragma once

#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/TimerBehaviour.h"
#include "construction/orders/OrderOverheads.h"

namespace Vantor {

class PlayerService;

// The tool bench's orders: each one raises the bat by a level, for a price and a timer, up to the bench's cap.
class UpgradeOrderBehaviour final : public IOrderBehaviour {
public:
    UpgradeOrderBehaviour(std::string id, const ConstructConfigs& configs)
        : _id(std::move(id)), _configs(configs), _maxLevel(configs.GetUpgradeLevelMax(_id) - 1) {}

    void Init(Object& player, WorkbenchView& view, WorkbenchState& state) override;
    Routine RunOneCycle() override;
    TimeData GetTimeData() const override;
    bool ShouldHaveOverhead() const override;

    bool IsInteracted() const override { return _shouldHaveOverhead && !_timerBehaviour; }

private:
    int ToolLevel() const; // as saved, from 0

    bool CanUpgrade() const { return ToolLevel() < _maxLevel; }

    std::span<const ResourceAmount> Cost() const { return _configs.GetUpgradeResourcesNeeded(ToolLevel() + 1); }

    bool IsNextToolUnlocked() const;

    Routine WaitForOrderRoutine();
    void StartOrder();
    Routine TimerRoutine();
    void LevelUp();
    void RefreshOverhead();
    void RefreshIconAndTitle();

    Uses<PlayerService> _playerService;
    std::string _id;
    const ConstructConfigs& _configs;
    int _maxLevel;

    TimerState* _timerState = nullptr;
    Ref<UIUpgradeWorkbenchOverhead> _overhead;
    Own<TimerBehaviour> _timerBehaviour; // only while the timer runs or waits for its tap
    bool _isResting = false; // after a level-up the overhead stays away for a while
};

} // namespace Vantor
