/*
 * Plays quest lines in the booted game and follows them through the letters that probe steps leave
 * in a shared trail. A test usually writes its chapters and loop into the first city with UseLine,
 * saves a position and boots with BootAt, then runs frames until the trail or the saved state
 * shows what it waits for. UseLine comes first because playing begins with the boot. Other tests
 * boot a quest that never ends and work on the phone, the quest rows, the guidance or single
 * widgets while the line stands still.
 */
#include "devtools/pages/DebugSkipQuest.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/tutorials/TapTutorial.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "online/Online.h"
#include "platform/base/Memory.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "quests/hud/QuestViewPresenter.h"
#include "quests/hud/SubElementsController.h"
#include "quests/line/AutoLevelProvider.h"
#include "quests/line/QuestGiverService.h"
#include "quests/line/QuestLineService.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/widgets/QuestAnnouncers.h"
#include "quests/widgets/UIExperienceGainView.h"
#include "quests/widgets/UIQuestBranchElement.h"
#include "quests/widgets/UIQuestFlyingHeader.h"
#include "support/Stage.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// A probe written as a bare letter, as in "Probe a", sets just the Name and completes on its first
// start.
struct ProbeConfig {
    std::string Name; // one letter
    int Failures = 0; // before it completes
    int Errors = 0; // before it completes
    bool Waits = false; // for ever
    bool Counts = false; // leaves its count in the quest's row
};

struct OrphanConfig {}; // a kind without a step class

namespace {

// Global because the game creates the probes and a test has no handle on them. An exclamation mark
// after a letter means that the step found a count left in its row.
std::string trail; // a letter for each start or skip of a probe

struct Probe final : Segment<ProbeConfig>, IQuestsViewHandler, IDebugSkip {
    using Segment::Segment;

    // The check for a leftover count comes before the probe sets its own, or each counting probe
    // would report itself.
    void Start() override {
        trail += _config.Name;
        if (_context.Model && _context.Model->HeaderElementModel) trail += '!';
        if (_config.Counts) _context.Model->HeaderElementModel.emplace();
        if (_config.Errors > 0) return Play(Break());
        // With Failures: 2 the starts see 0, 1 and 2, so two fail and the third completes. This
        // relies on a restart using the same object again, as a new one would count from 0 and
        // fail for ever.
        _status = _config.Waits ? QuestStatus::Running : _starts++ < _config.Failures ? QuestStatus::Failed : QuestStatus::Completed;
    }

    std::string_view GetQuestAnnouncerText() const override { return _text; }

    // Leaves the same letter as a start but does not touch the status, so skipped quests can be
    // read from the trail in the order they were applied.
    void DebugSkip() override { trail += _config.Name; }

    // Throws a frame after the start, so the error comes out of a running routine and not out of
    // Start. With Errors: 1 the first run throws and the second completes.
    Routine Break() {
        _status = QuestStatus::Running;
        co_await NextFrame();
        if (_starts++ < _config.Errors) throw InvalidData("broken");
        _status = QuestStatus::Completed;
    }

    // Kept as a member because the getter returns a view, which needs a string that outlives the
    // call.
    const std::string _text = "DO " + _config.Name;
    int _starts = 0;
};

// The real game in an empty city, with a quest line of the test's own.
class QuestRunnerTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        // The static makes this run once per process, however many tests use the fixture.
        static const bool isAdded = (AddKinds<ISegmentConfig, ProbeConfig, OrphanConfig>(), AddSegments<Probe>(), true);
        (void)isAdded;
        // A static flag outlives the test that set it, so it is put back here, as the trail is.
        QuestLineService::IsPaused = false;
        trail.clear();
        AddCity(1, 0);
    }

    void TearDown() override {
        // Any error left over fails the test. One that provokes errors on purpose has to clear
        // them itself before it ends.
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    // Casts the const away so that tests can rewrite the loaded content in place. BootAt saves its
    // position for city 1, the one SetUp adds.
    static auto& City() { return const_cast<QuestLineConfig&>(Content::Only<QuestLineConfig>()).ChaptersByCityIndex.front(); }

    // Ids follow the order of the list: the first chapter becomes test_0, the next test_1. Without
    // a pool the loop is empty, so nothing is played after the last chapter.
    static void UseLine(const std::vector<std::string>& chapters, const std::string& pool = "") {
        City().Chapters.clear();
        for (const std::string& chapter : chapters) {
            std::string id = Format("test_{0}", City().Chapters.size());
            ASSERT_THAT(Content::Read(id, "Chapter {Id: " + id + ", " + chapter + "}").Texts(), testing::IsEmpty());
            City().Chapters.push_back(&Content::Get<ChapterConfig>(id));
        }
        // The level test counts on these bounds of 3 and 8.
        std::string loop = "QuestLineLoop {Id: test, MinBanditLevel: 3, MaxBanditLevel: 8, RandomQuestsPool: [" + pool + "]}";
        ASSERT_THAT(Content::Read("loop", loop).Texts(), testing::IsEmpty());
        City().LoopConfig = &Content::Get<QuestLineLoopConfig>("test");
    }

    // Makes one quest for each letter, so "ab" gives two quests with one probe each.
    static std::string Quests(std::string_view letters) {
        std::string quests;
        for (char letter : letters) quests += "{VisualName: QUEST, Segments: [Probe " + std::string(1, letter) + "]}, ";
        return quests;
    }

    // The saved quest index counts through all three lists: in Chapter("ab", "cd", "e") index 2 is
    // c and 4 is e.
    static std::string Chapter(std::string_view pre, std::string_view visible, std::string_view post) {
        return "PreQuests: [" + Quests(pre) + "], Quests: [" + Quests(visible) + "], PostQuests: [" + Quests(post) + "]";
    }

    void BootAt(int chapter, int quest) {
        // The stream is a temporary, so the file is flushed and closed at the end of this
        // statement, before Boot reads it.
        std::ofstream(Saves / "save.dat") << R"({"PlayerState": {"PlayerName": "Ada"}, "QuestLineState": {"StatesByCityIndex": {"1": )"
                                          << R"({"ChapterIndex": )" << chapter << R"(, "QuestIndex": )" << quest << "}}}}";
        Boot();
    }

    void BootIdle() { // one quest that never ends
        UseLine({"Quests: [{VisualName: IDLE, Segments: [Probe {Name: a, Waits: true}]}]"});
        BootAt(0, 0);
        // Also waits for the quest's opening animation, so that tests start from a HUD at rest.
        ASSERT_TRUE(RunUntil([] { return trail == "a" && !Line().AnimationInProgress(); }));
    }

    static QuestLineService& Line() { return Services::Get<QuestLineService>(); }

    static LevelQuestLineState& State() { return Services::Get<IQuestLineProvider>().GetState(); }

    static UIQuestView& Row(QuestKind kind = QuestKind::Line) { return UISystem::Get<UIQuestListView>().GetQuestView(kind); }

    template <class T> static T& Widget(std::string_view name) { return Clone(Content::Get<T>(name), &UISystem::GetCanvas().GetObject()); }

    // Measures by running frames until the routine ends, so a result can be off by about a frame
    // and callers compare with a tolerance.
    static double TimeOf(Routine routine) {
        Owner owner;
        double start = Clock::RealTime();
        RoutineHandle handle = owner.StartRoutine(std::move(routine));
        EXPECT_TRUE(RunUntil([&] { return !handle.IsRunning(); }, 20));
        return Clock::RealTime() - start;
    }
};

// A count that survived its step would make the trail read "ab!z!".
TEST_F(QuestRunnerTest, AStepBeginsWithoutTheCountOfTheStepBefore) {
    UseLine({"Quests: [{VisualName: A, Segments: [Probe {Name: a, Counts: true}, Probe {Name: b, Counts: true}, Probe {Name: z, Waits: "
             "true}]}]"});
    BootAt(0, 0);
    EXPECT_TRUE(RunUntil([] { return trail == "abz"; }, 30)) << trail;
}

TEST_F(QuestRunnerTest, AnErrorInAStepBeginsItsQuestAnew) {
    UseLine({"Quests: [{VisualName: A, PreSegments: [Probe {Name: a, Errors: 1}], Segments: [Probe b, Probe {Name: c, Errors: 1}]}, "
             "{VisualName: Z, Segments: [Probe {Name: z, Waits: true}]}]"});
    BootAt(0, 0);
    // a throws and runs again, then b plays and c throws, then b and c play again before z. Only
    // the list with the broken step starts over: a is not heard a third time.
    EXPECT_TRUE(RunUntil([] { return trail == "aabcbcz"; }, 60)) << trail;
    EXPECT_EQ(Errors.size(), 2u);
    // Both errors were expected, so they are removed before TearDown looks for any.
    Errors.clear();
}

TEST_F(QuestRunnerTest, ResumesAtTheSavedQuestAndGoesOnIntoTheLoop) {
    UseLine({Chapter("", "x", ""), Chapter("ab", "cd", "e"), Chapter("f", "g", "")}, Quests("z"));
    // Index 3 of the second chapter is d, after a, b and c. Nothing before it is replayed, not
    // even the pre quests of that chapter.
    BootAt(1, 3);
    ASSERT_TRUE(RunUntil([] { return trail == "d"; }));
    ASSERT_TRUE(RunUntil([] { return Line().AtTransition(); }));
    EXPECT_FALSE(Services::Get<QuestGiverService>().CanGiveQuest());
    EXPECT_EQ(State().QuestIndex, 3) << "the position moves only after the completion";

    ASSERT_TRUE(RunUntil([] { return State().LoopState.CompletedQuestCount == 2; }));
    EXPECT_EQ(trail, "defgzz");
    // The chapter index equals the number of chapters while the loop runs, and the loop keeps its
    // own count of completed quests.
    EXPECT_EQ(std::pair(State().ChapterIndex, State().QuestIndex), std::pair(3, 0));
    // The level is the loop's minimum of 3 plus the fights completed, held at the maximum of 8: 3
    // + 2 gives 5, and 3 + 7 gives 8 instead of 10.
    for (auto [fights, level] : {std::pair(2, 5), std::pair(7, 8)}) {
        State().LoopState.CompletedBattleAreaQuestCount = fights;
        EXPECT_EQ(Services::Get<AutoLevelProvider>().GetBanditLoopedQuestLineLevel(), level);
    }
}

TEST_F(QuestRunnerTest, APositionPastItsChapterCountsAsTheChaptersEnd) {
    UseLine({Chapter("a", "b", ""), Chapter("c", "d", "")});
    // Chapter -4 counts as chapter 0, and quest 9 lies past its two quests, so that chapter is
    // over. Play begins with the second one, and a and b are never heard.
    BootAt(-4, 9);
    ASSERT_TRUE(RunUntil([] { return State().ChapterIndex == 2; }));
    EXPECT_EQ(trail, "cd");
}

TEST_F(QuestRunnerTest, AStepKindWithoutAClassIsAContentError) {
    for (std::string list : {"PreSegments", "Segments", "PostSegments"}) {
        // Orphan was registered as a config, but only Probe was added as a step class. The gap is
        // reported while the text is read, before anything plays.
        Problems problems = Content::Read(list, "Chapter {Id: " + list + ", Quests: [{" + list + ": [Probe a, Orphan]}]}");
        EXPECT_THAT(problems.Texts(), testing::ElementsAre(testing::HasSubstr("Orphan, which no class plays"))) << list;
    }
}

TEST_F(QuestRunnerTest, AFailureRestartsOnlyItsOwnList) {
    UseLine({R"(Quests: [{PreSegments: [Probe a, Probe {Name: b, Failures: 3}], Segments: [Probe c, Probe {Name: d, Failures: 2}],
        PostSegments: [Probe e]}])"});
    BootAt(0, 0);
    ASSERT_TRUE(RunUntil([] { return !trail.empty(); }));
    EXPECT_EQ(trail, "abab") << "one restart a frame";
    ASSERT_TRUE(RunUntil([] { return trail.ends_with("d"); }));
    Run(0.9f);
    EXPECT_EQ(trail, "ababababcd") << "a second passes before a main list restarts";
    ASSERT_TRUE(RunUntil([] { return State().ChapterIndex == 1; }));
    // Three failures of b make four rounds of ab, and two failures of d make three rounds of cd.
    // The pre list is not repeated when the main list fails, and e plays once.
    EXPECT_EQ(trail, "ababababcdcdcde");
}

// a fails in a pre quest and b among the pre steps, and neither is reported. Only the two failures
// of c in the visible quest appear, both under number 2. The empty post quest is still started and
// completed, as number 3.
TEST_F(QuestRunnerTest, EachQuestIsReportedUnderItsOwnIdAndOnlyVisibleMainStepsFail) {
    UseLine({R"(PreQuests: [{Segments: [Probe {Name: a, Failures: 1}]}],
        Quests: [{PreSegments: [Probe {Name: b, Failures: 1}], Segments: [Probe {Name: c, Failures: 2}]}], PostQuests: [{}])"});
    // Registered before the boot, so that the events of the very first quest are caught too.
    Services::Register<IRemoteAnalyticsService>(Make<SentEvents>(), ServiceLifetime::App);
    BootAt(0, 0);
    ASSERT_TRUE(RunUntil([] { return State().ChapterIndex == 1; }));
    std::string events;
    for (const std::string& line : dynamic_cast<SentEvents&>(Services::Get<IRemoteAnalyticsService>()).Lines)
        if (line.starts_with("quest_main_"))
            events += line.substr(11, line.find(' ') - 11) + line.substr(line.find("_quest_0") + 8, 1) + " ";
    EXPECT_EQ(events, "start1 complete1 start2 fail2 fail2 complete2 start3 complete3 ");
}

// The quest holds three fights, one in each list. The one among the post steps is not counted,
// which leaves 2.
TEST_F(QuestRunnerTest, OnlyFightsAmongPreAndMainStepsRaiseTheLoopsLevel) {
    const std::string fight = "StartBattleAreaActivity {Id: ba_yard}";
    UseLine({}, "{PreSegments: [" + fight + "], Segments: [Probe a, " + fight + "], PostSegments: [" + fight + "]}");
    EXPECT_EQ(QuestLineService::GetBattleAreaActivityCount((*City().LoopConfig)->RandomQuestsPool.front()), 2);
}

TEST_F(QuestRunnerTest, AMessageThatIsCutOffGivesTheHudAndThePhoneBack) {
    BootIdle();
    Run(1);
    auto& phone = UISystem::Get<UIPhoneMessageView>();
    auto& list = UISystem::Get<UIQuestListView>();
    // The quest list is shown first, otherwise an alpha of 0 during the message would prove
    // nothing.
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::Quests, true, false);
    RoutineHandle call = Line().StartRoutine(Line().PhoneCallRoutine("HELLO"));
    Run(1.2f);
    EXPECT_EQ(list.Alpha(), 0);
    // The routine is cut off in the middle, so what it took has to be given back without its last
    // lines being reached.
    call.Stop();
    Run(1);
    EXPECT_EQ(list.Alpha(), 1);
    EXPECT_FALSE(phone.IsActiveSelf() || phone.IsOpened() || phone.InUse.Any());
}

TEST_F(QuestRunnerTest, TheTapHintWaitsBehindWindowsAndStaysAwayOnceStopped) {
    BootIdle();
    auto& list = Services::Get<QuestListViewPresenter>();
    auto isHinting = [] { return UISystem::Get<UITapTutorial>().IsActiveSelf(); };

    struct Window final : Owner, IWindowPresenter {
        bool IsOpened() const override { return IsOpen; }

        bool IsOpen = false;
    } window;

    UISystem::Instance().AddWindowPresenter(PresenterType::Talents, window);
    list.StartTutorial(QuestKind::Line);
    // The last round leaves the window open, so the tutorial is stopped while its hint is hidden.
    // Closing the window afterwards must not bring the hint back.
    for (bool isOpen : {false, true, false, true}) {
        window.IsOpen = isOpen;
        Run(0.1f);
        EXPECT_EQ(isHinting(), !isOpen);
    }
    list.StopTutorial();
    window.IsOpen = false;
    Run(0.1f);
    EXPECT_FALSE(isHinting());
}

TEST_F(QuestRunnerTest, PhoneMessagesQueueAndSurviveThePhoneBeingSwitchedOff) {
    // The long title keeps the phone busy while the quest's first step already wants to show its
    // own message.
    UseLine({R"(Quests: [{VisualName: "A TITLE THAT TAKES A WHILE TO TYPE", Segments: [PhoneCall {PhoneTexts: [HELLO]}, Probe a]}])"});
    BootAt(0, 0);
    auto& phone = UISystem::Get<UIPhoneMessageView>();
    ASSERT_TRUE(RunUntil([&] { return phone.IsOpened(); }));
    Run(0.1f);
    phone.SetActive(false); // as a camera tour does
    ASSERT_TRUE(RunUntil([] { return Line().RunningStepKind() == "PhoneCall"; }));
    // The step is running but the phone is not showing its message yet, as the earlier one still
    // has to finish.
    EXPECT_FALSE(phone.IsNotifying());
    ASSERT_TRUE(RunUntil([&] { return phone.IsNotifying(); }));
    EXPECT_FALSE(Line().AnimationInProgress()) << "the first message is over";
    ASSERT_TRUE(RunUntil([] { return State().ChapterIndex == 1; }));
    EXPECT_FALSE(phone.IsActiveSelf());
}

// Both the skip and the tap come before the routine starts and must still count: three texts take
// about 3.4 seconds in full, 1.6 when skipped and 2 when tapped.
TEST_F(QuestRunnerTest, ThePhoneHoldsEachTextUnlessItIsTappedOrSkipped) {
    BootIdle();
    auto& phone = UISystem::Get<UIPhoneMessageView>();
    const std::vector<std::string> texts{"A", "B", "C"};
    EXPECT_NEAR(TimeOf(phone.ShowRoutineWithoutClick({"A", "B", "C"})), 3.4, 0.3);
    phone.DebugSkipAnimation();
    EXPECT_NEAR(TimeOf(phone.ShowRoutineWithoutClick({"A", "B", "C"})), 1.6, 0.1);
    phone.SetInteractable(true);
    phone.Button().Click();
    EXPECT_NEAR(TimeOf(phone.ShowRoutine(texts)), 2, 0.2) << "the tap skips the first text";
}

TEST_F(QuestRunnerTest, TheDeveloperSkipEndsOneQuestAndAWindowDelaysTheNext) {
    UseLine(
        {"Quests: [{Segments: [Probe {Name: a, Waits: true}, Probe {Name: b, Waits: true}]}, {Segments: [Probe {Name: c, Waits: true}]}]"});
    BootAt(0, 0);
    ASSERT_TRUE(RunUntil([] { return trail == "a"; }));
    auto& menu = Services::Get<DebugMenuService>();
    // An open menu holds the next quest back. The skip still ends both waiting steps, so b is
    // heard, but c is not even after ten seconds.
    menu.ToggleOpenMenu();
    Line().DebugSkipQuest();
    Run(10);
    EXPECT_EQ(trail, "ab");
    menu.ToggleOpenMenu();
    // Closing the menu does not release the line at once: after 0.9 seconds the saved position has
    // not moved.
    Run(0.9f);
    EXPECT_EQ(State().QuestIndex, 0);
    Run(10);
    EXPECT_EQ(trail, "abc");
    EXPECT_EQ(Line().RunningStepKind(), "Probe");
}

TEST_F(QuestRunnerTest, TheLoopRestartsItsSavedQuestAndNeverRepeatsTheLastTwo) {
    UseLine({}, Quests("abc"));
    std::span<const QuestConfig> pool = (*City().LoopConfig)->RandomQuestsPool;
    // Plays up to six quests from a pool of the given size and history and returns their indices
    // as digits.
    auto draws = [&](size_t poolSize, std::vector<int> history) {
        LevelQuestLineLoopState state;
        for (int index : history) state.RandomQuestIndexHistory.Add(index);
        QuestLineLoopContext loop(state, pool.first(poolSize), {});
        std::string drawn;
        for (; loop.InitializedQuest() && drawn.size() < 6; loop.IncrementQuest())
            drawn += char('0' + (&loop.InitializedQuest()->Config - pool.data()));
        EXPECT_LE(state.RandomQuestIndexHistory.size(), 2u);
        return drawn;
    };
    // The newest entry, 0, is the saved quest and starts again. The next may be neither 2 nor 0,
    // so it is 1, then 2, and with three quests the order is fixed from there on.
    EXPECT_EQ(draws(3, {2, 0}), "012012");
    // 4 lies outside the pool and is dropped. After the restarted 1 either 0 or 2 may follow, and
    // that choice settles the rest.
    EXPECT_THAT(draws(3, {4, 1}), testing::AnyOf("102102", "120120"));
    // Both entries are invalid, so the first draw is free. With two quests only the last one can
    // be avoided, or nothing would be left to draw.
    EXPECT_THAT(draws(2, {-1, 7}), testing::AnyOf("010101", "101010"));
    // A single quest has to repeat itself, and an empty pool gives no quest at all.
    EXPECT_EQ(draws(1, {}), "000000");
    EXPECT_EQ(draws(0, {1}), "");
}

TEST_F(QuestRunnerTest, SkippingAppliesExactlyTheQuestsThatWillNotBePlayed) {
    UseLine({Chapter("p", "abcd", "q"), Chapter("r", "ef", "s"), Chapter("", "ghi", "")});

    struct Case {
        std::pair<int, int> Saved, Target;
        std::string Skipped;
        int QuestIndex;
    };

    // The saved index counts all quests of a chapter, the target only the visible ones. In the
    // first chapter saved 2 is b and target 3 is d, so b and c are applied and the index becomes
    // 4, because the pre quest p also counts. Moving on to the first visible quest of a later
    // chapter stops at index 0, so its pre quest r is still played.
    for (const Case& one : std::vector<Case>{{{0, 2}, {0, 1}, "", 2}, {{0, 1}, {0, 0}, "", 1}, {{0, 2}, {0, 3}, "bc", 4},
             {{0, 3}, {1, 0}, "cdq", 0}, {{0, 0}, {1, 1}, "pabcdqre", 2}, {{2, 2}, {0, 2}, "ihab", 3}, {{3, 0}, {1, 0}, "", 1}}) {
        trail.clear();
        LevelQuestLineState state{one.Saved.first, one.Saved.second, {}};
        DebugSkipQuest::SkipAllQuests(City().Chapters, state, one.Target.first, one.Target.second);
        EXPECT_EQ(trail, one.Skipped);
        EXPECT_EQ(std::pair(state.ChapterIndex, state.QuestIndex), std::pair(one.Target.first, one.QuestIndex)) << one.Skipped;
    }
    LevelQuestLineState state;
    // The second chapter has two visible quests, so 1 is the last valid target.
    EXPECT_THROW(DebugSkipQuest::SkipAllQuests(City().Chapters, state, 1, 2), OutOfRange);
}

// The test sets IsDone, and the controller answers by calling the other methods, whose flags the
// test then reads.
struct FakeLine final : Owner, ISubElementBehaviour {
    explicit FakeLine(std::string name) : Layer(Services::Get<NavigationLayerSwitcher>().CreateLayer(name, QuestKind::Line, false)) {}

    void Init() override {}

    void Start() override { IsGuiding = true; }

    void Stop() override { IsGuiding = false; }

    void Complete() override { ++Completions; }

    bool Hide() override { return IsHidden = true; }

    bool IsCompleted() const override { return IsDone; }

    void SetSelected() override { IsSelected = true; }

    void SetUnselected() override { IsSelected = false; }

    bool ShouldBeHidden() const override { return IsHidden; }

    NavigationLayer GetNavigationLayer() const override { return Layer; }

    void StartNavigation() override { IsGuiding = true; }

    void StopNavigation() override { IsGuiding = false; }

    NavigationLayer Layer;
    bool IsDone = false, IsSelected = false, IsGuiding = false, IsHidden = false;
    int Completions = 0;
};

TEST_F(QuestRunnerTest, TheGuidanceFollowsTheFirstOpenResourceLineOrThePlayersTap) {
    BootIdle();
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::Quests, true, false);
    auto& controller = Services::Get<SubElementsController>();
    SubElementBehaviours behaviours;
    std::vector<FakeLine*> lines;
    // The controller takes ownership below, but the objects stay where they are on the heap, so
    // these pointers can be used until Clear.
    for (const char* name : {"a", "b", "c"}) lines.push_back(static_cast<FakeLine*>(behaviours.emplace_back(Make<FakeLine>(name)).get()));
    lines[0]->IsDone = true;
    controller.Add(std::move(behaviours));
    Run(0.1f);
    // The first line was done from the start, so it is ticked and the selection goes to the next
    // open one.
    EXPECT_TRUE(Row().IsCompleted(0) && lines[1]->IsSelected && !lines[0]->IsSelected);

    // With the buttons off a click on the third row is ignored; with them on the same click moves
    // the selection there.
    for (bool areTapsOn : {false, true}) {
        controller.SetActiveButtons(areTapsOn);
        Row().GetSubElement(2).Button()->Click();
        Run(0.1f);
        EXPECT_EQ(lines[2]->IsSelected, areTapsOn);
    }

    lines[1]->IsDone = lines[2]->IsDone = true;
    Run(0.1f);
    EXPECT_FALSE(controller.AreAnySelected() || lines[0]->IsGuiding || lines[2]->IsGuiding);
    // The line has been done for many frames, yet Complete was called only once.
    EXPECT_EQ(lines[0]->Completions, 1);

    // A finished line can open again. It then loses its tick and takes the guidance, as the second
    // line is hidden and the third is done.
    lines[0]->IsDone = false; // spent elsewhere
    lines[1]->Hide();
    Run(0.1f);
    EXPECT_TRUE(!Row().IsCompleted(0) && lines[0]->IsGuiding && lines[0]->IsSelected && Row().IsElementHidden(1));
    controller.Clear();
    // Rows that do not exist answer as hidden and completed, so indices such as 9 and -1 need no
    // check by the caller.
    EXPECT_TRUE(Row().IsElementHidden(0) && Row().IsElementHidden(9) && Row().IsCompleted(-1));
}

TEST_F(QuestRunnerTest, TheRowGrowsWithItsTextsAndOnlyTheSelectedOneIsExpanded) {
    BootIdle();
    auto height = [] { return Rectangle::Of(Row()).Size().y; };
    QuestViewModel& model = *Line().RowPresenter().Observed();
    EXPECT_EQ(Row().Header().Title(), "IDLE");
    float before = height();
    model.QuestText = "A TEXT THAT IS FAR TOO LONG FOR ONE LINE OF THE ROW";
    model.SetIsTimerShowing(false);
    // The timer was already off and writing the text sets no flag, so the row has to notice the
    // new text by itself.
    EXPECT_FALSE(model.IsDirty);
    Run(0.1f);
    EXPECT_GT(height(), before + 20);

    Services::Get<QuestListViewPresenter>().Select(QuestKind::Local, false);
    Run(0.5f);
    EXPECT_TRUE(Row(QuestKind::Local).IsExpanded() && !Row().IsExpanded());
    // Once collapsed, the row is lower than it was with its short text, although the long one is
    // still set.
    EXPECT_LT(height(), before);
}

TEST_F(QuestRunnerTest, ARowWithACounterAndARunningTimerKeepsNoMemory) {
    BootIdle();
    QuestViewModel& model = *Line().RowPresenter().Observed();
    model.QuestText = "A TEXT THAT NEEDS MEMORY OF ITS OWN";
    model.HeaderElementModel = {.Description = "1/3", .HasBar = true, .CurrentProgress = 1, .MaxProgress = 3};
    model.SetIsTimerShowing(true);
    auto tick = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            model.SetTimerTime(TimeSpan(50 - frame / 60.0));
            model.SetTimerProgress(float(frame) / 600);
            // Calls the line's update directly instead of running whole frames, so the measurement
            // covers the row and not the rest of the game.
            Line().OnLateUpdate();
        }
    };
    // The first ticks let buffers grow to their size. The 300 that follow cover five seconds of
    // timer, so its text changes several times without any memory being kept.
    tick(5);
    size_t before = MemoryInUse();
    tick(300);
    EXPECT_LE(MemoryInUse(), before);
}

TEST_F(QuestRunnerTest, TheCardAndTheFlyingHeaderEndTheirAnimationsWhereTheyBelong) {
    BootIdle();
    auto& card = Widget<UIQuestBranchElement>("quest_card");
    auto& label = Widget<Label>("text");
    card.Init(label);
    // The instant change arrives while the animated one has barely begun. If that kept running, it
    // would enable the card again within the second.
    card.SetEnabledAnimated(true);
    card.SetEnabledInstant(false);
    Run(1);
    EXPECT_FALSE(card.Enabled()) << "the instant change has killed the animated one";

    Object& title = *card.GetObject().FindChild("base/questTitle");
    Vector3 rest = title.Position();
    RoutineHandle failing = card.StartRoutine(card.ShowFailed());
    // The title must first be seen away from its place, otherwise the later check that it came
    // back would also pass without a shake.
    EXPECT_TRUE(RunUntil([&] { return Distance(title.Position(), rest) > 0.1f; }, 1));
    EXPECT_LT(Distance(title.Position(), rest), 0.5f) << "the shake is 40 canvas units wide";
    RunUntil([&] { return !failing.IsRunning(); });
    EXPECT_LT(Distance(title.Position(), rest), 0.01f);
    TimeOf(card.ShowRestart());
    EXPECT_TRUE(card.Enabled());
    TimeOf(card.StartQuestCompletionRoutine());
    EXPECT_NEAR(TimeOf(card.QuestCompleteRoutine(false, 2)), 0.3, 0.06);
    EXPECT_FALSE(label.IsActiveSelf());

    auto& header = Widget<UIQuestFlyingHeader>("quest_flying_header");
    Object& flying = *header.GetObject().FindChild("flyingThing");
    TimeOf(header.FlyIn(Row().GetFlyInPosition()));
    EXPECT_LT(Distance(flying.Position(), Row().GetFlyInPosition()), 0.01f);
    // Follows FlyIn on the same widget, so Appear has to bring the header back from the row to its
    // starting place.
    TimeOf(header.Appear("AGAIN"));
    EXPECT_LT(Distance(flying.Position(), header.InitialPosition()), 0.01f);
}

TEST_F(QuestRunnerTest, ExperienceFillsTheBarAndOnlyANewLevelBringsTheBigOne) {
    BootIdle();
    auto& view = Widget<UIExperienceGainView>("experience_gain");
    auto &bar = Widget<ExperienceBar>("experience_bar"), &big = Widget<ExperienceBar>("experience_bar");
    auto filled = [&] { return bar.GetObject().FindChild("back/track/fill")->Get<Image>().Filled(); };
    Vector3 start = view.GetObject().Position();
    double plain = TimeOf(view.BeginExperienceAnimationRoutine(start, bar, big, 0, 0.2f, 0, 0.7f));
    EXPECT_NEAR(filled(), 0.7f, 1e-3f);
    // The arguments are the old level and fill, then the new ones. Going from level 0 to 2 brings
    // the big bar, which costs more than three extra seconds.
    EXPECT_GT(TimeOf(view.BeginExperienceAnimationRoutine(start, bar, big, 0, 0.7f, 2, 0.1f)), plain + 3);
    EXPECT_NEAR(filled(), 0.1f, 1e-3f);
    // Levels count from 0 inside and from 1 on the label.
    EXPECT_EQ(bar.GetObject().FindChild("disc/level")->Get<Label>().Text(), "3");
    // Remains true after the first routine; only the end routine clears it, hides the big bar and
    // restores its scale.
    EXPECT_TRUE(view.Animating());
    TimeOf(view.EndExperienceAnimationRoutine(bar));
    EXPECT_FALSE(view.Animating() || big.IsActiveSelf());
    EXPECT_EQ(big.GetObject().LocalScale().x, 1);
    EXPECT_THAT(view.GetObject().Children(), testing::IsEmpty());
}

} // namespace
} // namespace Vantor
