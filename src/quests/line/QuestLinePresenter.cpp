#include "quests/line/QuestLinePresenter.h"

#include "hud/switcher/HudVisibilitySwitcher.h"
#include "player/progress/PlayerLevelService.h"

namespace Vantor {

Routine QuestLinePresenter::PrepareNewQuest(const IQuestsViewHandler* handler, std::string questTitle, Ref<QuestViewModel> model) {
    _animationInProgress = true;
    if (_shouldControlHudVisibility) Services::Get<HudVisibilitySwitcher>().StopTemporaryInvisibility(true);
    model->SetTitle(questTitle);
    model->QuestText = handler ? handler->GetQuestAnnouncerText() : std::string_view();
    co_await _incomingQuestPresenter.PresentRoutine(std::move(questTitle));
    _animationInProgress = false;
}

Routine QuestLinePresenter::QuestCompleteRoutine() {
    _animationInProgress = true;
    StartRoutine(Services::Get<PlayerLevelService>().AddExperience());
    StartRoutine(_questView->AnimateComplete());
    co_await Seconds(1.26f, TimeKind::Real);
}

Routine QuestLinePresenter::FailAndRestartRoutine(float restartDelay) {
    co_await _questView->AnimateFail();
    co_await Seconds(restartDelay, TimeKind::Real);
}

} // namespace Vantor
