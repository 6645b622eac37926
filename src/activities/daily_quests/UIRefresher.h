#pragma once

#include "activities/daily_quests/DailyQuestPopupPresenter.h"
#include "core/services/Services.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/hud/QuestViewPresenter.h"
#include "ui/root/WindowPresentersChecker.h"

namespace Vantor {

struct DailyQuestsState;
class PoolCollection;
class QuestListViewPresenter;
class QuestsController;
class StashController;

// Connects DailyQuestService to the UI: updates the window's model, drives the HUD's daily row, and plays the phone message and the
// completion animation.
class UIRefresher final : public Owner, public IWindowPresenter {
public:
    UIRefresher(const DailyQuestsConfig& config, const QuestsController& quests, const PoolCollection& pools, const StashController& stash,
        const DailyQuestsState& state);

    DailyQuestPopupPresenter& Popup() const { return *_questPopupPresenter; } // its events are the window's taps

    void Init();
    void Update();
    void RefreshPopupModel();
    void FlushModel(); // refreshes the model and shows it at once

    void ResetedStashModel() { _popupModel.IsResetedStash = true; }

    void OnTrackDaily(QuestViewModel* model);
    void OnTrackQuestLine();

    void OnTrackClaimQuests() { OnTrackDaily(_pendingModel.get()); }

    void SetAutoSwitchingTapHint(bool isWanted); // the hint shows while the daily row is not selected

    Routine PresentDailyStart(bool onLoad); // the phone rings after the quest line's announcement
    Routine AnimateComplete(); // leaves the row invisible
    void ShowRowAgain(bool isNextActive);

    bool AnimationInProgress() const { return _animations.Any(); }

    bool IsOpened() const override { return _questPopupPresenter->IsOpened(); }

private:
    DailyQuestPopupSlotModel::State GetSlotState(int index) const;
    void RefreshSlotModel(int index);
    void RefreshStashModel();
    void RefreshRow();
    void RefreshTapHint();

    const DailyQuestsConfig& _config;
    const QuestsController& _quests;
    const PoolCollection& _pools;
    const StashController& _stash;
    const DailyQuestsState& _state;
    Uses<QuestListViewPresenter> _questList;

    DailyQuestPopupModel _popupModel;
    Own<DailyQuestPopupPresenter> _questPopupPresenter;
    Ref<UIQuestView> _questView;
    Own<QuestViewPresenter> _questViewPresenter;
    Own<QuestViewModel> _pendingModel = Make<QuestViewModel>();
    Own<Owner> _diagnostic;
    Holds _animations;
    bool _isRowBlocked = false, _isHintWanted = false, _isHintShown = false;
};

} // namespace Vantor
