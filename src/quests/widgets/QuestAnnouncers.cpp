/*
 * Plays an announcer's fade as one sequence of 2.6 seconds, set to alpha 0 first so that a repeat
 * also fades in.
 */
#include "quests/widgets/QuestAnnouncers.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

Routine UIQuestCompleteAnnouncer::ShowRoutine() {
    _canvasGroup->SetAlpha(0);
    co_await Sequence(*this).Append(FadeTo(*_canvasGroup, 1, 0.3f)).Interval(2).Append(FadeTo(*_canvasGroup, 0, 0.3f));
}

} // namespace Vantor
