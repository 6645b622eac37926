/*
 * Copies the state of the slots, the quests, the pools and the stash into the model of the daily
 * window every frame, and keeps the quest row of the HUD in step with it. The popup model comes
 * first in each update, because the row takes the stash's state and timer from it. The routines at
 * the end play the row's announcements and completions. The controllers are read here through
 * const references, so nothing flows back to them.
 */
#include "activities/daily_quests/UIRefresher.h"

#include "activities/daily_quests/PoolCollection.h"
#include "activities/daily_quests/QuestsController.h"
#include "activities/daily_quests/StashController.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "quests/line/QuestLineService.h"
#include "quests/phone/IncomingQuestPresenter.h"
#include "ui/developer/DiagnosticService.h"
#include "ui/developer/InspectObject.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Shows the window's model on the diagnostic panel.
class DailyQuestDiagnostic final : public Owner, public IDiagnostic {
public:
    explicit DailyQuestDiagnostic(DailyQuestPopupModel& model) : _model(model) {}

    int Order() const override { return 0; }

    std::string Path() const override { return "UIRefresher"; }

    std::shared_ptr<VisualElement> CreateVisualTree() override {
        InspectObject inspector;
        // The inspector gets the model that the refresher keeps updating.
        inspector.SetInspect(_model);
        return inspector.CreateVisualTree();
    }

private:
    DailyQuestPopupModel& _model;
};

UIRefresher::UIRefresher(const DailyQuestsConfig& config, const QuestsController& quests, const PoolCollection& pools,
    const StashController& stash, const DailyQuestsState& state)
    : _config(config),
      _quests(quests),
      _pools(pools),
      _stash(stash),
      _state(state),
      _questPopupPresenter(Make<DailyQuestPopupPresenter>(config)),
      _questView(UISystem::Get<UIQuestListView>().GetQuestView(QuestKind::Local)),
      _questViewPresenter(Make<QuestViewPresenter>(*_questView)) {
    auto diagnostic = Make<DailyQuestDiagnostic>(_popupModel);
    Services::Get<DiagnosticService>().Register(*diagnostic);
    // The object was registered by reference, so the refresher must keep it for as long as the
    // registration is in use.
    _diagnostic = std::move(diagnostic);
}

void UIRefresher::Init() {
    _pendingModel->SetTitle(_config.TitleOfPendingQuest);
    // Has to precede RefreshRow, which reads StashState from the model filled here.
    FlushModel();
    RefreshRow();
}

void UIRefresher::Update() {
    RefreshPopupModel();
    RefreshRow();
    // Comes after the row's refresh, since the hint depends on the row's visibility.
    RefreshTapHint();
    _questPopupPresenter->Update();
}

// The model

void UIRefresher::FlushModel() {
    RefreshPopupModel();
    _questPopupPresenter->SetModel(_popupModel, true);
}

void UIRefresher::RefreshPopupModel() {
    for (int index = 0; index < DailySlotCount; ++index) RefreshSlotModel(index);
    RefreshStashModel();
}

DailyQuestPopupSlotModel::State UIRefresher::GetSlotState(int index) const {
    using enum DailyQuestPopupSlotModel::State;
    const DailyQuestSlotState& slot = _state.Slots[index];
    // A slot without a quest is locked if its pool has nothing to give, and otherwise waits for
    // its next quest.
    if (slot.Id.empty()) return _pools.IsEmpty(index) ? Locked : Cooldown;
    // Checked before the reward: as long as the controller holds a quest, even a completed one,
    // the slot counts as active.
    if (!_quests.IsEmpty(index)) return Active;
    return slot.RewardPending ? Pending : Locked;
}

void UIRefresher::RefreshSlotModel(int index) {
    DailyQuestPopupSlotModel& slot = _popupModel.SlotModels[index];
    slot.CurrentState = GetSlotState(index);
    // An emptied slot keeps its last id in the model.
    if (!_state.Slots[index].Id.empty()) slot.Id = _state.Slots[index].Id;
    const QuestViewModel* row = _quests.GetModel(index);
    bool isCounted = row && row->HeaderElementModel;
    // Without a counter the progress is a yes or no: a pending reward shows 1 of 1, other states 0
    // of 1. A step change clears the counter, so a quest can show 0 of 1 until its next step
    // brings a new one.
    slot.CurrentProgress =
        isCounted ? row->HeaderElementModel->CurrentProgress : slot.CurrentState == DailyQuestPopupSlotModel::State::Pending;
    slot.MaxProgress = isCounted ? row->HeaderElementModel->MaxProgress : 1;
}

void UIRefresher::RefreshStashModel() {
    using enum DailyQuestPopupModel::State;
    // StashTaken is asked only for a full stash. That suffices, because a taken stash keeps its
    // progress and its goal until the reset.
    _popupModel.StashState = !_stash.IsStashFull() ? InProgress : _state.StashTaken ? WaitForReset : ReadyForLoot;
    _popupModel.SelectedIndex = _state.TrackedQuestIndex;
    _popupModel.StashCurrentProgress = _state.StashProgress;
    _popupModel.StashTakenCount = _state.StashTakenCount;
    TimeSpan left = _stash.GetTimeLeft();
    // The limits are applied before the cast, as converting a double beyond the range of int is
    // undefined. The fraction is cut off: 59.9 becomes 59, and a time that has passed becomes 0.
    _popupModel.StashResetTimeLeft = int(std::clamp(left.count(), 0.0, double(INT_MAX)));
    // Example: with 75 of 100 seconds left, the progress is 0.25.
    _popupModel.StashResetTimeProgress = 1 - float(left / _config.StashResetTimeSpan());
}

// The row

// Without a quest to show, the row shows the pending model, which also carries the stash's timer.
void UIRefresher::RefreshRow() {
    bool isWaiting = _popupModel.StashState == DailyQuestPopupModel::State::WaitForReset;
    _pendingModel->SetIsTimerShowing(isWaiting);
    // The time is in whole seconds, so the timer and its progress are written about once a second
    // and not in every frame.
    if (TimeSpan left(_popupModel.StashResetTimeLeft); isWaiting && left != _pendingModel->TimerTime()) {
        _pendingModel->SetTimerTime(left);
        _pendingModel->SetTimerProgress(_popupModel.StashResetTimeProgress);
    }
    QuestViewModel* observed = _questViewPresenter->Observed();
    // The pending model takes over if the row shows nothing or the stash is waiting. In other
    // cases the row keeps the quest that OnTrackDaily gave it.
    if (observed != _pendingModel.get() && (!observed || isWaiting)) {
        _pendingModel->SetDirtyState();
        _questViewPresenter->Observe(_pendingModel.get());
    }
    _questViewPresenter->Update();
    // Blocks or unblocks only on a change; other code that alters the row's blocking has to
    // restore it itself, as PresentDailyStart does.
    if (std::exchange(_isRowBlocked, isWaiting) != isWaiting) isWaiting ? _questViewPresenter->Block() : _questViewPresenter->Unblock();
}

void UIRefresher::OnTrackDaily(QuestViewModel* model) {
    _questList->Select(QuestKind::Local, false);
    // Without a model the daily row is still selected, but it keeps what it shows until RefreshRow
    // decides otherwise.
    if (model) {
        model->SetDirtyState();
        _questViewPresenter->Observe(model);
    }
}

void UIRefresher::OnTrackQuestLine() { _questList->Select(QuestKind::Line, false); }

void UIRefresher::SetAutoSwitchingTapHint(bool isWanted) {
    _isHintWanted = isWanted;
    RefreshTapHint();
}

// Other tutorials share the tap hint, so it is only switched when the state changes.
void UIRefresher::RefreshTapHint() {
    // The hint waits until the row can be seen and no animation is running, and it goes away once
    // the daily row is selected.
    bool isDue = _isHintWanted && !_questList->IsSelected(QuestKind::Local) && _questView->Alpha() > 0 && !AnimationInProgress();
    if (std::exchange(_isHintShown, isDue) != isDue) isDue ? _questList->StartTutorial(QuestKind::Local) : _questList->StopTutorial();
}

// At a load the next quest has yet to be announced. The step that begins day work comes during its own quest's announcement, or after it
// if the game's time has slowed or stopped meanwhile.
Routine UIRefresher::PresentDailyStart(bool onLoad) {
    auto& line = Services::Get<QuestLineService>();
    while (onLoad && !line.AnimationInProgress()) co_await NextFrame();
    while (line.AnimationInProgress()) co_await NextFrame();
    // Taken after the waiting, so that the wait itself doesn't count as an animation of the row.
    // The local variable holds it until the routine ends.
    Undo animation = _animations.Take();
    IncomingQuestPresenter phone(*_questView, UISystem::Get<UIPhoneMessageView>(), QuestKind::Local);
    co_await phone.PresentRoutine(onLoad ? _config.LisaAutoSwitchEnterText : _config.LisaTutorialEnterText);
    // RefreshRow wouldn't repeat the block, because _isRowBlocked hasn't changed.
    if (_isRowBlocked) _questViewPresenter->Block(); // showing the row has made it tappable
}

Routine UIRefresher::AnimateComplete() {
    // Held across the co_await, until the row has finished its animation.
    Undo animation = _animations.Take();
    co_await _questView->AnimateComplete();
}

void UIRefresher::ShowRowAgain(bool isNextActive) {
    RefreshRow(); // the animation starts from the layout of the next quest
    // A next quest that is active gets the animation for new quests; otherwise the row is simply
    // shown.
    isNextActive ? _questViewPresenter->AnimateNewQuest() : _questViewPresenter->Show();
}

} // namespace Vantor
