#pragma once

#include "activities/races/CompetitiveRaceService.h"
#include "bandits/battle_areas/flow/IOneTimeController.h"

namespace Vantor {

// A race that is driven once, beside the quest line. It is set up again after each failure, and cannot be ended early.
class OneTimeCompetitiveRaceController final : public IOneTimeController {
public:
    OneTimeCompetitiveRaceController(const CompetitiveRaceLocalQuestConfig& config, NavigationLayer navigationLayer)
        : _config(config), _navigationLayer(std::move(navigationLayer)) {}

    bool IsCompleted() const override { return _completed; }

    Routine Run() override {
        _raceService->StartRace(_config.TrackId);
        for (_completed = false; !_completed; _completed = _raceService->Status() == QuestStatus::Completed)
            co_await _raceService->RaceRoutine(_config, _navigationLayer, NavigationType::QuestLine);
    }

    void SetFarNavigationEnabled(bool) override {}

    Routine Complete() override { co_return; }

private:
    const CompetitiveRaceLocalQuestConfig& _config;
    NavigationLayer _navigationLayer;
    Uses<CompetitiveRaceService> _raceService;
    bool _completed = false;
};

} // namespace Vantor
