#pragma once

#include "core/Core.h"
#include "core/services/Services.h"

#include <optional>

namespace Vantor {

class Car;
class Character;
class Player;

enum class FailReason { PlayerIsDead, LooseCar, PassengerIsDead, ToFarFromCar }; // the last two are not used in this city

// Tells the steps with cars whether they must fail, and why. An empty result means that the step continues.
class QuestFailQueryService final : public Owner, public IService {
public:
    std::optional<FailReason> ShouldFailQuestCar(const Player& player, const Car* questCar) const;
    std::optional<FailReason> ShouldFailCar(const Player& player, const Car* car) const;
    bool IsLostCar(const Car* car) const; // missing, removed, drowned, overturned, locked or wrecked
    bool CharacterSitInOtherTransport(const Character& character, const Car* questCar) const; // not used in this city
};

} // namespace Vantor
