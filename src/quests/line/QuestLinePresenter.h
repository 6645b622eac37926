#pragma once

#include "quests/phone/IncomingQuestPresenter.h"
#include "story/QuestConfig.h"

#include <string>

namespace Vantor {

// Presents the visible quests of the main line on its row: the chapter, a new quest's phone message, the completion and a failure.
class QuestLinePresenter final : public Owner {
public:
    QuestLinePresenter(UIQuestView& questView, bool shouldControlHudVisibility, UIPhoneMessageView& phone);

    void NewChapter(const ChapterConfig& chapter) { _questView->SetChapterNumber(chapter.ChapterNumber, chapter.ChapterName); }

    // The handler is the quest's first step that has a text for the row; it may be null.
    Routine PrepareNewQuest(const IQuestsViewHandler* handler, std::string questTitle, Ref<QuestViewModel> model);

    static void PrepareSegmentQuestsView(const IQuestsViewHandler& handler, QuestViewModel& model) {
        model.QuestText = handler.GetQuestAnnouncerText();
    }

    Routine QuestCompleteRoutine();
    Routine FailAndRestartRoutine(float restartDelay); // seconds of real time

    Routine PhoneCallRoutine(std::string_view text, bool showsRow);

    void DebugSkipPreparingNewQuest() const { _incomingQuestPresenter.DebugSkipAnimation(); }

    bool AnimationInProgress() const { return _animationInProgress; } // from a completion until the next quest has been announced

private:
    Ref<UIQuestView> _questView;
    bool _shouldControlHudVisibility;
    IncomingQuestPresenter _incomingQuestPresenter;
    bool _animationInProgress = false;
};

} // namespace Vantor
