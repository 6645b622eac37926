/*
 * Collects the street race tracks of the loaded scenes and runs one race at a time on them.
 * OnStart has to come before the update hooks and RaceRoutine, because they use the spawn system
 * made there. RaceRoutine ends the previous core, makes a new one and waits for it, while
 * AllowRace, StopRace and Status act on whichever core exists at that moment. The rivals' cars
 * belong to the shared spawn system, and its leaving event is passed on to the core.
 */
#include "activities/races/CompetitiveRaceService.h"

#include "activities/races/CompetitiveRaceCore.h"
#include "platform/scene/Scenes.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <algorithm>

namespace Vantor {

CompetitiveRaceService::CompetitiveRaceService() = default;
CompetitiveRaceService::~CompetitiveRaceService() = default;

void CompetitiveRaceService::OnStart() {
    _transportSpawnSystem = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = _config.MaxDistanceToCar});
    _transportSpawnSystem->CarLeaving.Subscribe(*this, [this](Car&, ITransportSpawnPoint* point) {
        if (!point) return;
        // The core has to let go of the car while its spawn point still exists, so this comes
        // before RemovePoint.
        if (_core) _core->ReleaseRival(*point);
        _transportSpawnSystem->RemovePoint(*point); // a wrecked rival is out of the race
    });
}

void CompetitiveRaceService::AddScene(Scene scene) {
    for (CompetitiveRaceTrack* track : scene.Components<CompetitiveRaceTrack>(Inactive::Skip)) _tracks.Add(track->Id(), track);
}

void CompetitiveRaceService::StartRace(const std::string& id) { _activeTracks.Add(_tracks.Get(id)); }

Routine CompetitiveRaceService::RaceRoutine(
    CompetitiveRaceLocalQuestConfig questConfig, NavigationLayer navigationLayer, NavigationType navigationType) {
    // The track is looked up first, so that an unknown id throws while the current race is still
    // untouched.
    Ref<CompetitiveRaceTrack> track = _tracks.Get(questConfig.TrackId);
    DropRace();
    _core = Make<CompetitiveRaceCore>(CompetitiveRaceCoreContext{track, *_transportSpawnSystem, _config, navigationLayer, navigationType});
    co_await _core->StartRoutine(_core->Start());
}

void CompetitiveRaceService::AllowRace() {
    if (_core) _core->Allow();
}

void CompetitiveRaceService::StopRace(const std::string& id) {
    DropRace();
    _activeTracks.Remove(_tracks.Get(id));
}

// Without a core this does nothing. Afterwards Status falls back to Standby, so a result has to be
// read before the race is dropped.
void CompetitiveRaceService::DropRace() {
    if (_core) _core->Stop();
    _core = nullptr;
}

QuestStatus CompetitiveRaceService::Status() const { return _core ? _core->Status() : QuestStatus::Standby; }

bool CompetitiveRaceService::PlayerInRaceCar() const {
    return std::ranges::any_of(_tracks, [](const auto& entry) {
        return IsPlayerInsideCar(Services::Get<QuestTransportService>().TryGetTransport(entry.Value->PlayerTransport().Id()));
    });
}

Vector3 CompetitiveRaceService::GetTrackStartPosition(std::string_view trackId) const {
    return Services::Get<LevelPreprocessConfig>().GetCompetitiveRacePlayerTransportPosition(trackId);
}

void CompetitiveRaceService::OnUpdate() {
    std::vector<ITransportSpawnPoint*> points;
    _transportSpawnSystem->InstantiateTransportIfNeeded(points);
}

void CompetitiveRaceService::OnLateUpdate() { _transportSpawnSystem->Update(); }

} // namespace Vantor
