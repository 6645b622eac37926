/*
 * Connects the quest list to the rest of the game. OnStart must run first, since it fetches the
 * view that the other methods use. The tutorial state lives here, and the update matches the hint
 * to the open windows.
 */
#include "quests/hud/QuestListViewPresenter.h"

#include "hud/tutorials/TapTutorial.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void QuestListViewPresenter::OnStart() {
    _questListView = UISystem::Get<UIQuestListView>();
    _questListView->Initialize();
    _questListView->ClickedQuest.Subscribe(*this, &QuestListViewPresenter::OnClickQuest);
}

void QuestListViewPresenter::OnClickQuest(QuestKind type) {
    UISystem::Get<UIBlockerTutorial>().Hide(true);
    (type == QuestKind::Local ? DailyQuestClicked : LineQuestClicked).Raise();
}

void QuestListViewPresenter::StartTutorial(QuestKind type) {
    _currentQuestKind = type;
    _isTutorialStarted = true;
    ShowHint(true);
}

void QuestListViewPresenter::StopTutorial() {
    _isTutorialStarted = false;
    ShowHint(false);
}

void QuestListViewPresenter::OnUpdate() {
    // Equal values mean a mismatch: the hint is shown while a window is open, or hidden while none
    // is. ShowHint runs just on that change, not every frame.
    if (_isTutorialStarted && _isTutorialShowed == UISystem::Instance().IsAnyWindowOpened()) ShowHint(!_isTutorialShowed);
}

void QuestListViewPresenter::ShowHint(bool isShown) {
    _isTutorialShowed = isShown;
    auto& hint = UISystem::Get<UITapTutorial>();
    if (isShown)
        hint.Show(_questListView->GetTapTutorialPivot(_currentQuestKind), false);
    else
        hint.Hide(true);
}

} // namespace Vantor
