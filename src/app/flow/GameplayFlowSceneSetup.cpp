/*
 * Keeps the black screen when the level asks for it, until the quest step that lifts it is done.
 */
#include "app/flow/GameplayFlowSceneSetup.h"

#include "quest_steps/LastingSteps.h"
#include "quests/line/QuestLineStateService.h"

namespace Vantor {

bool GameplayFlowSceneSetup::CanHideBlackScreen() const {
    return !_isBlackScreenDisabledByQuest || Services::Get<QuestLineStateService>().IsAnyDone<DisableBlackScreenOnStartConfig>();
}

} // namespace Vantor
