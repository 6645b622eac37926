/*
 * Keeps a rotating offer of missions in the saved state, along with the index of the one being
 * played. Init checks the saved offer when a level starts, UpdateMissions renews it once its time
 * is up, and CreateMissionsModel turns it into entries for the list. The methods that change the
 * state end by calling the save callback.
 */
#include "activities/robbery_missions/RobberyMissionGenerator.h"

#include "platform/base/Random.h"
#include "platform/time/Clock.h"
#include <cmath>

namespace Vantor {

// Rounds down rather than towards zero, so a negative difference wraps forward: saved at 23:55
// (86100) and read at 00:05 (300), -85800 becomes 600 seconds.
static double WrapToOneDay(double seconds) {
    constexpr double day = 24 * 60 * 60;
    return seconds - std::floor(seconds / day) * day;
}

static double LocalSecondsOfDay() { return WrapToOneDay(std::chrono::duration<double>(Clock::DeviceLocal().time_since_epoch()).count()); }

static bool HasCurrentMission(const RobberyMissionsState& state) {
    return state.CurrentMissionIndex >= 0 && size_t(state.CurrentMissionIndex) < state.CurrentMissions.size();
}

// Static, so that the service can ask it of the saved state before OnStart has built a generator.
bool RobberyMissionGenerator::IsMissionLevel(const RobberyMissionsState& state, int cityIndex) {
    return HasCurrentMission(state) && state.CurrentMissions[size_t(state.CurrentMissionIndex)].MissionSceneIndex == cityIndex;
}

void RobberyMissionGenerator::Init(int activeCityIndex) {
    // A stored time below 1 counts as never generated. A due offer must survive on the mission's
    // island because CurrentMissionIndex points into it.
    bool isDue = _state.LastMissionsGenerationTimeInSeconds < 1 || IsNeedUpdate();
    if (!IsOfferValid() || (isDue && !IsMissionLevel(_state, activeCityIndex))) GenerateNewState(true);
}

// A save from another version may name islands or layouts that no longer exist.
bool RobberyMissionGenerator::IsOfferValid() const {
    for (const auto& mission : _state.CurrentMissions)
        if (!_config.FindLayout(mission.MissionSceneIndex, mission.MissionLayout)) return false;
    return _state.CurrentMissions.size() > 0;
}

// Only the time of day is saved, so the elapsed time wraps at midnight.
double RobberyMissionGenerator::SecondsLeft() const {
    return _config.MinutesToMissionsUpdate * 60.0 - WrapToOneDay(LocalSecondsOfDay() - _state.LastMissionsGenerationTimeInSeconds);
}

TimeSpan RobberyMissionGenerator::GetCurrentTimer() const {
    return std::chrono::duration_cast<TimeSpan>(std::chrono::duration<double>(SecondsLeft()));
}

bool RobberyMissionGenerator::UpdateMissions() {
    if (!IsNeedUpdate()) return false;
    GenerateNewState(false);
    return true;
}

// Each entry is drawn independently, so the same mission can appear twice. The draws need an
// island, and a layout on each, which Check demands of the config.
void RobberyMissionGenerator::GenerateNewState(bool isNewState) {
    _state.CurrentMissions = SavedList<RobberyMissionsState::MissionData>();
    for (int i = 0; i < _config.MaxMissionsCount; ++i) {
        const auto& island = _config.IslandConfigs[size_t(GameRandom().Below(int(_config.IslandConfigs.size())))];
        _state.CurrentMissions.Add({island.IslandIndex, GameRandom().Below(int(island.Layouts.size())), false});
    }
    _state.LastMissionsGenerationTimeInSeconds = LocalSecondsOfDay();
    // Init passes true, since an old index would point into the new offer.
    if (isNewState) _state.HomeCityIndex = _state.CurrentMissionIndex = -1;
    _save();
}

std::span<const RobberyMissionElementModel> RobberyMissionGenerator::CreateMissionsModel() {
    _models.clear();
    for (const auto& mission : _state.CurrentMissions) {
        // Relies on Init having replaced an offer that names an unknown layout.
        const auto& layout = *_config.FindLayout(mission.MissionSceneIndex, mission.MissionLayout);
        _models.push_back(
            {layout.Title, layout.Level, _assets.Icon, layout.Scenery, layout.PowerRequired, layout.RewardAmount, mission.IsCompleted});
    }
    return _models;
}

void RobberyMissionGenerator::SaveMissionAndHomeSceneIndexes(int missionIndex, int homeSceneIndex) {
    _state.CurrentMissionIndex = missionIndex;
    _state.HomeCityIndex = homeSceneIndex;
    _save();
}

void RobberyMissionGenerator::CompleteCurrentMission() {
    // A second call finds the index at -1 and only saves again.
    if (HasCurrentMission(_state)) _state.CurrentMissions[size_t(_state.CurrentMissionIndex)].IsCompleted = true;
    _state.CurrentMissionIndex = -1;
    _save();
}

void RobberyMissionGenerator::ExitFromMission() { SaveMissionAndHomeSceneIndexes(-1, -1); }

void RobberyMissionGenerator::DebugResetTimer() {
    // Makes SecondsLeft return 5: with 30 minutes, the offer is dated 1795 seconds back.
    _state.LastMissionsGenerationTimeInSeconds = WrapToOneDay(LocalSecondsOfDay() - _config.MinutesToMissionsUpdate * 60.0 + 5);
    _save();
}

} // namespace Vantor
