/*
 * Decides from range, area, life and line of sight whether a bandit turns aggressive, and frees
 * hiding spots whose occupant no longer lives.
 */
#include "bandits/spawning/BanditUtility.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "core/utility/GameplayUtility.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

bool BanditUtility::ShouldAggro(Vector3 characterPosition, float aggroRange) {
    Player& player = Services::Get<Player>();
    // A player exactly at the range still counts. Sharing ShouldDeAggro keeps a bandit from
    // turning aggressive where it would have to calm down at once.
    if (Distance(characterPosition, player.Position()) > aggroRange || ShouldDeAggro()) return false;
    if (Services::Get<CharacterUnitService>().IsDead(player)) return false;
    // The player's own car would block the ray.
    return !HasObstacleOrCar(characterPosition, player.Position()) || IsPlayerInCar();
}

bool BanditUtility::ShouldDeAggro() { return !Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea(); }

void BanditHidingSpot::ClearIfNeeded() {
    // An empty spot passes null here.
    if (!Services::Get<BanditsGroupService>().IsAlive(OccupiedBy())) Clear();
}

} // namespace Vantor
