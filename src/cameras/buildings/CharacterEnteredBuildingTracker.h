#pragma once

#include "cameras/buildings/Building.h"

namespace Vantor {

class Character;

// Tracks which building a character is in.
class CharacterEnteredBuildingTracker final : public Owner {
public:
    explicit CharacterEnteredBuildingTracker(const Character& character) : _character(character) {}

    Building* EnteredBuilding() const { return _enteredBuilding.Get(); } // null outdoors

    void Update(); // once a frame

private:
    const Character& _character;
    Ref<Building> _enteredBuilding;
};

} // namespace Vantor
