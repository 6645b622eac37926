#include "bandits/spawning/BanditUtility.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "core/utility/GameplayUtility.h"
#include "player/hub/Player.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

bool BanditUtility::IsPlayerNear(Vector3 characterPosition, float range) {
    Player& player = Services::Get<Player>();
    return Distance(characterPosition, player.Position()) <= range && !ShouldDeAggro() &&
           !Services::Get<CharacterUnitService>().IsDead(player);
}

bool BanditUtility::ShouldAggro(Vector3 characterPosition, float aggroRange) {
    if (!IsPlayerNear(characterPosition, aggroRange)) return false;
    Player& player = Services::Get<Player>();
    // The player's own car would block the ray.
    return !HasObstacleOrCar(characterPosition, player.Position()) || IsPlayerInCar();
}

bool BanditUtility::ShouldDeAggro() { return !Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea(); }

void BanditHidingSpot::ClearIfNeeded() {
    if (!Services::Get<BanditsGroupService>().IsAlive(OccupiedBy())) Clear();
}

} // namespace Vantor
