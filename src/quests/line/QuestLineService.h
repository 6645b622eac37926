#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/line/QuestLineLoopContext.h"
#include "ui/root/WindowPresentersChecker.h"
#include "units/character/PlayerHooks.h"

#include <deque>
#include <optional>
#include <vector>

namespace Vantor {

class QuestLinePresenter;
class QuestViewPresenter;

// Runs the main quest line of the level: the chapters from the saved position on, then random quests without end. It moves the saved
// position after each quest; a quest that is left unfinished starts again in the next session. GameplayFlow calls RunRoutine.
class QuestLineService final : public Owner,
                               public IService,
                               public IStart,
                               public ILateUpdate,
                               public IWindowPresenter,
                               public IPlayStarted {
public:
    static inline bool IsPaused = false; // for scripted runs and tests: no quest is built or begun until it is cleared

    QuestLineService();
    ~QuestLineService() override;

    void OnPlayStarted() override; // builds every quest that is still ahead
    Routine RunRoutine(); // ends only if the level has no loop quests

    bool IsInitialized() const { return _presenter != nullptr; }

    bool AnimationInProgress() const; // from a completion until the next quest has been announced

    bool IsOpened() const override { return AnimationInProgress(); }

    bool AtTransition() const { return _atTransition; } // from the end of a visible quest's main steps to the end of its post steps

    bool IsPreparingNewQuest() const { return _isPreparingNewQuest; }

    const Vantor::NavigationLayer& NavigationLayer() const { return _context.Layer; } // valid once play has begun

    void GetNavigationTargetPoints(std::vector<Vector3>& buffer) const;
    Routine PhoneCallRoutine(std::string_view text);
    void DebugSkipQuest(); // every step counts as completed until the next quest's main steps begin

    std::string_view RunningStepKind() const { return _runningStepKind; } // empty between steps

    QuestViewPresenter& RowPresenter() const { return *_questViewPresenter; }

    static int GetBattleAreaActivityCount(const QuestConfig& quest);

    void OnStart() override;
    void OnLateUpdate() override; // after the steps, so that a timer shows the same second here and over its bench

private:
    Routine RunChapter(int chapterIndex, int start);
    Routine RunLoopQuests();
    Routine RunUnseenQuest(const BuiltQuest* quest);
    Routine RunQuest(const BuiltQuest* quest);
    Routine RunQuestMainSegments(const BuiltQuest* quest);
    Routine RunSegments(const BuiltSteps* steps);
    RoutineOf<bool> RunStep(const BuiltStep* step, const BuiltQuest* questOfMainStep = nullptr); // returns false if it failed
    void FinishLoopQuest();
    void InitSegments();
    void CreateLoopContext();

    LevelQuestLineState* _state = nullptr;
    std::span<const ChapterConfig* const> _chapters;
    SegmentContext _context;
    std::deque<BuiltQuest> _quests; // the chapters' remaining quests; they live as long as the level
    size_t _nextQuest = 0;
    std::optional<QuestLineLoopContext> _loopContext;
    SegmentDataHandler _dataHandler;

    Own<QuestViewPresenter> _questViewPresenter;
    Own<QuestLinePresenter> _presenter;
    RoutineHandle _preparation;
    std::string_view _runningStepKind;
    bool _areQuestsBuilt = false, _debugSkipQuest = false, _atTransition = false, _isPreparingNewQuest = false;
};

} // namespace Vantor
