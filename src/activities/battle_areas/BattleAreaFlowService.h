#pragma once

#include "activities/battle_areas/OneTimeSegmentController.h"
#include "activities/battle_areas/RepeatedBattleAreaController.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "units/character/PlayerHooks.h"

namespace Vantor {

class QuestLineService;

// Owns what runs by itself in a city beside the quest line: one-time segments and repeated battle areas. Quest steps switch them on.
class BattleAreaFlowService final : public Owner, public IService, public IStart, public IUpdate, public IDestroy, public IPlayStarted {
public:
    using ComesAfter = ServiceList<QuestLineService>; // OnPlayStarted shows its targets on the layer of the quest line

    void OnStart() override;

    void OnUpdate() override { _repeatedController->Update(); }

    void Destroy() override;
    void OnPlayStarted() override;

    bool IsCompleted(std::string_view id) const { return _oneTimeSegmentController->IsCompeted(id); }

    void SetOneTimeAreaActive(std::string_view id) { _oneTimeSegmentController->RunOneTimeSegment(id); }

    void SetFarNavigationEnabled(std::string_view id, bool isEnabled) { // a completed segment ignores it
        if (!IsCompleted(id)) _oneTimeSegmentController->SetFarNavigationEnabled(id, isEnabled);
    }

    void SetModel(std::string_view id, QuestViewModel* questViewModel) {
        _oneTimeSegmentController->SetBattleAreaModel(id, questViewModel);
    }

    Routine Complete(std::string id) { return _oneTimeSegmentController->Complete(std::move(id)); }

    static void SaveAsCompleted(const std::string& id); // for skipped quests; the level must be loaded again

private:
    std::shared_ptr<GameState> _gameState; // the state that the level began with
    Own<RepeatedBattleAreaController> _repeatedController;
    Own<OneTimeSegmentController> _oneTimeSegmentController;
};

} // namespace Vantor
