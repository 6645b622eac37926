/*
 * Draws DailyQuestPopupModel in the daily window, sums it up as a badge on the HUD button, and
 * turns taps into events. SetModel keeps a pointer to the model and draws everything once; Update
 * then reads the same model on each call and redraws what it has to. The _prev fields and the
 * cached header counts hold the values of the last refresh, so that a change can be told from a
 * steady value. SetModel has to come before Open, which uses the model without a check.
 */
#include "activities/daily_quests/DailyQuestPopupPresenter.h"

#include "hud/feedback/UIFlyInWidget.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

DailyQuestPopupPresenter::DailyQuestPopupPresenter(const DailyQuestsConfig& config)
    : _config(config), _view(UISystem::Get<UIDailyQuestsView>()), _button(UISystem::Get<UIDailyQuestsButton>()) {
    _view->Initialize();
    _button->Clicked.Subscribe(*this, &DailyQuestPopupPresenter::OnOpen);
    _view->Closed.Subscribe(*this, &DailyQuestPopupPresenter::Close);
    _view->QuestClicked.Subscribe(*this, &DailyQuestPopupPresenter::OnQuestClick);
    _view->SkipClicked.Subscribe(*this, [this] { SkipClicked.Raise(); });
    _view->Header().Clicked.Subscribe(*this, &DailyQuestPopupPresenter::OnHeaderClick);
}

void DailyQuestPopupPresenter::OnOpen() {
    if (!_model) return; // the button may be on the HUD a moment before the daily quests run
    _button->StopTutorial();
    _button->DisableNotification();
    Open();
}

void DailyQuestPopupPresenter::Open() {
    // Update skips the view while the window is closed, so its contents may be old. They are
    // redrawn here, without transitions, before the window appears.
    SetModel(*_model, true);
    // Cleared after SetModel, whose notification pass still reads it. From the next refresh on,
    // the reset no longer holds the badge.
    _model->IsResetedStash = false;
    _view->Show(false);
    // The overheads, the HUD and the other counters give way to the window; Close takes these
    // steps back.
    _hiddenOverheads = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(false);
    Services::Get<HudVisibilitySwitcher>().StartTemporaryInvisibilityExclude<UIResourceCountersPanel>(true);
    UISystem::Get<UIResourceCountersPanel>().SetVisibleOnly(std::array{ResourceType::Token});
}

void DailyQuestPopupPresenter::Close() {
    _view->Hide(false);
    _hiddenOverheads.Now();
    Services::Get<HudVisibilitySwitcher>().StopTemporaryInvisibility(true);
    UISystem::Get<UIResourceCountersPanel>().ActivateAllCounters();
}

void DailyQuestPopupPresenter::OnQuestClick(int index) {
    const DailyQuestPopupSlotModel& slot = _model->SlotModels[index];
    if (slot.CurrentState != DailyQuestPopupSlotModel::State::Pending) return QuestClicked.Raise(index);
    // A reward is claimed only after the claim animation. The captured slot is a reference into
    // the model, so the callback sees the state of that moment, not that of the tap.
    _view->Element(index).Claim().OnComplete(*this, [this, index, &slot] {
        // Two quick taps start two callbacks. The first claim takes the slot out of Pending, and
        // the second ends here.
        if (slot.CurrentState != DailyQuestPopupSlotModel::State::Pending) return;
        // Looked up before the event, because its handler pays the slot and refreshes the model
        // that slot refers to.
        const DailyQuestConfig* quest = _config.TryGetConfig(slot.Id).Config;
        QuestClicked.Raise(index);
        if (quest)
            UIBurstResourceFlyInCounter{_view->Element(index).GetFlyOutPosition(), _config.QuestRewardType, quest->RewardAmount}.Start();
    });
}

void DailyQuestPopupPresenter::OnHeaderClick() {
    if (_model->StashState != DailyQuestPopupModel::State::ReadyForLoot) return;
    HeaderClicked.Raise();
    _view->Header().PlayClaimFx();
    int reward = _config.GetStashResourceReward(_model->StashTakenCount);
    UIBurstResourceFlyInCounter{_view->Header().GetFlyOutPosition(), _config.StashRewardType, reward}.Start();
}

// The model is kept by address and must outlive its use here. The texts are set for every slot,
// since RefreshSlot renews them only on a new state or goal.
void DailyQuestPopupPresenter::SetModel(DailyQuestPopupModel& model, bool immediately) {
    _model = &model;
    _view->SetTimer(model.StashResetTimeLeft);
    _view->SetState(model.StashState);
    RefreshHeader(immediately);
    RefreshNotifications();
    for (int index = 0; index < DailySlotCount; ++index) {
        RefreshSlot(index, immediately);
        RefreshTexts(index);
    }
}

void DailyQuestPopupPresenter::Update() {
    if (!_model) return;
    // Comes before the window check, because the badge on the HUD button matters while the window
    // is closed.
    RefreshNotifications();
    if (!_view->IsShowed()) return;
    _view->SetState(_model->StashState);
    _view->SetTimer(_model->StashResetTimeLeft);
    if (_model->StashCurrentProgress != _stashCurrentProgress || _model->StashTakenCount != _stashTakenCount) RefreshHeader(false);
    for (int index = 0; index < DailySlotCount; ++index) RefreshSlot(index, false);
}

void DailyQuestPopupPresenter::RefreshHeader(bool immediately) {
    _stashCurrentProgress = _model->StashCurrentProgress;
    _stashTakenCount = _model->StashTakenCount;
    _view->Header().SetProgress(_stashCurrentProgress, _config.GetStashQuests(_stashTakenCount), immediately);
    _view->Header().SetTotalRewardAmount(_config.GetStashResourceReward(_stashTakenCount));
}

void DailyQuestPopupPresenter::RefreshSlot(int index, bool immediately) {
    const DailyQuestPopupSlotModel& slot = _model->SlotModels[index];
    UIDailyQuestElement& element = _view->Element(index);
    // Compared before Set below overwrites the old maximum.
    bool hasNewGoal = element.Progress().Max() != slot.MaxProgress; // a step may publish its goal a frame late
    bool isDone = slot.CurrentState == DailyQuestPopupSlotModel::State::Pending;
    element.Progress().Set(slot.CurrentProgress, slot.MaxProgress, !isDone); // a finished job's bar fills up in sight
    // TrySetState stands first on purpose: behind hasNewGoal, the short circuit would skip the
    // state change whenever the goal is new.
    if (element.TrySetState(slot.CurrentState, immediately) || hasNewGoal) RefreshTexts(index);
    element.SetSelected(index == _model->SelectedIndex, immediately);
}

void DailyQuestPopupPresenter::RefreshTexts(int index) {
    const DailyQuestConfig* quest = _config.TryGetConfig(_model->SlotModels[index].Id).Config;
    // An id that the config does not know leaves the previous texts and icon in place.
    if (!quest) return;
    UIDailyQuestElement& element = _view->Element(index);
    element.SetIcon(Content::Only<DailyQuestAssets>().GetIcon(quest->DailyQuestType));
    element.SetTitle(quest->PopupTitle);
    element.SetDescription(quest->PopupDescriptionFormat);
    element.SetAmountReward(quest->RewardAmount);
}

// A change turns the badge on for one refresh only. Rewards to claim, and a reset that the player has not seen, keep the badge on.
void DailyQuestPopupPresenter::RefreshNotifications() {
    // The exchange returns the state of the last refresh and stores the current one in the same
    // step.
    bool hasStashChanged = std::exchange(_prevStashState, _model->StashState) != _model->StashState;
    bool notify = hasStashChanged || _model->IsResetedStash || _model->StashState == DailyQuestPopupModel::State::ReadyForLoot;
    for (int index = 0; index < DailySlotCount; ++index) {
        const DailyQuestPopupSlotModel& slot = _model->SlotModels[index];
        bool isNew = IsNew(index);
        _view->Element(index).ActiveNotification(isNew, true);
        notify |=
            isNew || slot.CurrentState != _prevSlots[index].CurrentState || slot.CurrentState == DailyQuestPopupSlotModel::State::Pending;
        // Stored last, since IsNew and the state comparison above need the slot as it was.
        _prevSlots[index] = slot;
    }
    notify ? _button->EnableNotification() : _button->DisableNotification();
}

// The model keeps a slot's id while the slot is empty, so a repeated quest shows no new id. The
// step from Locked or Cooldown to Active reveals it instead; Pending to Active with the same id
// does not count.
bool DailyQuestPopupPresenter::IsNew(int index) const {
    using enum DailyQuestPopupSlotModel::State;
    const DailyQuestPopupSlotModel &now = _model->SlotModels[index], &before = _prevSlots[index];
    return now.Id != before.Id || (now.CurrentState == Active && (before.CurrentState == Locked || before.CurrentState == Cooldown));
}

} // namespace Vantor
