/*
 * Plays the announcement, completion and failure of a main line quest by combining the row's
 * animations with the phone message. The progress flag spans two calls: QuestCompleteRoutine
 * raises it and only the end of PrepareNewQuest clears it.
 */
#include "quests/line/QuestLinePresenter.h"

#include "hud/switcher/HudVisibilitySwitcher.h"
#include "player/progress/PlayerLevelService.h"

namespace Vantor {

QuestLinePresenter::QuestLinePresenter(UIQuestView& questView, bool shouldControlHudVisibility, UIPhoneMessageView& phone)
    : _questView(questView),
      _shouldControlHudVisibility(shouldControlHudVisibility),
      _incomingQuestPresenter(questView, phone, QuestKind::Line) {}

Routine QuestLinePresenter::PrepareNewQuest(const IQuestsViewHandler* handler, std::string questTitle, Ref<QuestViewModel> model) {
    _animationInProgress = true;
    if (_shouldControlHudVisibility) Services::Get<HudVisibilitySwitcher>().StopTemporaryInvisibility(true);
    // The model is filled before the message starts, and the title is copied here because it is
    // moved away below.
    model->SetTitle(questTitle);
    model->QuestText = handler ? handler->GetQuestAnnouncerText() : std::string_view();
    co_await _incomingQuestPresenter.PresentRoutine(std::move(questTitle));
    _animationInProgress = false;
}

Routine QuestLinePresenter::PhoneCallRoutine(std::string_view text, bool showsRow) {
    return _incomingQuestPresenter.PresentRoutine(std::string(text), showsRow);
}

Routine QuestLinePresenter::QuestCompleteRoutine() {
    _animationInProgress = true;
    StartRoutine(Services::Get<PlayerLevelService>().AddExperience());
    StartRoutine(_questView->AnimateComplete());
    // The completion animation is not awaited. The header alone takes 0.8 + 0.4 + 0.3 = 1.5 s, so
    // this returns while its text is still sliding out.
    co_await Seconds(1.26f, TimeKind::Real);
}

Routine QuestLinePresenter::FailAndRestartRoutine(float restartDelay) {
    co_await _questView->AnimateFail();
    co_await Seconds(restartDelay, TimeKind::Real);
}

} // namespace Vantor
