#include "playtest/player/Fighter.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/utility/GameplayUtility.h"
#include "platform/time/Clock.h"
#include "playtest/player/Dodging.h"
#include "playtest/player/Gestures.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

namespace Vantor {

static float HealthOfAllBandits() {
    float health = 0;
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts())
        if (!context.IsDeathStarted()) health += Services::Get<UnitService>().GetHealth(*context.Character);
    return health;
}

Routine Fighter::Fight(Ref<Character> bandit) {
    constexpr float range = 6, closeRange = 2; // m
    constexpr float warningTime = 1.5f; // s; in a hail of grenades the next warning begins before the last one ends
    constexpr float patience = 5; // s of shooting without a hit, after which the player goes closer: shots that graze a corner end there
    Vector3 here = ThePlayer().Position(), there = bandit->Position();
    std::optional<Vector3> safe = _dodges == Dodges::No ? std::nullopt : FindDodge(here);
    if (!safe || Clock::Time() > _warnedAt + warningTime) { // drawn before each warning
        _seesWarning = _dodges == Dodges::Yes || Chance(0.5f);
        _warnedAt = Clock::Time();
    }
    if (safe && _seesWarning) {
        for (int i = 0; i < 6 && HasPlayer() && FlatDistanceTo(*safe) > 0.6f; ++i) co_await _walker.Walk(*safe, 0.5f);
        _lastHit = Clock::Time();
        co_return;
    }
    float health = HealthOfAllBandits();
    if (std::exchange(_banditHealth, health) != health) _lastHit = Clock::Time();
    // Without hits, going closer and standing take turns. A bandit outside the area is awaited inside, since the gun fires only there.
    auto& areas = Services::Get<BattleAreaService>();
    bool goesCloser = std::fmod(Clock::Time() - _lastHit, 2 * patience) > patience;
    float wanted = goesCloser ? closeRange : areas.IsPointInsideEnteredActiveArea(there) ? range : INFINITY;
    bool canShoot = areas.IsPlayerEnteredActiveArea() && Distance(here, there) < wanted && !HasObstacleOrCar(here, there);
    co_await (canShoot ? _walker.Rest(Moment) : _walker.Walk(there, 1));
}

Character* NearestBandit(BanditsIn where) {
    Character* nearest = nullptr;
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts()) {
        if (context.IsDeathStarted()) continue;
        Character& bandit = *context.Character;
        if (Services::Get<UnitService>().IsDead(bandit)) continue;
        bool isOpponent =
            context.Behaviour->IsAggroed() || Services::Get<BattleAreaService>().IsPointInsideEnteredActiveArea(bandit.Position());
        if (where == BanditsIn::EnteredArea && !isOpponent) continue;
        if (!nearest || FlatDistanceTo(bandit.Position()) < FlatDistanceTo(nearest->Position())) nearest = &bandit;
    }
    return nearest;
}

} // namespace Vantor
