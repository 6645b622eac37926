#pragma once

#include "activities/battle_areas/CompleteBattleAreaCore.h"
#include "activities/battle_areas/IOneTimeController.h"

namespace Vantor {

// Plays one fight in a battle area, from its start to its chest.
class BattleAreaFlowContext final : public IOneTimeController {
public:
    BattleAreaFlowContext(OneTimeBattleAreaConfig config, NavigationLayer layer)
        : _core(Make<CompleteBattleAreaCore>(NavigationType::QuestLine, std::move(layer), std::move(config))) {}

    bool IsCompleted() const override { return _isCompleted; }

    Routine Run() override { return CompleteAfter(_core->Run(false)); }

    Routine Complete() override { return CompleteAfter(_core->ForceComplete()); }

    void SetFarNavigationEnabled(bool isEnabled) override { _core->SetFarNavigationEnabled(isEnabled); }

    void SetModel(QuestViewModel* model) { _core->SetModel(model); } // the quest's row, which it fills while the fight runs

private:
    Routine CompleteAfter(Routine fight) {
        co_await std::move(fight);
        _isCompleted = true;
    }

    Own<CompleteBattleAreaCore> _core;
    bool _isCompleted = false;
};

} // namespace Vantor
