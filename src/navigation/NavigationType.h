#pragma once

#include <cstdint>

namespace Vantor {

// What the player is led to, which decides how it looks.
enum class NavigationType : uint8_t {
    QuestLine,
    Item,
    Enemy,
    Police,
    Friend,
    QuestEnemy,
    TaxiCarGrind,
    TaxiCarQuestLine,
    TaxiPassengerGrind,
    TaxiPassengerQuestLine,
    TaxiTargetGrind,
    TaxiTargetQuestLine,
    LocalQuest,
    LocalRace,
    EnemyMini,
    FarmNear,
    LocalQuestEnemy
};

} // namespace Vantor
