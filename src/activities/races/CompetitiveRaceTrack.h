/*
 * Describes one street race as components placed in a level: where the cars appear, where the
 * finish is, and which borders and props go with it. The track keeps no progress of a race; it
 * only hands out its places and switches its objects on and off. The references are followed
 * without a check, so a track has to be filled in completely before its accessors are used.
 */
#pragma once

#include "core/geometry/IPoint.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"

namespace Vantor {

// The finish of a race. Cars pass it along its forward axis.
class RacePoint final : public Component, public IPoint {
public:
    Vector3 Position() const override { return GetObject().Position(); }

    Quaternion Rotation() const override { return GetObject().Rotation(); }

    static void Describe(Describer<RacePoint>&) {}
};

// Where a rival's car appears.
class RaceTransportSpawnPoint final : public ConfiguredTransportSpawnPoint {
public:
    static void Describe(Describer<RaceTransportSpawnPoint>& type) { type.Base<ConfiguredTransportSpawnPoint>(); }
};

// Keeps a rival's spawn point and its first target together, so that one entry of the track stands
// for one rival.
struct EnemyBindings {
    Ref<RaceTransportSpawnPoint> SpawnPoint;
    Ref<Object> StartTargetPoint; // the rival drives there before the countdown
};

// The places and props of one street race. Its borders belong on the layer Fences, which traffic ignores.
class CompetitiveRaceTrack final : public Component {
public:
    const std::string& Id() const { return _id; }

    // The id of this transport is also how CompetitiveRaceService finds the player's car among the
    // quest transports.
    QuestTransportSpawnPoint& PlayerTransport() const { return *_playerTransport; }

    const RacePoint& FinishPoint() const { return *_finishPoint; }

    const std::vector<EnemyBindings>& EnemyPoints() const { return _enemyBindings; }

    const Object& PlayerInitialPivot() const { return *_playerInitialPivot; }

    const std::vector<Ref<QuestNpcSpawnPoint>>& QuestNpcSpawnPoints() const { return _questNpcSpawnPoints; }

    void EnableBorders() { SetBordersActive(true); }

    void DisableBorders() { SetBordersActive(false); }

    void EnableStartRoot() { _startRoot->SetActive(true); }

    void DisableStartRoot() { _startRoot->SetActive(false); }

    static void Describe(Describer<CompetitiveRaceTrack>& type) {
        using Track = CompetitiveRaceTrack;
        // A new field has to be added to this list as well, or the describer does not learn of it.
        type.Fields<&Track::_id, &Track::_playerTransport, &Track::_finishPoint, &Track::_enemyBindings, &Track::_borders,
            &Track::_playerInitialPivot, &Track::_questNpcSpawnPoints, &Track::_startRoot>();
    }

private:
    void SetBordersActive(bool isActive) {
        // An empty list is allowed and switches nothing, but each entry in it has to be set.
        for (const Ref<Object>& border : _borders) border->SetActive(isActive);
    }

    // The key under which CompetitiveRaceService stores the track and finds it again for a race.
    std::string _id;
    Ref<QuestTransportSpawnPoint> _playerTransport;
    Ref<RacePoint> _finishPoint;
    std::vector<EnemyBindings> _enemyBindings;
    std::vector<Ref<Object>> _borders;
    Ref<Object> _playerInitialPivot;
    std::vector<Ref<QuestNpcSpawnPoint>> _questNpcSpawnPoints;
    Ref<Object> _startRoot;
};

} // namespace Vantor
