#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/hud/UIQuestListView.h"

namespace Vantor {

// Drives the list of quest rows: forwards taps as events, and can point a tap hint at a row. A tap selects nothing by itself.
class QuestListViewPresenter final : public Owner, public IService, public IStart, public IUpdate {
public:
    Event<> LineQuestClicked, DailyQuestClicked;

    void Select(QuestKind type, bool immediately) { _questListView->Select(type, immediately); }

    bool IsSelected(QuestKind type) const { return _questListView->SelectedType() == type; }

    void StartTutorial(QuestKind type); // the hint hides while a window is open
    void StopTutorial();

    void OnStart() override;
    void OnUpdate() override;

private:
    void OnClickQuest(QuestKind type);
    void ShowHint(bool isShown);

    Ref<UIQuestListView> _questListView;
    bool _isTutorialStarted = false, _isTutorialShowed = false;
    QuestKind _currentQuestKind = QuestKind::Line;
};

} // namespace Vantor
