#pragma once

#include "units/character/Character.h"

namespace Vantor {

// When a bandit turns aggressive, and when it calms down.
struct BanditUtility {
    static bool ShouldAggro(Vector3 characterPosition, float aggroRange);
    static bool ShouldDeAggro(); // the player is in no active battle area
};

// A place that one bandit can take. Not used in this city.
class BanditHidingSpot final : public Component {
public:
    Character* OccupiedBy() const { return _occupiedBy.Get(); }

    void Occupy(Character& bandit) { _occupiedBy = bandit; }

    void Clear() { _occupiedBy = nullptr; }

    void ClearIfNeeded(); // when the occupant is dead or gone

    static void Describe(Describer<BanditHidingSpot>&) {}

private:
    Ref<Character> _occupiedBy;
};

} // namespace Vantor
