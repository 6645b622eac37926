#pragma once

#include "bandits/battle_areas/flow/BattleAreaFlowConfig.h"
#include "bandits/battle_areas/flow/IOneTimeController.h"

namespace Vantor {

class QuestViewModel;

// Plays one fight in a battle area, from its start to its chest.
class BattleAreaFlowContext final : public IOneTimeController {
public:
    explicit BattleAreaFlowContext(OneTimeBattleAreaConfig config) : _config(std::move(config)) {}

    bool IsCompleted() const override { return _isCompleted; }

    Routine Run() override;
    void SetFarNavigationEnabled(bool isEnabled) override;
    Routine Complete() override;
    void SetModel(QuestViewModel& questViewModel); // the quest's row, which it fills while the fight runs

private:
    OneTimeBattleAreaConfig _config;
    bool _isCompleted = false;
};

} // namespace Vantor
