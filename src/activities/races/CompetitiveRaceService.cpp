#include "activities/races/CompetitiveRaceService.h"

#include "activities/races/CompetitiveRaceCore.h"
#include "platform/scene/Scenes.h"
#include "player/hub/PlayerService.h"
#include "quests/world/QuestTransportService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

CompetitiveRaceService::CompetitiveRaceService() = default;
CompetitiveRaceService::~CompetitiveRaceService() = default;

TransportLifecycle CompetitiveRaceService::Lifecycle() const { return {*_transportSpawnSystem, _config.MaxDistanceToCar}; }

void CompetitiveRaceService::OnStart() { _transportSpawnSystem = Make<TransportSpawnSystem>(); }

void CompetitiveRaceService::AddScene(Scene scene) {
    for (CompetitiveRaceTrack* track : scene.Components<CompetitiveRaceTrack>(Inactive::Skip)) _tracks.Add(track->Id(), track);
}

void CompetitiveRaceService::StartRace(const std::string& id) { _activeTracks.Add(_tracks.Get(id)); }

Routine CompetitiveRaceService::RaceRoutine(
    CompetitiveRaceLocalQuestConfig questConfig, NavigationLayer navigationLayer, NavigationType navigationType) {
    Ref<CompetitiveRaceTrack> track = _tracks.Get(questConfig.TrackId);
    DropRace();
    _core = Make<CompetitiveRaceCore>(
        CompetitiveRaceCoreContext{track, *_transportSpawnSystem, Lifecycle(), _config, navigationLayer, navigationType});
    co_await _core->StartRoutine(_core->Start());
}

void CompetitiveRaceService::AllowRace() {
    if (_core) _core->Allow();
}

void CompetitiveRaceService::StopRace(const std::string& id) {
    DropRace();
    _activeTracks.Remove(_tracks.Get(id));
}

void CompetitiveRaceService::DropRace() {
    if (_core) _core->Stop();
    _core = nullptr;
}

QuestStatus CompetitiveRaceService::Status() const { return _core ? _core->Status() : QuestStatus::Standby; }

bool CompetitiveRaceService::PlayerInRaceCar() const {
    const Car* car = Services::Get<PlayerService>().TryGetCar();
    for (const auto& [id, track] : _tracks)
        if (car && car == Services::Get<QuestTransportService>().TryGetTransport(track->PlayerTransport().Id())) return true;
    return false;
}

Vector3 CompetitiveRaceService::GetTrackStartPosition(std::string_view trackId) const {
    return Services::Get<LevelPreprocessConfig>().GetCompetitiveRacePlayerTransportPosition(trackId);
}

void CompetitiveRaceService::OnUpdate() {
    if (_transportSpawnSystem->GetPointCount() == 0) return;
    std::vector<TransportLifecycle::SpawnedTransport> spawned;
    Lifecycle().InstantiateTransportIfNeeded(spawned, false);
}

void CompetitiveRaceService::OnLateUpdate() {
    std::vector<TransportLifecycle::DestroyingPoint> lost;
    Lifecycle().Update(lost, false);
    if (_core)
        for (auto [point, reason] : lost) _core->ReleaseRival(*point);
    Lifecycle().DestroyPoints(lost);
    for (auto [point, reason] : lost) _transportSpawnSystem->RemovePoint(*point); // a wrecked rival is out of the race
    _transportSpawnSystem->DestroyDeadCars(Clock::Time());
}

} // namespace Vantor
