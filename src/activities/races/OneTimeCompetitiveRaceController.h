#pragma once

#include "activities/battle_areas/IOneTimeController.h"
#include "activities/races/CompetitiveRaceService.h"

namespace Vantor {

// A race that is driven once, beside the quest line, whatever its result. It cannot be ended early. Not used in this city.
class OneTimeCompetitiveRaceController final : public IOneTimeController {
public:
    OneTimeCompetitiveRaceController(const CompetitiveRaceLocalQuestConfig& config, NavigationLayer navigationLayer)
        : _config(config), _navigationLayer(std::move(navigationLayer)) {}

    bool IsCompleted() const override { return _completed; }

    Routine Run() override {
        _raceService->StartRace(_config.TrackId);
        _completed = false;
        co_await _raceService->RaceRoutine(_config, _navigationLayer, NavigationType::QuestLine);
        // A race that another one has replaced has not ended: it comes again with the next start of the level.
        bool isOver = _raceService->Status() == QuestStatus::Completed || _raceService->Status() == QuestStatus::Failed;
        co_await Until([isOver] { return isOver; });
        _completed = true;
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
