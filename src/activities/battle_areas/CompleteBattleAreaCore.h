#pragma once

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "quests/steps/Segment.h"

#include <optional>

namespace Vantor {

// Plays one layout of an activity from its start to its chests, with a progress row in the quest's view. It never fails: the fight goes
// on after the player's death.
class CompleteBattleAreaCore final : public Owner {
public:
    CompleteBattleAreaCore(NavigationType type, NavigationLayer layer, OneTimeBattleAreaConfig config)
        : _type(type), _layer(std::move(layer)), _config(std::move(config)) {}

    Routine Run(bool activateFarNavigation);
    Routine ForceComplete(); // ends the fight now; the chests appear only once, even with several callers
    void Stop();

    void SetModel(QuestViewModel* model); // null: no row
    void SetFarNavigationEnabled(bool isEnabled); // call only after Run has started

    QuestStatus GetStatus() const { return _status; }

private:
    Routine CompletionRoutine();
    Routine ChestsRoutine();
    void RefreshModel();
    void ClearRow();

    NavigationType _type;
    NavigationLayer _layer;
    OneTimeBattleAreaConfig _config;

    BattleAreaActivityHandle _activity{};
    Own<KillBanditGroupsCore> _fight;
    QuestViewModel* _model = nullptr;
    std::optional<Vector3> _latestBanditDeathPoint;
    std::optional<RoutineHandle> _completion;
    int _presentedKillCount = 0;
    QuestStatus _status = QuestStatus::Standby;
};

} // namespace Vantor
