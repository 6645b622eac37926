#include "quests/line/QuestLinePresenter.h"

#include "app/scenes/CityLoadService.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "player/progress/PlayerLevelService.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TaggedTextParser.h"

namespace Vantor {

QuestLinePresenter::QuestLinePresenter(UIQuestView& questView, bool shouldControlHudVisibility, UIPhoneMessageView& phone)
    : _questView(questView),
      _shouldControlHudVisibility(shouldControlHudVisibility),
      _incomingQuestPresenter(questView, phone, QuestKind::Line) {
    Services::Get<QuestListViewPresenter>().LineQuestClicked.Subscribe(*this, [this] {
        if (!_lastCall.empty()) UISystem::Get<UIAnnouncerPanel>().ShowNotice(_lastCall);
    });
}

Routine QuestLinePresenter::PrepareNewQuest(const IQuestsViewHandler* handler, std::string questTitle, Ref<QuestViewModel> model) {
    _animationInProgress = true;
    if (_shouldControlHudVisibility) Services::Get<HudVisibilitySwitcher>().StopTemporaryInvisibility(true);
    model->SetTitle(questTitle);
    model->QuestText = handler ? handler->GetQuestAnnouncerText() : std::string_view();
    if (Services::Get<CityLoadService>().Memory().ToldTasks.Contains(questTitle)) {
        co_await _incomingQuestPresenter.ShowRowRoutine();
    } else {
        // A title alone would not say that there is something to do.
        std::string message = Format("NEW TASK: [key]{0}[/key]", questTitle);
        if (!model->QuestText.empty()) message += Format("\n{0}", model->QuestText);
        co_await _incomingQuestPresenter.PresentRoutine(std::move(message));
        Services::Get<CityLoadService>().Memory().ToldTasks.Add(questTitle);
    }
    _animationInProgress = false;
}

Routine QuestLinePresenter::PhoneCallRoutine(std::string_view text, bool showsRow) {
    _lastCall = TaggedTextParser::ParseAndCombineText(text);
    return _incomingQuestPresenter.PresentRoutine(std::string(text), showsRow);
}

Routine QuestLinePresenter::QuestCompleteRoutine() {
    _animationInProgress = true;
    _lastCall.clear();
    StartRoutine(Services::Get<PlayerLevelService>().AddExperience());
    StartRoutine(_questView->AnimateComplete());
    co_await Seconds(1.26f, TimeKind::Real);
}

Routine QuestLinePresenter::FailAndRestartRoutine(float restartDelay) {
    co_await _questView->AnimateFail();
    co_await Seconds(restartDelay, TimeKind::Real);
}

} // namespace Vantor
