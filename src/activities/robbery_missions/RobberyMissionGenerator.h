#pragma once

#include "activities/robbery_missions/RobberyMissionsConfig.h"
#include "core/persistence/QuestStates.h"
#include "core/utility/TimeSpanExtensions.h"
#include <span>
#include <vector>

namespace Vantor {

struct RobberyMissionElementModel {
    std::string_view Title, Level; // from the content
    std::shared_ptr<const Sprite> Icon, Scenery;
    int PowerRequired = 0, RewardAmount = 0;
    bool IsCompleted = false;
};

// Generates the saved offer of missions, renews it on a timer and remembers which one is being played. Driven by RobberyMissionsService.
class RobberyMissionGenerator {
public:
    RobberyMissionGenerator(
        const RobberyMissionsConfig& config, const RobberyMissionsAssets& assets, RobberyMissionsState& state, Function<void()> save)
        : _config(config), _assets(assets), _state(state), _save(std::move(save)) {}

    void Init(int activeCityIndex); // on the current mission's island the offer is kept, even if it is due
    bool UpdateMissions(); // returns true if the offer was renewed

    bool IsNeedUpdate() const { return SecondsLeft() <= 0; }

    TimeSpan GetCurrentTimer() const;
    std::span<const RobberyMissionElementModel> CreateMissionsModel(); // of the saved offer

    bool IsMissionStarted() const { return _state.CurrentMissionIndex >= 0; }

    int GetHomeCityIndex() const { return _state.HomeCityIndex; }

    int GetMissionLevelIndex() const { return Current().MissionSceneIndex; }

    int GetMissionLayoutIndex() const { return Current().MissionLayout; }

    static bool IsMissionLevel(const RobberyMissionsState& state, int cityIndex); // the island of the current mission

    void SaveMissionAndHomeSceneIndexes(int missionIndex, int homeSceneIndex);
    void CompleteCurrentMission();
    void ExitFromMission();
    void DebugResetTimer(); // the offer is renewed five seconds later

private:
    const RobberyMissionsState::MissionData& Current() const { return _state.CurrentMissions[size_t(_state.CurrentMissionIndex)]; }

    double SecondsLeft() const;
    bool IsOfferValid() const;
    void GenerateNewState(bool isNewState);

    const RobberyMissionsConfig& _config;
    const RobberyMissionsAssets& _assets;
    RobberyMissionsState& _state;
    Function<void()> _save;
    std::vector<RobberyMissionElementModel> _models;
};

} // namespace Vantor
