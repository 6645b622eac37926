#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// The police alarm. It starts no chase, and ends once the police have lost sight of the player for a while, or the player has died.
class PoliceSystem final : public SceneServiceOf<PoliceSystem> {
public:
    Event<> AlarmEnabled, AlarmDisabled;

    bool Alarmed() const { return _alarmed; }

    void EnableAlarm();
    void DisableAlarm();

    static bool Obstructed(Vector3 positionTo, Vector3 positionFrom, float shortBy = 1.5f); // the ray stops `shortBy` metres early

    static void Describe(Describer<PoliceSystem>& type) {
        type.View<&PoliceSystem::Alarmed>();
        type.Fields<&PoliceSystem::_chaseOffDistance, &PoliceSystem::_chaseOffTime>();
    }

private:
    Routine AlarmRoutine();
    bool IsPlayerSeen() const;

    float _chaseOffDistance = 0; // m from which a policeman no longer sees the player
    float _chaseOffTime = 0; // s out of sight that end the alarm
    bool _alarmed = false;
};

} // namespace Vantor
