#pragma once

#include <cstdint>

namespace Vantor {

// The kind of a guidance target, which selects the look of its markers.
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
