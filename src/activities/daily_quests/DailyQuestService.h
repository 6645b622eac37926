#pragma once

#include "activities/daily_quests/PoolCollection.h"
#include "activities/daily_quests/TrackedIndexSwitcher.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationLayer.h"
#include "units/character/PlayerHooks.h"

#include <optional>
#include <span>
#include <string>

namespace Vantor {

struct DailyQuestsState;
struct IWindowPresenter;
class NavigationLayerSwitcher;
class QuestLineService;
class QuestsController;
class StashController;
class UIRefresher;

// Runs the daily quests: refills three slots from their pools, tracks one of them on the HUD, and pays the rewards that the player claims.
// Nothing happens before `Run`.
class DailyQuestService final : public Owner, public IService, public IStart, public IUpdate, public IPlayStarted {
public:
    using ComesAfter = ServiceList<QuestLineService>; // OnPlayStarted lays the day's arrow over that of the quest line

    DailyQuestService();
    ~DailyQuestService() override;

    void OnPlayStarted() override;

    void Run() { Run(false); }

    void UnlockIds(std::span<const std::string> unlockedDailyIds);
    void UnlockSkill(PlayerSkillType type);
    void UnlockSkillWithFirstQuest(PlayerSkillType type, std::string firstQuestId); // waits for the talent screen to close

    void DisableAutoSwitching(); // returns to the quest line
    void StartAutoSwitchingTapHint();
    void StopAutoSwitchingTapHint();
    void ForceRefreshButton();

    bool IsOneTimeCompleted(std::string_view id) const;
    bool AnimationInProgress() const; // the phone message or a completion is being shown
    bool StashOnCooldown() const;
    bool HasAnyActive() const; // not used in this city
    bool HasAnyPendingReward() const; // not used in this city

    int TrackedIndex() const { return std::max(_shownIndex, -1); } // -1: no quest of the day

    IWindowPresenter& GetPresenter() const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void Run(bool onLoad);
    void GenerateFreshState();
    void ResumeSlot(int index);
    void UpdateQuests();

    bool CanGiveQuest(int index) const;
    void CreateQuest(int index, std::string id);
    void StopQuest(int index);
    void CompleteQuest(int index);
    void RememberOneTimer(const std::string& id); // if it is one
    Routine CompleteTrackedQuest(int index);
    void ClaimReward(int index);
    Routine UnlockSkillWithFirstQuestRoutine(PlayerSkillType type, std::string firstQuestId);
    void SwitchQuest(int index, std::string id);

    void TryTrackQuest(); // shows on the HUD what the switcher tracks
    void TrackQuest(int index);
    void ChooseShownLayer();

    void OnClickDailyView();
    void OnClickQuestLineView();
    void OnClickPopupSlot(int index);
    void OnStashClick();
    void OnStashResetted();

    const DailyQuestsConfig& _config = Content::Only<DailyQuestsConfig>();
    DailyQuestsState* _state = nullptr;
    Uses<NavigationLayerSwitcher> _navigationLayerSwitcher;

    PoolCollection _pools{_config};
    std::unique_ptr<QuestsController> _quests;
    std::optional<TrackedIndexSwitcher> _switcher;
    Own<StashController> _stash;
    Own<UIRefresher> _refresher;

    std::array<NavigationLayer, DailySlotCount> _layers; // of the slots whose quest runs
    NavigationLayer _emptyLayer; // tracked while only rewards wait
    int _shownIndex = TrackedIndexSwitcher::QuestLine; // what the HUD shows: the switcher's index, once the animations are over
    int _completingIndex = -1; // the slot whose completion is being animated
    RoutineHandle _dailyStartRoutine, _autoSwitchTransitionRoutine;
    bool _enabled = false;
};

} // namespace Vantor
