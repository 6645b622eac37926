#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// The police alarm. Once it is on, it stays on until the level ends; it starts no chase. No level contains one.
class PoliceSystem final : public SceneServiceOf<PoliceSystem> {
public:
    Event<> AlarmEnabled;

    bool Alarmed() const { return _alarmed; }

    void EnableAlarm() {
        if (!std::exchange(_alarmed, true)) AlarmEnabled.Raise();
    }

    static bool Obstructed(Vector3 positionTo, Vector3 positionFrom, float shortBy = 1.5f); // the ray stops `shortBy` metres early

    static void Describe(Describer<PoliceSystem>& type) { type.View<&PoliceSystem::Alarmed>(); }

private:
    bool _alarmed = false;
};

} // namespace Vantor
