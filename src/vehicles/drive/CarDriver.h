#pragma once

namespace Vantor {

class Car;
class Character;

// Not cached, because cars can be spawned before the player exists.
bool IsPlayerCharacter(const Character* character);
Character* DriverOf(const Car& car); // null if the driver's seat is empty

inline bool IsDrivenByPlayer(const Car& car) { return IsPlayerCharacter(DriverOf(car)); }

} // namespace Vantor
