/*
 * Picks the nearest character of the wanted role that is neither behind cover nor knocked out.
 * FindTarget searches afresh, while CanTarget tests one given unit against the plain distance.
 */
#include "player/attacker/DistanceTargeting.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/services/Services.h"
#include "core/utility/GameplayUtility.h"

#include <algorithm>

namespace Vantor {

IUnitView* DistanceTargeting::FindTarget(bool addDistance) {
    if (!Services::Get<BattleAreaService>().EnteredActiveArea()) return nullptr;
    // Static, so the buffer is reused between calls; all instances share it.
    static std::vector<Character*> candidates;
    // With a distance of 10 the extended search reaches 12, yet CanTarget still refuses a unit at
    // 11.
    float range = addDistance ? _distance * 1.2f : _distance;
    Services::Get<CharacterUnitService>().GetAllCharactersInRangeByRole(_character->Position(), range, _role, candidates);
    while (!candidates.empty()) { // the nearest usually passes, so sorting would be wasted
        auto nearest = std::ranges::min_element(candidates, _comparer);
        if (!IsBehindObstacle(**nearest) && !Services::Get<BanditsNpcService>().IsInKnockout(**nearest)) return *nearest;
        // Erasing makes the iterator invalid, so the next round searches the rest again.
        candidates.erase(nearest);
    }
    return nullptr;
}

bool DistanceTargeting::CanTarget(const IUnitView& target) const {
    const auto* character = dynamic_cast<const Character*>(&target);
    return character && Distance(_character->Position(), character->Position()) < _distance && !IsBehindObstacle(*character);
}

bool DistanceTargeting::IsBehindObstacle(const Character& target) const { return _obstacleCheck && HasObstacleOrCar(*_character, target); }

} // namespace Vantor
