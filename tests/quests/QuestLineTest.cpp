/*
 * Reads a small quest line from text, registers services over a fresh game state, and checks which
 * steps count as passed when the saved position moves. No quest is played: Reach writes the
 * position directly, and Steps asks the state service for the steps it finds. Enter has to run
 * before either of them, because it registers the services they fetch. The last two tests need no
 * fixture and check how data passes between steps and how a description finds its text.
 */
#include "core/persistence/StateServices.h"
#include "platform/base/Log.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/presentation/PresentationConfigs.h"
#include "quests/Kinds.h"
#include "quests/steps/Segment.h"
#include "quests/steps/SegmentDescription.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

#include <gmock/gmock.h>

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

// The letters spell the order in which the search returns the steps. In the first quest of chapter
// one, b from Segments therefore comes before c from PreSegments and d from PostSegments, although
// c is written first. The loop's step is called never because it must not turn up at all.
constexpr const char* Line = R"(
Chapter {Id: one,
    PreQuests: [{Segments: [SendTutorialStep a]}],
    Quests: [
        {PreSegments: [SendTutorialStep c], Segments: [SendTutorialStep b], PostSegments: [SendTutorialStep d]},
        {Segments: [SendTutorialStep e, EnableGameStateAutoSave]},
    ],
    PostQuests: [{Segments: [SendTutorialStep f]}],
}
Chapter {Id: two, Quests: [{Segments: [SendTutorialStep g]}]}
QuestLineLoop {Id: loop, MinBanditLevel: 2, RandomQuestsPool: [{Segments: [SendTutorialStep never]}]}
QuestLine {ChaptersByCityIndex: [{LevelIndex: 1, Chapters: [one, two], LoopConfig: loop}],
    ChaptersByDungeonIndex: [{LevelIndex: 0, Chapters: [one]}]}
)";

class QuestLineTest : public testing::Test {
protected:
    // The kinds are registered before the text is read, since the text names them.
    void SetUp() override {
        AddQuestKinds();
        AddQuestStepKinds();
        EXPECT_THAT(Content::Read("line", Line).Texts(), IsEmpty());
        Services::Register<GameStateService>(Make<GameStateService>(), ServiceLifetime::App);
        Services::Get<GameStateService>().ResetGameState();
    }

    // TProvider decides whether the city or the dungeon chapters are in play. Both services are
    // registered before Awake, so each can find the other when it wakes.
    template <class TProvider> void Enter() {
        Services::Register<IQuestLineProvider>(Make<TProvider>(), ServiceLifetime::Gameplay);
        Services::Register<QuestLineStateService>(Make<QuestLineStateService>(), ServiceLifetime::Gameplay);
        Services::Awake(ServiceLifetime::Gameplay);
    }

    std::vector<std::pair<std::string, bool>> Steps() {
        std::vector<std::pair<std::string, bool>> steps;
        for (auto& found : Services::Get<QuestLineStateService>().FindOrderedSegments<SendTutorialStepConfig>())
            steps.emplace_back(found.Config.Name, found.IsDone);
        return steps;
    }

    // Writes through the reference to the provider's state, so the services see the new position
    // at once.
    void Reach(int chapter, int quest) {
        LevelQuestLineState& state = Services::Get<IQuestLineProvider>().GetState();
        state.ChapterIndex = chapter, state.QuestIndex = quest;
    }
};

// A place is the chapter's id, the list of quests and the index in that list. The first main quest
// holds three matching steps but gives the single line one_main_00.
TEST_F(QuestLineTest, ListsEachCityQuestWithAStepOfATypeOnce) {
    auto places = [](std::string_view type) {
        std::vector<std::string> lines;
        Owner listener;
        LogWritten().Subscribe(listener, [&](const LogLine& line) { lines.push_back(line.Text); });
        Content::Only<QuestLineConfig>().LogSegmentConfigPlaces(type);
        return lines;
    };
    EXPECT_THAT(places("SendTutorialStepConfig"), ElementsAre("one_pre_00", "one_main_00", "one_main_01", "one_post_00", "two_main_00"));
    EXPECT_THAT(places("EnableGameStateAutoSaveConfig"), ElementsAre("one_main_01"));
    EXPECT_THAT(places("UnlockHomeConfig"), IsEmpty());
}

TEST_F(QuestLineTest, PassedStepsAreThoseOfFinishedQuests) {
    Enter<CityQuestLineProvider>();
    auto& steps = Services::Get<QuestLineStateService>();
    Reach(-1, 2); // an edited save: it counts as the first chapter
    EXPECT_TRUE(Steps().front().second);
    // The quest index runs through PreQuests, Quests and PostQuests in turn: 0 is the quest of a,
    // 1 that of b, c and d, 2 that of e. At index 2 the steps a to d are therefore passed.
    Reach(0, 2); // the second quest of the chapter runs
    EXPECT_THAT(Steps(), ElementsAre(Pair("a", true), Pair("b", true), Pair("c", true), Pair("d", true), Pair("e", false), Pair("f", false),
                             Pair("g", false)));
    EXPECT_FALSE(steps.IsAnyDone<EnableGameStateAutoSaveConfig>());
    EXPECT_FALSE(steps.AreAllDone<EnableGameStateAutoSaveConfig>());
    EXPECT_TRUE(steps.AreAllDone<DisableCameraFlightConfig>()); // there is none
    EXPECT_FALSE(steps.IsAnyDone<DisableCameraFlightConfig>());

    Reach(2, 0); // the loop: never searched itself
    EXPECT_THAT(Steps(), testing::Each(Pair(testing::_, true)));
    // Index 1 is the LevelIndex of the city entry above, so the position set through the provider
    // has landed in the game state itself.
    EXPECT_EQ(Services::Get<GameStateService>().GetGameState().QuestLineState.StatesByCityIndex[1].ChapterIndex, 2);
    EXPECT_EQ(Services::Get<IQuestLineProvider>().GetLoopDefinition().MinBanditLevel, 2);
    EXPECT_THAT(Services::Get<IQuestLineProvider>().GetChaptersOfCity(7), IsEmpty());
}

TEST_F(QuestLineTest, NoChapterIsPlayedTwice) {
    // The repeated chapter has another one between its two places, so comparing neighbours would
    // not find it.
    EXPECT_THAT(Content::Read("twice", "QuestLine {ChaptersByCityIndex: [{LevelIndex: 2, Chapters: [one, two, one]}]}").Texts(),
        ElementsAre(testing::HasSubstr("has one twice in city 2")));
}

TEST_F(QuestLineTest, NothingIsPassedInADungeon) {
    Enter<DungeonQuestLineProvider>();
    // Chapter 1 lies past the dungeon's only chapter. In a city such a position passes every step;
    // here each one found must still be open.
    Reach(1, 0);
    EXPECT_THAT(Steps(), testing::Each(Pair(testing::_, false)));
}

// Gives and takes the same data type, so one class can stand at both ends of the handover.
struct Fight : ISegment, ISegmentDataProvider<LatestDeathPointData>, ISegmentDataReceiver<LatestDeathPointData> {
    void Init() override {}

    void Start() override {}

    void Stop() override {}

    QuestStatus GetStatus() const override { return QuestStatus::Completed; }

    LatestDeathPointData GetData() const override { return {Point}; }

    void SetData(LatestDeathPointData data) override { Point = data.Value; }

    Vector3 Point;
};

TEST(SegmentDataHandler, HandsOnWhereTheLastOneDied) {
    Fight first, second;
    first.Point = {1, 2, 3};
    SegmentDataHandler handler;
    // The handler must collect from the finished step before it can fill the next one.
    handler.TryGetData(first);
    handler.TrySetData(second);
    EXPECT_EQ(second.Point, Vector3(1, 2, 3));
}

TEST(QuestSegmentDescriptionService, TakesTextsFromWhereverTheyStand) {
    QuestSegmentDescriptionService service;
    EXPECT_EQ(service.Get({}), "");
    // Constant mode looks the key up and ignores the third value, while Input mode returns the
    // third value and ignores the key. An unknown key gives an empty text.
    EXPECT_EQ(service.Get({SegmentDescriptionConfigMode::Constant, "RobAtm", "no"}), "HACK THE ATM");
    EXPECT_EQ(service.Get({SegmentDescriptionConfigMode::Constant, "Unheard"}), "");
    EXPECT_EQ(service.Get({SegmentDescriptionConfigMode::Input, "RobAtm", "TO THE YARD"}), "TO THE YARD");
}

} // namespace
