#include "quests/line/QuestLineService.h"

#include "activities/daily_quests/DailyQuestService.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "online/ads/ThrottledInterstitialService.h"
#include "online/analytics/AnalyticsService.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "quests/hud/QuestViewPresenter.h"
#include "quests/line/QuestGiverService.h"
#include "quests/line/QuestLinePresenter.h"
#include "quests/steps/SegmentFactory.h"
#include "story/FightConfigs.h"
#include "story/QuestLineProvider.h"
#include "ui/root/UISystem.h"
#include "world/levels/GameplayFlowSceneSetup.h"

#include <algorithm>

namespace Vantor {

static UIQuestView& LineRow() { return UISystem::Get<UIQuestListView>().GetQuestView(QuestKind::Line); }

static const IQuestsViewHandler* RowTextOf(const BuiltStep& step) { return dynamic_cast<const IQuestsViewHandler*>(step.Segment.get()); }

QuestLineService::QuestLineService() = default;
QuestLineService::~QuestLineService() = default;

void QuestLineService::OnStart() {
    _questViewPresenter = Make<QuestViewPresenter>(LineRow());
    UISystem::Instance().AddWindowPresenter(PresenterType::QuestLine, *this);
}

void QuestLineService::OnLateUpdate() { _questViewPresenter->Update(); }

void QuestLineService::OnPlayStarted() {
    auto& provider = Services::Get<IQuestLineProvider>();
    _state = &provider.GetState();
    _chapters = provider.GetChapters();
    auto& layers = Services::Get<NavigationLayerSwitcher>();
    _context.Layer = layers.CreateLayer("QuestLineService", QuestKind::Line, false);
    layers.ChooseLayer(_context.Layer);
    _presenter = Make<QuestLinePresenter>(
        LineRow(), Services::Get<GameplayFlowSceneSetup>().ShouldShowUIAtStart, UISystem::Get<UIPhoneMessageView>());
    Services::Get<QuestListViewPresenter>().Select(QuestKind::Line, false);
    if (!IsPaused) InitSegments();
}

void QuestLineService::InitSegments() {
    _areQuestsBuilt = true;
    for (const QuestOfLine& quest : ListQuests(_chapters, *_state))
        if (!quest.IsDone) _quests.emplace_back(quest.Quest, _context, BuiltQuest::Origin::Chapter);
    if (_state->ChapterIndex >= std::ssize(_chapters)) CreateLoopContext();
}

void QuestLineService::CreateLoopContext() {
    _loopContext.emplace(_state->LoopState, Services::Get<IQuestLineProvider>().GetLoopDefinition().RandomQuestsPool, _context);
    if (_state->IsQuestPassed && _loopContext->InitializedQuest()) FinishLoopQuest(); // the last session ended during its completion
}

Routine QuestLineService::RunRoutine() {
    while (IsPaused) co_await NextFrame();
    if (!_areQuestsBuilt) InitSegments();
    for (int chapter = std::max(_state->ChapterIndex, 0); chapter < std::ssize(_chapters); ++chapter) {
        co_await RunChapter(chapter, std::max(_state->QuestIndex, 0));
        _state->ChapterIndex = chapter + 1;
        _state->QuestIndex = 0;
    }
    co_await RunLoopQuests();
}

// Positions count through the chapter's pre-quests, quests and post-quests. Analytics events read the saved position, so it is advanced
// last.
Routine QuestLineService::RunChapter(int chapterIndex, int start) {
    const ChapterConfig& chapter = *_chapters[size_t(chapterIndex)];
    int firstVisible = int(chapter.PreQuests.size()), firstPost = firstVisible + int(chapter.Quests.size());
    _presenter->NewChapter(chapter); // the row stays hidden during the pre-quests
    for (int position = start; position < firstPost + std::ssize(chapter.PostQuests); ++position) {
        const BuiltQuest* quest = &_quests.at(_nextQuest++);
        if (position >= firstVisible && position < firstPost)
            co_await RunQuest(quest);
        else
            co_await RunUnseenQuest(quest);
        Services::Get<AnalyticsService>().SendCompleteMainQuest();
        _state->QuestIndex = position + 1;
        _state->IsQuestPassed = false;
    }
}

Routine QuestLineService::RunLoopQuests() {
    if (!_loopContext) CreateLoopContext();
    while (BuiltQuest* quest = _loopContext->InitializedQuest()) {
        co_await RunQuest(quest);
        Services::Get<AnalyticsService>().SendCompleteMainQuest();
        FinishLoopQuest();
    }
}

void QuestLineService::FinishLoopQuest() {
    _state->LoopState.CompletedBattleAreaQuestCount += GetBattleAreaActivityCount(_loopContext->InitializedQuest()->Config);
    ++_state->LoopState.CompletedQuestCount;
    _state->IsQuestPassed = false;
    _loopContext->IncrementQuest();
}

int QuestLineService::GetBattleAreaActivityCount(const QuestConfig& quest) {
    auto count = [](const SegmentConfigs& steps) {
        return std::ranges::count_if(steps, SegmentFactory::IsBattleAreaActivitySegmentConfig);
    };
    return int(count(quest.PreSegments) + count(quest.Segments));
}

Routine QuestLineService::RunUnseenQuest(const BuiltQuest* quest) {
    Services::Get<AnalyticsService>().SendStartMainQuest();
    co_await RunSegments(&quest->PreSegments);
    co_await RunSegments(&quest->MainSegments);
    co_await RunSegments(&quest->PostSegments);
}

static Routine WaitWhileAdShows() {
    while (Services::Get<ThrottledInterstitialService>().IsShowing()) co_await NextFrame();
}

Routine QuestLineService::RunQuest(const BuiltQuest* quest) {
    quest->Model->SetTitle(quest->Config.VisualName); // a phone call among the pre steps already shows the row
    _questViewPresenter->Observe(quest->Model.get());
    co_await RunSegments(&quest->PreSegments);
    co_await WaitWhileAdShows();
    co_await RunQuestMainSegments(quest);

    _atTransition = true;
    co_await Seconds(0.8f);
    co_await _preparation;
    co_await WaitWhileAdShows();
    co_await _presenter->QuestCompleteRoutine();
    co_await RunSegments(&quest->PostSegments);
    _atTransition = false;

    auto canGiveQuest = [] { return Services::Get<QuestGiverService>().CanGiveQuest(); };
    co_await Until(canGiveQuest);
    co_await Seconds(0.5f);
    co_await Until(canGiveQuest);
}

Routine QuestLineService::RunQuestMainSegments(const BuiltQuest* quest) {
    const BuiltSteps& steps = quest->MainSegments;
    _debugSkipQuest = false;
    if (!steps.empty()) _dataHandler.TrySetData(*steps.front().Segment);
    while (Services::Get<DailyQuestService>().AnimationInProgress()) co_await NextFrame();

    // The phone message keeps playing while the first step runs.
    auto firstWithText = std::ranges::find_if(steps, RowTextOf);
    const IQuestsViewHandler* handler = firstWithText == steps.end() ? nullptr : RowTextOf(*firstWithText);
    _isPreparingNewQuest = true;
    _preparation = StartRoutine(_presenter->PrepareNewQuest(handler, quest->Config.VisualName, *quest->Model));
    co_await Seconds(1.2f);
    _isPreparingNewQuest = false;
    Services::Get<AnalyticsService>().SendStartMainQuest();

    for (size_t index = 0; index < steps.size();) {
        const BuiltStep& step = steps[index];
        if (const IQuestsViewHandler* text = RowTextOf(step)) QuestLinePresenter::PrepareSegmentQuestsView(*text, *quest->Model);
        if (index > 0) _dataHandler.TrySetData(*step.Segment);
        quest->Model->HeaderElementModel.reset(); // the count of the step before
        if (co_await RunStep(&step, quest)) {
            _dataHandler.TryGetData(*step.Segment);
            Services::Get<DailyQuestService>().DisableAutoSwitching();
            ++index;
        } else {
            co_await _presenter->FailAndRestartRoutine(1);
            index = 0;
        }
    }
}

// A failed step restarts the list at once, but only once a frame: one that fails at every start would hang the game.
Routine QuestLineService::RunSegments(const BuiltSteps* steps) {
    std::optional<int64_t> restartFrame;
    for (size_t index = 0; index < steps->size();) {
        if (co_await RunStep(&steps->at(index++))) continue;
        if (restartFrame == Clock::Frame()) co_await NextFrame();
        restartFrame = Clock::Frame();
        index = 0;
    }
}

// A quest is passed in the same frame as its last main step. That step may have paid or taken something, and a save must hold both or
// neither. So the step is looked at when its routine has had its turn: between two frames the app may be put away or end.
RoutineOf<bool> QuestLineService::RunStep(const BuiltStep* step, const BuiltQuest* questOfMainStep) {
    constexpr float afterError = 1; // s; one that comes again at each start must not fill the log
    const BuiltStep* last = questOfMainStep ? &questOfMainStep->MainSegments.back() : nullptr;
    // An endless fight ends with a walk out to the street. A player who quits on the way must not meet the same gang and chest again.
    bool isOnlyWalkLeft = _loopContext && step + 1 == last && last->Kind == "GoToPoint";
    _runningStepKind = step->Kind;
    step->Segment->Start();
    QuestStatus status;
    while ((status = StatusOf(*step->Segment)) != QuestStatus::Completed && status != QuestStatus::Failed && !_debugSkipQuest)
        co_await EndOfFrame();
    bool isSkipped = _debugSkipQuest && status != QuestStatus::Completed;
    bool isPassed = isSkipped || status == QuestStatus::Completed;
    if (isPassed && (step == last || isOnlyWalkLeft)) _state->IsQuestPassed = true;
    if (!isPassed && step->Segment->HasError()) co_await Seconds(afterError);
    if (!isPassed && questOfMainStep) Services::Get<AnalyticsService>().SendFailMainQuest();
    if (isSkipped) Services::Get<NavigationLayerSwitcher>().DebugClearLayer(_context.Layer);
    if (status == QuestStatus::Completed) SegmentCompleted().Raise(*step->Segment);
    step->Segment->Stop();
    _runningStepKind = {};
    co_return isPassed;
}

bool QuestLineService::AnimationInProgress() const { return _presenter && _presenter->AnimationInProgress(); }

void QuestLineService::GetNavigationTargetPoints(std::vector<Vector3>& buffer) const {
    Services::Get<NavigationService>().GetNavigationTargetPoints(_context.Layer, buffer);
}

// After a quest's completion its row stays hidden: it would still ask for the finished task.
Routine QuestLineService::PhoneCallRoutine(std::string_view text) { return _presenter->PhoneCallRoutine(text, !_atTransition); }

void QuestLineService::DebugSkipQuest() {
    if (_isPreparingNewQuest) _presenter->DebugSkipPreparingNewQuest();
    _debugSkipQuest = true;
}

} // namespace Vantor
