/*
 * Reports the player's level and progress from a calculator that Init creates; before that both
 * are 0. AddExperience recalculates and animates the bar, and shows a level-up only if
 * SetLevelUpAsNextAnimation was called beforehand.
 */
#pragma once

#include "player/progress/PlayerLevelUnlockService.h"
#include "player/progress/QuestLineLevelCalculator.h"

#include <optional>

namespace Vantor {

// The player's level, which rises with completed quests.
class PlayerLevelService final : public Owner {
public:
    explicit PlayerLevelService(PlayerLevelUnlockService& unlocks) : _playerLevelUnlockService(unlocks) {}

    void Init();

    int Level() const { return _questLineLevelCalculator ? _questLineLevelCalculator->Level : 0; }

    float Progress() const { return _questLineLevelCalculator ? _questLineLevelCalculator->Progress : 0; }

    Routine AddExperience(); // call it when a quest is done

    // AddExperience clears this flag as it reads it, so it serves one quest only.
    void SetLevelUpAsNextAnimation() { _nextLevelUp = true; }

private:
    Routine LevelUpRoutine(int newLevel);

    PlayerLevelUnlockService& _playerLevelUnlockService;
    std::optional<QuestLineLevelCalculator> _questLineLevelCalculator;
    bool _nextLevelUp = false;
};

} // namespace Vantor
