#pragma once

#include "activities/races/RaceConfigs.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Event.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"
#include "quests/steps/Segment.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

class CompetitiveRaceCore;
class CompetitiveRaceTrack;
class TransportSpawnSystem;

// Knows the level's race tracks, keeps the rivals' cars, and runs one race at a time. One step prepares a race, and another allows it.
class CompetitiveRaceService final : public Owner,
                                     public IService,
                                     public ISceneReceiver,
                                     public IStart,
                                     public IUpdate,
                                     public ILateUpdate {
public:
    CompetitiveRaceService();
    ~CompetitiveRaceService() override;

    void AddScene(Scene scene) override;

    // These throw KeyNotFound for an unknown track id.
    void StartRace(const std::string& id);
    // Replaces the current race, and ends when the new one is over or stopped.
    Routine RaceRoutine(CompetitiveRaceLocalQuestConfig questConfig, NavigationLayer navigationLayer, NavigationType navigationType);
    void AllowRace();
    void StopRace(const std::string& id);

    QuestStatus Status() const;

    const CompetitiveRaceCore* CurrentRace() const { return _core.get(); }

    bool PlayerInRaceCar() const; // not used in this city
    Vector3 GetTrackStartPosition(std::string_view trackId) const; // not used in this city

    // Unlike the status, this cannot be missed when the race is stopped in the frame in which it is completed.
    Event<> RaceCompleted;

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void DropRace();

    const CompetitiveRaceConfig& _config = Content::Only<CompetitiveRaceConfig>();
    OrderedMap<std::string, Ref<CompetitiveRaceTrack>> _tracks;
    OrderedSet<Ref<CompetitiveRaceTrack>> _activeTracks;
    Own<TransportSpawnSystem> _transportSpawnSystem;
    Own<CompetitiveRaceCore> _core;
};

} // namespace Vantor
