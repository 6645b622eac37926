#include "bandits/battle_areas/flow/BattleAreaFlowContext.h"

#include "core/services/NotYet.h"

namespace Vantor {

Routine BattleAreaFlowContext::Run() {
    NotYet("CompleteBattleAreaCore"); // made from _config on the quest line's layer; await its Run(false) in place of this wait
    co_await Until([this] { return _isCompleted; });
    _isCompleted = true;
}

Routine BattleAreaFlowContext::Complete() {
    NotYet("CompleteBattleAreaCore"); // await its ForceComplete
    _isCompleted = true;
    co_return;
}

void BattleAreaFlowContext::SetFarNavigationEnabled(bool) { NotYet("CompleteBattleAreaCore"); }

void BattleAreaFlowContext::SetModel(QuestViewModel&) { NotYet("CompleteBattleAreaCore"); }

} // namespace Vantor
