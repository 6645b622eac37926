#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// Slows the game for a moment when the last bandit of the area that the player fights in falls.
class CombatSlowMoService final : public Owner, public IService, public IUpdate, public IDestroy {
public:
    void OnUpdate() override;
    void Destroy() override;

    int GetAliveBanditsAmount() const; // in the entered area, spawned or not
    void TryGoSlowMo(); // at most once every ten seconds of game time

private:
    Routine GoSlowMoRoutine();

    int _countBefore = 0;
    float _standardSlowMoTimeElapsed = 0; // seconds
    RoutineHandle _slowMo;
};

} // namespace Vantor
