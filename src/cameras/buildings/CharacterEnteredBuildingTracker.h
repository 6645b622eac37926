#pragma once

#include "cameras/buildings/Building.h"

namespace Vantor {

class Character;

// Says which building somebody is in.
class CharacterEnteredBuildingTracker final : public Owner {
public:
    explicit CharacterEnteredBuildingTracker(const Character& character) : _character(character) {}

    Building* EnteredBuilding() const { return _enteredBuilding.Get(); } // none: he is outside

    void Update(); // once a frame

private:
    const Character& _character;
    Ref<Building> _enteredBuilding;
};

} // namespace Vantor
