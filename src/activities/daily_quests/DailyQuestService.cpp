/*
 * Moves three slots through their cycle: UpdateQuests fills an empty slot from its pool, a
 * finished quest becomes a pending reward, and ClaimReward pays it and empties the slot. The saved
 * state is shared by reference with the switcher, the stash and the refresher, so a change made
 * here is seen by them all. The switcher decides what is tracked, and TrackQuest carries that to
 * the navigation layers and the HUD row. OnStart has to build the helpers first; OnPlayStarted
 * then prepares the pools and resumes a saved game through Run, after which OnUpdate drives the
 * cycle.
 */
#include "activities/daily_quests/DailyQuestService.h"

#include "activities/daily_quests/QuestsController.h"
#include "activities/daily_quests/StashController.h"
#include "activities/daily_quests/UIRefresher.h"
#include "core/logging/Logger.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/utility/DeveloperSwitch.h"
#include "economy/talents/UITalentsScreenView.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static void ShowLineRowArrow(bool isShown) {
    UISystem::Get<UIQuestListView>().GetQuestView(QuestKind::Line).SetExpandArrowVisibility(isShown);
}

DailyQuestService::DailyQuestService() : _quests(std::make_unique<QuestsController>()) {}

// Defined here because the header only declares the types behind the owning pointers, and
// destroying them needs the full types.
DailyQuestService::~DailyQuestService() = default;

// The helpers are null until this has run. The refresher takes the stash by reference, so the
// stash is made first.
void DailyQuestService::OnStart() {
    _state = &SavedGame().DailyQuestsState;
    _switcher.emplace(*_state);
    _stash = Make<StashController>(*_state, _config);
    _refresher = Make<UIRefresher>(_config, *_quests, _pools, *_stash, *_state);
    UISystem::Instance().AddWindowPresenter(PresenterType::DailyQuests, *_refresher);
    ShowLineRowArrow(false);
}

void DailyQuestService::OnPlayStarted() {
    for (const DailyQuestSlotState& slot : _state->Slots)
        if (slot.RewardPending) RememberOneTimer(slot.Id); // the last session ended while its completion was shown
    // Copied after the loop above, so that the quests it has just remembered are included.
    std::vector<std::string> completed(_state->CompletedOneTimeQuests.begin(), _state->CompletedOneTimeQuests.end());
    _pools.InitFromQuestLine(completed);

    // What a one-time quest has shown or hidden on the HUD stays that way.
    for (const std::string& id : completed) {
        const DailyQuestConfig* quest = _config.TryGetConfig(id).Config;
        if (!quest) continue;
        for (const auto& step : quest->Segments) {
            const auto* hud = step.As<HudVisibilitySwitchConfig>();
            if (!hud) continue;
            for (HudElementType element : hud->Elements)
                Services::Get<HudVisibilitySwitcher>().SetVisible(element, hud->IsVisible, hud->IsAnimated);
            break;
        }
    }
    // In a game that has not reached this step yet, the daily quests stay off until the public Run
    // is called.
    if (Services::Get<QuestLineStateService>().IsAnyDone<EnableDailyQuestsWithTutorConfig>()) Run(true);
}

void DailyQuestService::Run(bool onLoad) {
    // A second call would subscribe the handlers twice, and one tap would then be handled twice.
    if (_enabled) return;
    _stash->StashResetted.Subscribe(*this, &DailyQuestService::OnStashResetted);
    _refresher->Popup().HeaderClicked.Subscribe(*this, &DailyQuestService::OnStashClick);
    _refresher->Popup().QuestClicked.Subscribe(*this, &DailyQuestService::OnClickPopupSlot);
    _refresher->Popup().SkipClicked.Subscribe(*_stash, &StashController::OnStashSkipClick);
    auto& questList = Services::Get<QuestListViewPresenter>();
    questList.LineQuestClicked.Subscribe(*this, &DailyQuestService::OnClickQuestLineView);
    questList.DailyQuestClicked.Subscribe(*this, &DailyQuestService::OnClickDailyView);

    if (_state->Slots.size() < DailySlotCount) GenerateFreshState();
    _pools.Shuffle();
    _refresher->Init();
    _emptyLayer = _navigationLayerSwitcher->CreateLayer("Daily_empty_navigation", QuestKind::Local, false);
    // _enabled is still false here, so the TryTrackQuest inside CreateQuest does nothing until all
    // slots are back.
    for (int index = 0; index < DailySlotCount; ++index) ResumeSlot(index);
    _refresher->FlushModel();
    _enabled = true;
    ShowLineRowArrow(true);
    // While this routine runs, OnUpdate leaves the tracking alone.
    _dailyStartRoutine = StartRoutine(_refresher->PresentDailyStart(onLoad));
}

void DailyQuestService::GenerateFreshState() {
    _state->Slots = {};
    for (int index = 0; index < DailySlotCount; ++index) _state->Slots.Add({.Id = ""});
    _stash->GenerateFreshState();
}

// A saved quest that no longer exists does not count against the slot's quota, so that the stash can still fill.
void DailyQuestService::ResumeSlot(int index) {
    DailyQuestSlotState& slot = _state->Slots[index];
    // Nothing to resume; UpdateQuests fills the slot if its quota allows.
    if (slot.Id.empty() && !slot.RewardPending) return;
    // Tested before RewardPending, because ClaimReward reads the config of a pending quest without
    // a check. A slot with 2 quests given goes back to 1, and UpdateQuests can give a replacement.
    // A known quest with a pending reward is left as it is, waiting for the claim.
    if (!_config.TryGetConfig(slot.Id).Config)
        slot = {.Id = "", .GivenQuestsAmount = std::max(0, slot.GivenQuestsAmount - 1)};
    else if (!slot.RewardPending)
        CreateQuest(index, slot.Id);
}

void DailyQuestService::OnUpdate() {
    if (!_enabled) return;
    // Waits for both routines, so that the HUD row does not switch in the middle of their
    // animations.
    if (!_dailyStartRoutine.IsRunning() && !_autoSwitchTransitionRoutine.IsRunning()) TryTrackQuest();
    UpdateQuests();
    _stash->Update();
    _refresher->Update();
}

void DailyQuestService::UpdateQuests() {
    _quests->Update();
    for (int index = 0; index < DailySlotCount; ++index) {
        DailyQuestSlotState& slot = _state->Slots[index];
        // Also skips the tracked slot during its completion animation, since its reward is already
        // marked as pending.
        if (slot.RewardPending) continue;
        if (slot.Id.empty() && CanGiveQuest(index) && !_pools.IsEmpty(index)) {
            // Counted here and not in CreateQuest, which also restores saved quests that were
            // counted when they were first given.
            ++slot.GivenQuestsAmount;
            CreateQuest(index, _pools.PopQuest(index));
        } else if (!_quests->IsEmpty(index)) {
            QuestStatus status = _quests->GetQuestStatus(index);
            // A finished quest that is not on the HUD is completed at once. The shown one gets its
            // animation first, and if another transition is still running, it is looked at again
            // in a later frame.
            if (status != QuestStatus::Completed)
                _switcher->SetQuestStatus(index, status);
            else if (index != _shownIndex)
                CompleteQuest(index);
            else if (!_autoSwitchTransitionRoutine.IsRunning())
                _autoSwitchTransitionRoutine = StartRoutine(CompleteTrackedQuest(index));
        }
    }
}

// The life of a slot

bool DailyQuestService::CanGiveQuest(int index) const {
    // The quota depends on how many stashes were taken. With a quota of 3, a slot that has given 2
    // may give one more, unless the stash is already full; that can happen with quota left, as a
    // borrowed quest adds to the stash early.
    if (index < 0) return false;
    int given = _state->Slots[index].GivenQuestsAmount, amount = _config.GetSlotQuestsAmount(_state->StashTakenCount, index);
    if (given >= amount) return false;
    if (!_stash->IsStashFull()) return true;
    Logger<DailyQuestService>().Log("DailyQuests: GivenQuestsAmount is enough ({0} < {1}), but stash is full ({2} >= {3})", given, amount,
        _state->StashProgress, _config.GetStashQuests(_state->StashTakenCount));
    return false;
}

// The slot must have no running quest, and the id must be in the config, as it is dereferenced
// unchecked. The layer is made first because the quest is handed it.
void DailyQuestService::CreateQuest(int index, std::string id) {
    _state->Slots[index].Id = id;
    _layers[index] = _navigationLayerSwitcher->CreateLayer(Format("Daily_navigation_{0}", index), QuestKind::Local, false);
    _quests->CreateQuest(index, *_config.TryGetConfig(id).Config, _layers[index]);
    _switcher->SetQuestStatus(index, QuestStatus::Standby);
    ChooseShownLayer(); // the new one lies on top, and must not take the guidance from what is tracked
    TryTrackQuest(); // the new quest, if only rewards were left
    _refresher->FlushModel();
}

void DailyQuestService::StopQuest(int index) {
    _quests->StopQuest(index);
    _navigationLayerSwitcher->RemoveLayer(std::exchange(_layers[index], {}));
    // Tells a waiting CompleteTrackedQuest that its slot has been dealt with, so that it does not
    // complete the slot a second time.
    if (index == _completingIndex) _completingIndex = -1;
}

// Ends the running quest but keeps its id in the slot, because ClaimReward needs it to find the
// reward. The switcher learns of the completion before TryTrackQuest asks it what to show next.
void DailyQuestService::CompleteQuest(int index) {
    const DailyQuestSlotState& slot = _state->Slots[index];
    _state->Slots[index].RewardPending = true;
    StopQuest(index);
    _switcher->SetQuestStatus(index, QuestStatus::Completed);
    _pools.CompleteQuest(slot.Id);
    RememberOneTimer(slot.Id);
    _refresher->FlushModel();
    TryTrackQuest();
}

void DailyQuestService::RememberOneTimer(const std::string& id) {
    const DailyQuestConfig* quest = _config.TryGetConfig(id).Config;
    // The last check prevents duplicates: OnPlayStarted calls this again for pending quests that
    // may already be in the list.
    if (quest && quest->IsOneTimer && !IsOneTimeCompleted(id)) _state->CompletedOneTimeQuests.Add(id);
}

// The reward is due at once, because the game may end during the animation.
Routine DailyQuestService::CompleteTrackedQuest(int index) {
    // Read before the wait, so that a tap during the animation does not change how this transition
    // ends.
    bool willBeNext = _switcher->AutoSwitchingEnabled();
    _completingIndex = index;
    _state->Slots[index].RewardPending = true;
    co_await _refresher->AnimateComplete();
    // No longer equal if the reward was claimed or the quest replaced during the animation.
    if (_completingIndex == index) CompleteQuest(index);
    _refresher->ShowRowAgain(willBeNext);
    // Keeps the routine running for one more frame, which holds back the tracking in OnUpdate and
    // the next animated completion.
    if (willBeNext) co_await NextFrame();
}

// Expects a pending reward of a known quest. GivenQuestsAmount stays as it is, so a claim empties
// the slot without giving back any of its quota.
void DailyQuestService::ClaimReward(int index) {
    // The claim came during the animation, so the quest is still running and has to be stopped
    // before its slot is emptied.
    if (index == _completingIndex) CompleteQuest(index);
    DailyQuestSlotState& slot = _state->Slots[index];
    // Read before the id is cleared below.
    int reward = _config.TryGetConfig(slot.Id).Config->RewardAmount;
    slot.RewardPending = false;
    slot.Id = "";
    ++_state->QuestsCompleted;
    _stash->IncreaseStashProgressIfNeeded();
    Services::Get<ResourceService>().Add(_config.QuestRewardType, reward);
    _refresher->RefreshPopupModel();
    Services::Get<SoundService>().PlayDailyComplete();
}

// Unlocking

void DailyQuestService::UnlockIds(std::span<const std::string> unlockedDailyIds) { _pools.UnlockIds(unlockedDailyIds); }

void DailyQuestService::UnlockSkill(PlayerSkillType type) { _pools.UnlockType(type); }

void DailyQuestService::UnlockSkillWithFirstQuest(PlayerSkillType type, std::string firstQuestId) {
    StartRoutine(UnlockSkillWithFirstQuestRoutine(type, std::move(firstQuestId)));
}

// Takes its arguments by value, because the coroutine outlives the call that started it. The quest
// goes to its own slot if that has quota left, else on the quota of another slot, else into the
// pool.
Routine DailyQuestService::UnlockSkillWithFirstQuestRoutine(PlayerSkillType type, std::string firstQuestId) {
    while (UISystem::Get<UITalentsScreenView>().IsShowed()) co_await NextFrame();
    _pools.UnlockType(type);
    int target = _config.TryGetConfig(firstQuestId).SlotIndex;
    if (_enabled && target >= 0) {
        if (CanGiveQuest(target)) co_return SwitchQuest(target, firstQuestId);
        for (int index = 0; index < DailySlotCount; ++index) { // borrows from another slot's quota
            if (!CanGiveQuest(index)) continue;
            // Example: the target has given 3 of 3 and this slot 1 of 2. This slot then counts 2,
            // though it gets no quest for it. No claim will ever come from that one, so the stash
            // is credited now.
            ++_state->Slots[index].GivenQuestsAmount;
            _stash->IncreaseStashProgressIfNeeded();
            co_return SwitchQuest(target, firstQuestId);
        }
    }
    // Reached if the daily quests are not running, the id is unknown, or no slot has quota left.
    _pools.UnlockIds(std::array{firstQuestId});
}

// A running quest is dropped; a finished one is paid first.
void DailyQuestService::SwitchQuest(int index, std::string id) {
    // Catches a quest that has finished but that UpdateQuests has not yet handled or is still
    // animating; the next line then pays it.
    if (_quests->GetQuestStatus(index) == QuestStatus::Completed) CompleteQuest(index);
    if (_state->Slots[index].RewardPending) ClaimReward(index);
    if (!_quests->IsEmpty(index)) StopQuest(index);
    CreateQuest(index, std::move(id));
    _switcher->TrackQuestManually(index);
    TrackQuest(index); // also if the slot was tracked before
}

// Tracking

void DailyQuestService::TryTrackQuest() {
    if (!_enabled) return; // the saved quests are not all there yet
    // Acts only on a difference, so it can be called every frame and after any change of the
    // switcher.
    if (int index = _switcher->CurrentTrackedIndex(); index != _shownIndex) TrackQuest(index);
}

void DailyQuestService::TrackQuest(int index) {
    // Set first, because ChooseShownLayer reads it.
    _shownIndex = index;
    if (index == TrackedIndexSwitcher::QuestLine) {
        _navigationLayerSwitcher->SwitchToQuestLine();
        return _refresher->OnTrackQuestLine();
    }
    _navigationLayerSwitcher->SwitchToDailyQuests();
    ChooseShownLayer();
    index == TrackedIndexSwitcher::NoQuestLeft ? _refresher->OnTrackClaimQuests() : _refresher->OnTrackDaily(_quests->GetModel(index));
}

void DailyQuestService::ChooseShownLayer() {
    // QuestLine and NoQuestLeft are markers, not slots, so both are sorted out before _layers is
    // indexed.
    if (_shownIndex != TrackedIndexSwitcher::QuestLine)
        _navigationLayerSwitcher->ChooseLayer(_shownIndex == TrackedIndexSwitcher::NoQuestLeft ? _emptyLayer : _layers[_shownIndex]);
}

void DailyQuestService::DisableAutoSwitching() {
    _switcher->DisableAutoSwitcher();
    // Shows the change at once, without waiting for the animations as OnUpdate does.
    TryTrackQuest();
}

// Taps

void DailyQuestService::OnClickDailyView() {
    _switcher->EnableAutoSwitcher();
    TryTrackQuest();
}

void DailyQuestService::OnClickQuestLineView() {
    _switcher->TemporaryDisableQuestActivity();
    DisableAutoSwitching();
}

// A pending reward is paid and the window stays open; an empty slot ignores the tap; a running
// quest becomes the tracked one and the window closes.
void DailyQuestService::OnClickPopupSlot(int index) {
    if (_state->Slots[index].RewardPending) return ClaimReward(index);
    if (_quests->IsEmpty(index)) return;
    _switcher->TemporaryDisableQuestActivity();
    // Has to precede OnClickDailyView, whose TryTrackQuest shows the switcher's choice.
    _switcher->TrackQuestManually(index);
    OnClickDailyView();
    if (DeveloperSwitch::IsKeyHeld(Key::LeftControl)) return CompleteQuest(index);
    Services::Get<SoundService>().PlayButtonPress();
    _refresher->Popup().Close();
}

void DailyQuestService::OnStashClick() {
    // False means that nothing was claimed, so the tracking stays as it is.
    if (!_stash->OnStashClick()) return;
    _refresher->RefreshPopupModel();
    DisableAutoSwitching();
    Services::Get<SoundService>().PlayDailyComplete();
}

void DailyQuestService::OnStashResetted() {
    _refresher->ResetedStashModel();
    _refresher->FlushModel();
    Services::Get<SoundService>().PlayDailyNew();
}

// For the quest line and its steps

void DailyQuestService::StartAutoSwitchingTapHint() { _refresher->SetAutoSwitchingTapHint(true); }

void DailyQuestService::StopAutoSwitchingTapHint() { _refresher->SetAutoSwitchingTapHint(false); }

void DailyQuestService::ForceRefreshButton() {
    // Run initializes the refresher, so there is nothing to flush before that.
    if (_enabled) _refresher->FlushModel();
}

bool DailyQuestService::IsOneTimeCompleted(std::string_view id) const { return Contains(_state->CompletedOneTimeQuests, id); }

bool DailyQuestService::AnimationInProgress() const { return _refresher->AnimationInProgress(); }

bool DailyQuestService::StashOnCooldown() const { return _stash->IsStashFull() && _state->StashTaken; }

bool DailyQuestService::HasAnyActive() const {
    // Relies on the order of QuestStatus: whatever stands before Completed counts as active.
    for (int index = 0; index < DailySlotCount; ++index)
        if (_quests->GetQuestStatus(index) < QuestStatus::Completed) return true;
    return false;
}

bool DailyQuestService::HasAnyPendingReward() const { return Contains(_state->Slots, true, &DailyQuestSlotState::RewardPending); }

IWindowPresenter& DailyQuestService::GetPresenter() const { return *_refresher; }

} // namespace Vantor
