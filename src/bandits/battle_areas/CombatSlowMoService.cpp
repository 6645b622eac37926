/*
 * Slows time for a moment when the last bandit of the entered active area falls. Each update
 * compares the number of bandits with the one before, and a drop to zero starts a routine unless
 * one is running or the cooldown has not passed.
 */
#include "bandits/battle_areas/CombatSlowMoService.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "core/time/GameTimeService.h"
#include "platform/time/Clock.h"

namespace Vantor {

static constexpr float StandardCooldownTime = 10; // seconds
static constexpr float SlowMoScale = 0.22f;

void CombatSlowMoService::OnUpdate() {
    if (Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea()) {
        int alive = GetAliveBanditsAmount();
        // Needs a drop from above zero: counts of 2, 1, 0 trigger it once, while repeated zeros do
        // not.
        if (alive == 0 && _countBefore > 0) TryGoSlowMo();
        _countBefore = alive;
    }
    // Counted outside fights too, so the cooldown also passes between them.
    _standardSlowMoTimeElapsed += Clock::Delta();
}

// The time scale outlives the level, so it must be reset here.
void CombatSlowMoService::Destroy() {
    if (_slowMo.IsRunning()) Services::Get<GameTimeService>().SetTimeFrozenImmediately(*this, false);
}

int CombatSlowMoService::GetAliveBanditsAmount() const {
    BattleArea* area = Services::Get<BattleAreaService>().EnteredActiveArea();
    if (!area) return 0;
    BattleAreaActivityHandle activity = Services::Get<SceneBattleAreaActivities>().GetActivityHandle(*area);
    return Services::Get<BanditSpawnRequestProvider>().CountRequested(
        Services::Get<BattleAreaActivityDataService>().GetAllPointHandles(activity));
}

void CombatSlowMoService::TryGoSlowMo() {
    if (_slowMo.IsRunning() || _standardSlowMoTimeElapsed < StandardCooldownTime) return;
    // The cooldown runs from the start of the slow motion, not from its end.
    _standardSlowMoTimeElapsed = 0;
    _slowMo = StartRoutine(GoSlowMoRoutine());
}

Routine CombatSlowMoService::GoSlowMoRoutine() {
    auto& time = Services::Get<GameTimeService>();
    // Time drops to 0.22 at once, and the awaited routine then eases it back to 1.
    time.SetTimeFrozenImmediately(*this, SlowMoScale);
    co_await time.FreezeTimeScaleChangeRoutine(*this, 1, 0.3f, Ease::InQuad, 1);
}

} // namespace Vantor
