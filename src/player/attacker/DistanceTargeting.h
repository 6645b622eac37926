#pragma once

#include "player/attacker/Attacker.h"
#include "units/model/UnitDistanceComparer.h"

namespace Vantor {

// Finds the nearest character of a role within a distance. It finds nothing outside an active battle area.
class DistanceTargeting final : public ITargeting {
public:
    DistanceTargeting(Character& character, UnitRole role, float distance, bool obstacleCheck)
        : _character(character), _role(role), _distance(distance), _obstacleCheck(obstacleCheck), _comparer(character) {}

    IUnitView* FindTarget(bool addDistance) override;
    bool CanTarget(const IUnitView& target) const override;

private:
    bool IsBehindObstacle(const Character& target) const;

    Ref<Character> _character;
    UnitRole _role;
    float _distance;
    bool _obstacleCheck;
    UnitDistanceComparer _comparer;
};

} // namespace Vantor
