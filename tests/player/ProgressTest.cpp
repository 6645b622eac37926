/*
 * Checks how finished quests turn into levels, how levels open tools, clothes and scene objects,
 * and how clothes, areas and speech show on the player. The levels come from two small chapters
 * read in SetUp, while the unlock tests use the stage's own configuration. Many effects are
 * animated, so tests let time pass between a call and its visible result, and some look in the
 * middle to prove that the result does not come too early. The last test needs no stage and covers
 * only the arithmetic of stats.
 */
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "hud/feedback/UIScreenspaceWarningPanel.h"
#include "player/clothes/PlayerClothManager.h"
#include "player/interactions/InteractionAreaView.h"
#include "player/progress/PlayerLevelService.h"
#include "player/progress/PlayerStats.h"
#include "story/QuestLineProvider.h"
#include "ui/root/UISystem.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

// What the player gains from quests and clothes.
class ProgressTest : public PlayerStage {
protected:
    // Quest indices run through PreQuests, Quests and PostQuests in turn, so the first chapter has
    // quests 0 to 3 and the second 0 to 2. New levels hang on quests 0 and 2 of the first and on
    // quest 2 of the second.
    void SetUp() override {
        PlayerStage::SetUp();
        Problems problems = Content::Read("line", R"(
            Chapter {Id: first, PreQuests: [{Segments: [NewLevel]}], Quests: [{}, {PostSegments: [NewLevel]}], PostQuests: [{}]}
            Chapter {Id: second, Quests: [{}, {}, {PreSegments: [NewLevel]}]})");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    }

    // The order matters, since ChapterIndex counts through this array.
    static std::array<const ChapterConfig*, 2> Chapters() {
        return {&Content::Get<ChapterConfig>("first"), &Content::Get<ChapterConfig>("second")};
    }

    static PlayerLevelUnlockService& Unlocks() { return Service().PlayerLevelUnlockService(); }
};

TEST_F(ProgressTest, LevelsLieBetweenTheQuestsThatBringThem) {
    auto chapters = Chapters();
    LevelQuestLineState state;
    // The calculator sees later changes to the state, but its Level and Progress are renewed only
    // by UpdateLevelState.
    QuestLineLevelCalculator calculator(chapters, state);

    struct {
        int Chapter, Quest, Level;
        // Progress is the share of quests done since the last level. Level 2 starts at quest 3 of
        // the first chapter and needs four quests: that one and the three of the second. At {1, 0}
        // one is done, giving 0.25, and at {1, 2} three, giving 0.75. The last two cases lie past
        // the end of a chapter and of the whole line, where level 3 stays with an empty bar.
        float Progress;
    } cases[] = {{0, 0, 0, 0}, {0, 1, 1, 0}, {0, 2, 1, 0.5f}, {0, 3, 2, 0}, {1, 0, 2, 0.25f}, {1, 2, 2, 0.75f}, {1, 3, 3, 0}, {2, 0, 3, 0}};

    for (auto [chapter, quest, level, progress] : cases) {
        state.ChapterIndex = chapter, state.QuestIndex = quest;
        calculator.UpdateLevelState();
        EXPECT_EQ(calculator.Level, level) << chapter << "." << quest;
        EXPECT_EQ(calculator.Progress, progress) << chapter << "." << quest;
    }

    // A quest whose completion is being shown counts for the bar, and brings its level only afterwards.
    state = {.ChapterIndex = 0, .QuestIndex = 2, .IsQuestPassed = true};
    calculator.UpdateLevelState();
    EXPECT_EQ(calculator.Level, 1);
    // Both quests between level 1 and level 2 now count, so the bar is full at 2/2 while the level
    // waits.
    EXPECT_EQ(calculator.Progress, 1);
}

TEST_F(ProgressTest, ANewLevelOpensThings) {
    EXPECT_TRUE(Unlocks().IsToolUnlocked(1));
    EXPECT_TRUE(Unlocks().IsClothUnlocked("jacket_red"));
    EXPECT_EQ(Unlocks().GetClothRequiredLevel("coat_sea"), 2); // shown as 3
    // AddExperience is a routine, so it has to be started on an object and given time to play.
    auto finishQuest = [] {
        Me().StartRoutine(Service().PlayerLevelService().AddExperience());
        Run(1.8f); // the crowns fly in
    };
    finishQuest();
    EXPECT_FALSE(Unlocks().IsToolUnlocked(2));

    // The quest that brings the level begins while the crowns of the one before still fly.
    Services::Get<IQuestLineProvider>().GetState().IsQuestPassed = true;
    Me().StartRoutine(Service().PlayerLevelService().AddExperience());
    Run(0.3f);
    // The request comes 0.3 seconds into a running animation and must wait for the next one. That
    // is why the label still shows 1 after this flight has ended.
    Service().PlayerLevelService().SetLevelUpAsNextAnimation();
    Run(3);
    const Label& shown =
        UISystem::Get<UIPlayerProgressionPanel>().GetObject().FindChild("card/playerLevelBar/disc/levelText")->Get<Label>();
    EXPECT_EQ(shown.Text(), "1");
    EXPECT_FALSE(Unlocks().IsToolUnlocked(2));
    finishQuest();
    EXPECT_EQ(shown.Text(), "2");
    Run(0.6f); // the level-up animation plays first
    EXPECT_TRUE(Unlocks().IsToolUnlocked(2));
    // Levels count from 0 and are shown from 1. The label's 2 is therefore level 1, while the coat
    // needs level 2.
    EXPECT_FALSE(Unlocks().IsClothUnlocked("coat_sea"));
}

TEST_F(ProgressTest, WhatStandsInTheWayGoesWithTheLevel) {
    // The two fences differ only in their id: the configuration knows fence_lvl but not the other.
    // An id without an entry holds nothing back, so that fence goes at once, while the known one
    // waits for its level.
    Problems problems = Content::Read("fences", R"({name: fences, children: [
        {name: low, PlayerLevelUnlockObject: {id: unknown}}, {name: high, PlayerLevelUnlockObject: {id: fence_lvl}}]})");
    EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    Object& fences = Clone(Content::Get<Object>("fences"));
    Unlocks().AddScene(fences.GetScene());
    Run(0.6f);
    EXPECT_FALSE(fences.FindChild("low")->IsActiveSelf());
    EXPECT_TRUE(fences.FindChild("high")->IsActiveSelf());
    // The required level is read from the configuration, so the test holds whatever number is set
    // there.
    Unlocks().UpdateCurrentPlayerLevel(Content::Only<PlayerLevelUnlockConfig>().SceneObjectToUnlocks.Get("fence_lvl"));
    EXPECT_TRUE(fences.FindChild("high")->IsActiveSelf()); // it shrinks first
    Run(0.6f);
    EXPECT_FALSE(fences.FindChild("high")->IsActiveSelf());
}

TEST_F(ProgressTest, WhatIsGoneStaysGoneWhenItsPartIsSwitchedOnAgain) {
    Problems problems = Content::Read("fences", R"({name: part, SceneRootsProvider: {}}
        {name: fences, children: [{name: low, PlayerLevelUnlockObject: {id: unknown}}]})");
    EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    Object& fences = Clone(Content::Get<Object>("fences"));
    auto& part = Clone(Content::Get<Object>("part")).Get<SceneRootsProvider>();
    auto switchPart = [&](bool isActive) {
        // Switching works on the roots, while the unlocking hides a child below one. Turning the
        // root on again must therefore leave the child's own flag off.
        for (int i = 0; i < part.GetRootCount(); ++i) part.SetActive(i, isActive);
    };
    switchPart(true);
    Unlocks().AddScene(fences.GetScene());
    Run(0.6f);
    switchPart(false);
    switchPart(true);
    EXPECT_TRUE(fences.IsActiveSelf());
    EXPECT_FALSE(fences.FindChild("low")->IsActiveSelf());
}

TEST_F(ProgressTest, ClothesProtectAndHeal) {
    auto isWarned = [] { return UISystem::Get<UIScreenspaceWarningPanel>().GetObject().IsActiveSelf(); };
    Units().TakeDamage({.Receiver = Me(), .Damage = 80});
    EXPECT_TRUE(isWarned());
    // This is a reference into the game state. Changing it has no effect on health until
    // RefreshSkinClothes is called.
    auto& worn = Services::Get<GameStateService>().GetGameState().InventoryState.EquippedClothes;
    worn[BodyPartType::Body] = {"a", "jacket_red"};
    worn[BodyPartType::Head] = {"b", "cap_red"};
    Service().ClothManager().RefreshSkinClothes();
    // The two pieces add 7 to the maximum of 100, and putting them on fills health from 20 to the
    // new maximum. Taking them off cuts health back to 100.
    EXPECT_EQ(Units().GetMaxHealth(Me()), 107);
    EXPECT_EQ(Units().GetHealth(Me()), 107);
    Run(0.5f);
    EXPECT_FALSE(isWarned());
    worn.clear();
    Service().ClothManager().RefreshSkinClothes();
    EXPECT_EQ(Units().GetHealth(Me()), 100);
}

TEST_F(ProgressTest, AnAreaGlowsWhileThePlayerIsInside) {
    Problems problems =
        Content::Read("area", R"({name: area, InteractionAreaView: {rootBorderTransform: border, normalBorderRenderer: border/normal,
        glowBorderRenderer: border/glow, questInteractableColor: #00FF00}, children: [
            {name: border, children: [{name: normal, SpriteRenderer: {}}, {name: glow, active: false, SpriteRenderer: {}}]}]})");
    EXPECT_THAT(problems.Texts(), testing::IsEmpty());
    auto& area = Clone(Content::Get<Object>("area")).Get<InteractionAreaView>();
    Object &border = *area.GetObject().FindChild("border"), &glow = *border.FindChild("glow");
    area.ActivateQuestInteractable(true, true);
    EXPECT_EQ(border.FindChild("normal")->Get<SpriteRenderer>().Tint, Color(0, 1, 0, 1));
    EXPECT_FALSE(glow.IsActiveSelf());
    area.ActivateEnterInteractable(true, false);
    // Entering makes the border swell briefly. At 0.1 seconds it must be visibly larger, and at
    // 0.5 it must be back at exactly 1 with the glow fully opaque.
    Run(0.1f);
    EXPECT_GT(border.LocalScale().x, 1.05f);
    Run(0.4f);
    EXPECT_EQ(border.LocalScale().x, 1);
    EXPECT_EQ(glow.Get<SpriteRenderer>().Tint.a, 1);
    area.ActivateEnterInteractable(true, false); // a repeated call is not a new entry
    Run(0.1f);
    EXPECT_EQ(border.LocalScale().x, 1);
    area.ActivateEnterInteractable(false, false);
    Run(0.3f);
    EXPECT_FALSE(glow.IsActiveSelf());
}

TEST_F(ProgressTest, SaysSeveralThingsAtOnce) {
    Service().Speak("HELLO");
    Run(2);
    // The second line starts while 2 seconds of the first have passed. Speech must outlast the
    // first line's start by 4 seconds and be over after 7.
    Service().Speak("HELLO?");
    Run(2);
    EXPECT_TRUE(Service().IsSpeaking());
    Run(3);
    EXPECT_FALSE(Service().IsSpeaking());
    Service().Speak("HE");
    Service().StopSpeaking();
    EXPECT_FALSE(Service().IsSpeaking());
    // Waits past the time a line takes, so that anything still pending from the stopped one would
    // show up as an error.
    Run(5);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST(PlayerStatsTest, PercentagesReferToTheBaseAndEachSourceCountsOnce) {
    StatConfig config{.BaseValue = 5};
    ModificatorHandler stat(config);
    // Only the addresses of first and second matter: they identify the sources of the modifiers.
    int changes = 0, first = 0, second = 0;
    stat.ValueChanged.Subscribe(stat, [&] { ++changes; });
    EXPECT_TRUE(stat.TryAddModificator(&first, {1, ValueType::Real}));
    EXPECT_TRUE(stat.TryAddModificator(&second, {20, ValueType::Percentage}));
    EXPECT_FALSE(stat.TryAddModificator(&second, {50, ValueType::Real}));
    // The base is 5, the first source adds 1, and 20% of the base adds another 1, making 7. Taken
    // from the raised 6, the percentage would give 7.2.
    EXPECT_FLOAT_EQ(stat.Value(), 7);
    EXPECT_TRUE(stat.TryRemoveModificator(&first));
    EXPECT_FALSE(stat.TryRemoveModificator(&first));
    EXPECT_FLOAT_EQ(stat.Value(), 6);
    // Two additions and one removal succeeded; the refused calls must not notify.
    EXPECT_EQ(changes, 3);
    EXPECT_EQ((Modificator{5, ValueType::Real}.ToString()), "+5");
    EXPECT_EQ((Modificator{-10, ValueType::Percentage}.ToString()), "-10%");
}

} // namespace
