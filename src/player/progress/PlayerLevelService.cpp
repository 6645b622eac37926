#include "player/progress/PlayerLevelService.h"

#include "activities/robbery_missions/RobberyMissionsService.h"
#include "core/persistence/StateServices.h"
#include "core/services/Services.h"
#include "economy/progression/PlayerLevelAnimations.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "player/hub/PlayerService.h"
#include "story/QuestLineProvider.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static UIPlayerLevelBar& Bar() { return UISystem::Get<UIPlayerProgressionPanel>().PlayerLevelBar(); }

// On an island of the robbery missions the player keeps the level of the home city.
void PlayerLevelService::Init() {
    auto& line = Services::Get<IQuestLineProvider>();
    const auto* missions = Services::TryGet<RobberyMissionsService>();
    if (missions && missions->IsOnMissionScene())
        _questLineLevelCalculator.emplace(
            line.GetChaptersOfCity(missions->GetHomeCityIndex()), line.GetStateOfCity(missions->GetHomeCityIndex()));
    else
        _questLineLevelCalculator.emplace(line.GetChapters(), line.GetState());
    _questLineLevelCalculator->UpdateLevelState();
    Bar().SetLevel(Level(), Progress());
    _playerLevelUnlockService.UpdateCurrentPlayerLevel(Level());
}

// The quest that brings the new level is marked as passed only afterwards, so the level-up shows the current level plus one.
// The next quest may begin while the crowns still fly. If it brings a level, that one must wait for its own end.
Routine PlayerLevelService::AddExperience() {
    bool isLevelUp = std::exchange(_nextLevelUp, false);
    float oldProgress = Progress();
    _questLineLevelCalculator->UpdateLevelState();
    int newLevel = Level() + 1;
    co_await PlayerLevelAnimations::AnimateExperienceIncrease(oldProgress, Progress());
    Bar().SetLevel(Level(), Progress());
    if (isLevelUp) co_await LevelUpRoutine(newLevel);
}

Routine PlayerLevelService::LevelUpRoutine(int newLevel) {
    Services::Get<PlayerService>().PlayLevelUpFx();
    co_await Bar().ShowLevelUpRoutine(newLevel);
    Bar().SetLevel(newLevel, 0);
    _playerLevelUnlockService.UpdateCurrentPlayerLevel(newLevel);
}

} // namespace Vantor
