/*
 * Decides whether a quest may start, from open windows, quest transitions, fights and a short
 * delay. OnUpdate has to run each frame, because it alone renews and counts down that delay.
 */
#include "quests/line/QuestGiverService.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

bool QuestGiverService::CanGiveQuest() const {
    // Windows are checked directly too, because one opened since the last update has not renewed
    // the delay yet.
    if (HasWindowsAbove() || _timeLeft > 0 || Services::Get<QuestLineService>().AtTransition()) return false;
    return !Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea();
}

bool QuestGiverService::HasWindowsAbove() const {
    if (Services::Get<LocalQuestService>().AtQuestCompleteAnimation) return true;
    return UISystem::Instance().IsAnyOfPresenterOpen({PresenterType::Inventory, PresenterType::ClothShop}) ||
           Services::Get<DebugMenuService>().IsOpened() || Services::Get<QuestLineService>().IsPreparingNewQuest();
}

void QuestGiverService::OnUpdate() {
    constexpr float WindowsAboveGiveDelay = 0.5f; // seconds
    // Held at 0.5 while a window is open; after closing, a frame of 0.2 s leaves 0.3.
    _timeLeft = HasWindowsAbove() ? WindowsAboveGiveDelay : std::max(_timeLeft - Clock::Delta(), 0.0f);
}

} // namespace Vantor
