/*
 * Plays bandit fights in the running game: a test starts a battle area's activity, puts the player
 * near or far, lets time pass, deals damage through UnitService and reads the result back from the
 * services. Bandits appear and vanish with the player's distance, so a test has to bring the
 * player near and let time pass before it touches a bandit. The fixture's helpers keep that order
 * short to write. The tests on power, rewards and multi-kills instead build small configs by hand
 * and check the calculations against worked numbers.
 */
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/CombatSlowMoService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "bandits/spawning/BanditFactory.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "combat/feel/MultiKillService.h"
#include "core/persistence/ResourceService.h"
#include "core/time/GameTimeService.h"
#include "hud/minimap/MinimapIcon.h"
#include "hud/overheads/UIBossHealthBar.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "player/hub/PlayerService.h"
#include "playtest/words/PlayerWords.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include "support/Stage.h"

namespace Vantor {
namespace {

using testing::ElementsAre;

// The real city, and a player without a gun.
class Gangs : public Stage {
protected:
    // The first place is near enough for the bandits to spawn but far enough for them to calm down
    // again, the second is among them, and at the third they are culled.
    static constexpr Vector2 AtTheAlley{-54, -45}, InTheAlley{-54, -50}, FarAway{98, 48};

    void SetUp() override {
        Stage::SetUp();
        // The save has to be in place before Boot() starts the game. Without overwrite_existing,
        // copy_file throws if a save.dat is already there. The source path is relative, so the
        // tests need the directory that holds content as their working directory.
        std::filesystem::copy_file("content/saves/walker.json", Saves / "save.dat", std::filesystem::copy_options::overwrite_existing);
        Boot();
    }

    void TearDown() override {
        // An entry left in Errors fails the test even if its own expectations hold. EXPECT rather
        // than ASSERT lets the stage still be torn down afterwards.
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    // Spawning and culling need game time to react to the new place, so the move is followed by a
    // run; checks made straight after PutPlayer would see the old state.
    static void MoveTo(Vector2 place, float seconds = 3) {
        PutPlayer(place);
        Run(seconds);
    }

    // The layout chosen here must also be the one passed to GetPointHandles, or a test would watch
    // points that the activity does not use.
    BattleAreaActivityHandle Start(std::string_view id, int layout, int level = 0) {
        BattleAreaActivityHandle activity = Data->GetActivityHandle(id);
        Activities->Start(NavigationType::QuestLine, activity, layout, level);
        return activity;
    }

    // The point must have a spawned character, since GetSpawnedCharacter throws otherwise. The
    // default damage is meant to kill; tests that need the bandits to turn on somebody pass the
    // player as the source.
    void Hit(BanditSpawnPointHandle point, float damage = 1000, IUnitView* source = nullptr) {
        Services::Get<UnitService>().TakeDamage({source, Bandits->GetSpawnedCharacter(point), damage, DamageType::Instant});
    }

    // Inactive objects are left out, so this counts what is shown rather than what exists. An
    // empty name counts every T.
    template <class T> static size_t Count(std::string_view name = {}) {
        std::vector<T*> all;
        Scenes::FindAll(all, Inactive::Skip);
        return size_t(std::ranges::count_if(all, [&](T* one) { return name.empty() || one->GetObject().Name() == name; }));
    }

    Uses<BattleAreaActivityDataService> Data;
    Uses<BattleAreaActivityService> Activities;
    Uses<BattleAreaService> Areas;
    Uses<BanditSpawnRequestProvider> Requests;
    Uses<BanditsNpcService> Bandits;
};

TEST_F(Gangs, TheKilledStayAwayAndTheCulledComeBack) {
    BattleAreaActivityHandle alley = Start("ba_alley", 0, 2);
    auto points = Data->GetPointHandles(alley, 0);
    EventBuffer<BanditKillContext> buffer;
    Bandits->AddKillEventBuffer(buffer);
    Run(1);
    // A running activity alone spawns nobody; the player has to come near.
    EXPECT_TRUE(Bandits->SpawnedContexts().empty());
    MoveTo(AtTheAlley);
    ASSERT_EQ(Bandits->SpawnedContexts().size(), points.size());

    Hit(points[0]);
    Hit(points[1], 18); // half
    App::RunFrame();
    BanditSpawnGroupHandle group = Data->GetGroupHandle("alley_a");
    // Straight after the deadly hit the body still counts as spawned, while the alive count has
    // already dropped. Code that wants living bandits cannot rely on IsBanditSpawned.
    EXPECT_TRUE(Bandits->IsBanditSpawned(points[0]));
    int alive = int(Data->GetPointHandles(group).size()) - 1;
    EXPECT_EQ(Bandits->GetGroupAliveCount(group), alive);
    // The dead bandit drops out of both the sum and the maximum. With three left, one of them at
    // half health, the result would be 2.5 / 3, about 0.83.
    EXPECT_NEAR(*Bandits->TryGetGroupHealthPercent(group), (alive - 0.5) / alive, 0.01);

    MoveTo(FarAway, 9);
    EXPECT_TRUE(Bandits->SpawnedContexts().empty());
    // Culling removes the characters but keeps their requests, and only the killed bandit's
    // request is gone. That is why one fewer than before returns below.
    EXPECT_EQ(Requests->CountRequested(points), int(points.size()) - 1);
    MoveTo(AtTheAlley);
    EXPECT_EQ(Bandits->SpawnedContexts().size(), points.size() - 1);
    EXPECT_THROW(Bandits->GetSpawnedCharacter(points[0]), OutOfRange);

    Activities->Stop(NavigationType::QuestLine, alley);
    Run(1);
    EXPECT_TRUE(Bandits->SpawnedContexts().empty());
    // Only the real kill may be in the buffer: neither the culling nor Stop, which both removed
    // living bandits, counts as one.
    std::vector<BanditKillContext> kills;
    buffer.Flush(kills);
    // The buffer is a local variable, so the service has to let go of it before the test ends.
    Bandits->RemoveKillEventBuffer(buffer);
    ASSERT_EQ(kills.size(), 1u);
    EXPECT_EQ(std::tuple(kills[0].GangType, kills[0].BanditLevel, kills[0].SpawnPointHandle), std::tuple(GangType::Razors, 2, points[0]));
}

TEST_F(Gangs, AHeldBackBanditAppearsElsewhere) {
    MoveTo(AtTheAlley);
    BanditSpawnPointHandle point = Data->GetPointHandles(Start("ba_alley", 1), 1)[0];
    // This comes before any frame has run since Start, so the bandit has had no chance to appear.
    // Disabling holds back the character only; the request stays active.
    Requests->SetSpawnPointEnabled(point, false);
    Run(1);
    EXPECT_FALSE(Bandits->IsBanditSpawned(point));
    EXPECT_TRUE(Requests->IsRequestActive(point));
    for (const BanditSpawnRequest& request : Requests->GetActive())
        EXPECT_EQ(request.ModifierConfigs.size(), request.Point->BanditConfig().CanHaveModifiers ? 1u : 0u);

    Vector3 hidingPlace{-60, 0, -52};
    // The position is set while the point is still disabled, so the bandit's first appearance
    // already uses it.
    Requests->OverrideSpawnPosition(point, hidingPlace);
    Requests->SetSpawnPointEnabled(point, true);
    // The setting is made before the character exists and has to reach it when it spawns. With its
    // behaviour running, the bandit could notice the player and walk off, and both checks below
    // would fail.
    Bandits->SetBehaviourRunEnabled(point, false);
    MoveTo(InTheAlley, 2); // within its sight
    EXPECT_LT(Distance(Bandits->GetSpawnedCharacter(point).GetObject().Position(), hidingPlace), 0.2f);
    EXPECT_FALSE(Bandits->TryGetSpawnedNpcContext(point)->Behaviour->IsAggroed());
}

// Writes down each call together with what the service says at that very moment. An "exit" line
// that ends in "out" thus proves that the service updates its state before it tells the handlers.
struct AreaDiary final : Owner, IBattleAreaHandler {
    void Enter(BattleArea& area) override { Note("enter", area); }

    void Exit(BattleArea& area) override { Note("exit", area); }

    void Note(std::string_view what, BattleArea& area) {
        Lines.push_back(Format(
            "{0} {1} {2}", what, area.GetObject().Name(), Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea() ? "in" : "out"));
    }

    std::vector<std::string> Lines;
};

TEST_F(Gangs, HandlersHearOfActiveAreasOnly) {
    AreaDiary diary;
    Areas->AddBattleAreaHandler(diary);
    BattleAreaActivityHandle dock = Start("ba_dock", 0); // its part has not been loaded
    MoveTo({0, -20});
    // The area can be found only once its part of the city has loaded, hence the wait of up to 10
    // seconds. ASSERT stops the test here because the result of FindArea is dereferenced below.
    ASSERT_TRUE(RunUntil([&] { return Areas->FindArea(Data->GetAreaHandle(dock)); }, 10));
    // The player counts as being in the plaza although no activity runs there, yet the diary has
    // no line for it until Start makes the area active.
    EXPECT_TRUE(Areas->IsEnteredArea(Data->GetAreaHandle(Data->GetActivityHandle("ba_plaza"))));
    EXPECT_TRUE(Areas->FindArea(Data->GetAreaHandle(dock))->GetObject().FindChild("border")->IsActiveSelf());
    Start("ba_plaza", 1);
    Run(0.1f);
    MoveTo({8, -68}, 0.1f);
    Activities->Stop(NavigationType::QuestLine, dock);
    // Starting the plaza around the player wrote the first line, and walking to the dock wrote the
    // next two. Stop does not call the handlers itself; the exit follows in the next frame.
    EXPECT_EQ(diary.Lines.size(), 3u);
    App::RunFrame();
    EXPECT_THAT(diary.Lines, ElementsAre("enter ba_plaza in", "exit ba_plaza out", "enter ba_dock in", "exit ba_dock out"));
}

TEST_F(Gangs, AGroupFightsAndFallsTogether) {
    auto points = Data->GetPointHandles(Start("ba_alley", 0), 0);
    MoveTo(InTheAlley, 11);
    auto& groups = Services::Get<BanditsGroupService>();
    std::vector<Character*> fallen;
    groups.GroupDied.Subscribe(groups, [&](Character& last) { fallen.push_back(&last); });
    auto aggressive = [&] {
        std::vector<bool> flags;
        for (BanditSpawnPointHandle point : points) flags.push_back(groups.IsAggroed(Bandits->GetSpawnedCharacter(point)));
        return flags;
    };
    // One point of damage provokes without killing. No frame passes before the check, so the alarm
    // reaches the whole group within the damage call.
    Hit(points[0], 1, &ThePlayer());
    size_t members = Data->GetPointHandles(Data->GetGroupHandle("alley_a")).size();
    std::vector<bool> firstGroup(points.size());
    // Relies on the points of alley_a coming first in the layout: they are expected to be
    // aggressive, and the groups after them to stay calm.
    std::fill_n(firstGroup.begin(), members, true);
    EXPECT_EQ(aggressive(), firstGroup);
    MoveTo(AtTheAlley, 0.1f);
    EXPECT_THAT(aggressive(), testing::Each(false));

    MoveTo(InTheAlley, 0.1f);
    // Leaves one member standing, so GroupDied must not have been raised yet. Writing i + 1 <
    // members avoids an underflow of the unsigned members - 1 if the group were empty.
    for (size_t i = 0; i + 1 < members; ++i) Hit(points[i]);
    Run(0.1f);
    EXPECT_THAT(fallen, ElementsAre());
    Hit(points[members - 1]);
    // The event comes within the deadly hit and carries the last member to fall, who can still be
    // looked up by his point.
    EXPECT_THAT(fallen, ElementsAre(&Bandits->GetSpawnedCharacter(points[members - 1])));
    Run(0.1f);
    // One fallen group does not slow time while others stand; the slow motion comes when the last
    // bandit of the area falls.
    EXPECT_EQ(Clock::Scale(), 1);

    for (size_t i = members; i < points.size(); ++i) Hit(points[i]);
    Run(0.9f);
    EXPECT_FLOAT_EQ(Clock::Scale(), 0.22f);
    // The slow motion still held after 0.9 seconds and must be over after 1.4.
    Run(0.5f);
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(Gangs, TheSlowMotionRestsAndLeavesLaterRequestsAlone) {
    auto& slowMo = Services::Get<CombatSlowMoService>();
    auto& time = Services::Get<GameTimeService>();
    Run(10.5f);
    slowMo.TryGoSlowMo();
    EXPECT_FLOAT_EQ(Clock::Scale(), 0.22f);
    Undo pause = time.Pause(); // as a window does
    // The slow motion runs out behind the pause. Time stands still as long as the pause holds, and
    // ending the pause gives 1, not a leftover 0.22.
    for (int frame = 0; frame < 120; ++frame) App::RunFrame();
    EXPECT_EQ(Clock::Scale(), 0);
    pause.Now();
    EXPECT_EQ(Clock::Scale(), 1);
    Run(5);
    // Five seconds after the last one it is still resting, so the request is ignored; after
    // another 5.5 seconds the next one is granted.
    slowMo.TryGoSlowMo();
    EXPECT_EQ(Clock::Scale(), 1);

    Run(5.5f);
    slowMo.TryGoSlowMo();
    Run(0.5f);
    EXPECT_FLOAT_EQ(Clock::Scale(), 0.22f);
    // This request comes while the slow motion is on. When the slow motion ends it must withdraw
    // only its own scale, so 0.5 remains instead of 1.
    time.SetTimeFrozenImmediately(time, 0.5f); // as a character's name card does
    Run(2);
    EXPECT_EQ(Clock::Scale(), 0.5f);
    time.SetTimeFrozenImmediately(time, false);
}

TEST_F(Gangs, ABossHasItsBarWhileItFights) {
    BanditSpawnPointHandle boss = Data->GetPointHandles(Start("ba_silo", 0), 0).back();
    auto& bar = UISystem::Get<UIBossHealthBar>();
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    hud.SetVisible(HudElementType::Minimap, true, false);
    // The quests were hidden before the fight. When the bar closes it may bring back only what it
    // hid itself, so the minimap returns and the quests stay hidden.
    hud.SetVisible(HudElementType::Quests, false, false); // as on an island
    MoveTo({54, -73});
    EXPECT_FALSE(bar.IsActiveSelf());
    MoveTo({54, -69}, 0.1f);
    // A quarter of the full health leaves the bar at 0.75. The player is the source, so the hit
    // also starts the fight that brings up the bar.
    Hit(boss, Services::Get<UnitService>().GetHealthMax(Bandits->GetSpawnedCharacter(boss)) / 4, &ThePlayer());
    Run(0.5f);
    EXPECT_TRUE(bar.IsActiveSelf());
    EXPECT_FALSE(hud.IsVisible(HudElementType::Minimap));
    EXPECT_FLOAT_EQ(bar.GetObject().FindChild("healthBar/track/health")->Get<Image>().Filled(), 0.75f);
    Hit(boss);
    Run(1.2f);
    EXPECT_FALSE(bar.IsActiveSelf());
    EXPECT_TRUE(hud.IsVisible(HudElementType::Minimap));
    EXPECT_FALSE(hud.IsVisible(HudElementType::Quests));
}

TEST_F(Gangs, TheBarNamesTheBossWhoFights) {
    BanditSpawnPointHandle moretti = Data->GetPointHandles(Start("ba_silo", 0), 0).back();
    // Near enough for the boss to spawn, before the player steps up to him; Hit below needs the
    // character to exist.
    MoveTo({36, -50});
    ASSERT_TRUE(Bandits->IsBanditSpawned(moretti));
    MoveTo({54, -69}, 0.1f);
    Hit(moretti, 1, &ThePlayer());
    Run(0.5f);
    auto& title = UISystem::Get<UIBossHealthBar>().GetObject().FindChild("bossTitle")->Get<Label>();
    EXPECT_EQ(title.Text(), "DON MORETTI");
    // A second boss spawning must not take over the bar of the one who is fighting.
    Start("ba_plaza", 4); // Lance appears elsewhere
    Run(1);
    EXPECT_EQ(title.Text(), "DON MORETTI");
}

TEST_F(Gangs, GuidanceStaysWithThePoint) {
    BattleAreaActivityHandle alley = Start("ba_alley", 1);
    BanditSpawnGroupHandle group = Data->GetGroupHandle("alley_c");
    int members = int(Data->GetPointHandles(group).size());
    auto& navigation = Services::Get<NavigationService>();
    NavigationLayer layer = navigation.CreateLayer("fight");
    navigation.SetLayerActive(layer, true);
    // Asking twice must not double the pointers, which the counts below would show.
    for (int twice = 0; twice < 2; ++twice) {
        Bandits->SetAlivePointed(group, true, layer, NavigationType::QuestEnemy);
        Bandits->EnableAliveNavigationTarget(alley, layer, NavigationType::EnemyMini);
    }
    Bandits->ShowMinimapIcons();
    auto marks = [] { return std::pair(int(Count<NavigationPointerView>()), int(Count<MinimapIcon>("minimap_razors"))); };
    MoveTo(AtTheAlley);
    EXPECT_EQ(marks(), std::pair(members, 1));
    MoveTo(FarAway);
    // The pointers go with the culled bandits while the area's icon stays. Inside the area it is
    // the other way round: the pointers come back without a new request, because the request
    // belongs to the group and not to its characters, and the icon is gone.
    EXPECT_EQ(marks(), std::pair(0, 1));
    MoveTo(InTheAlley);
    EXPECT_EQ(marks(), std::pair(members, 0));

    Hit(Data->GetPointHandles(group)[0]);
    Run(2);
    EXPECT_EQ(marks(), std::pair(members - 1, 0));
    Bandits->SetAlivePointed(group, false, layer, NavigationType::QuestEnemy);
    Bandits->DisableAliveNavigationTarget(alley);
    Activities->Stop(NavigationType::QuestLine, alley);
    Run(2);
    EXPECT_EQ(marks(), std::pair(0, 0)); // a cleared area is not marked
}

TEST_F(Gangs, PowerAndHealthFollowTheReferenceGun) {
    BanditConfig config{.HealthReference = 30};
    // Without reference values there is nothing to scale by: power is 0 and health stays at
    // HealthReference at any level.
    EXPECT_EQ(BanditFactory::GetBanditCombatPower(config, 4), 0);
    EXPECT_EQ(BanditFactory::GetBanditHealth(config, 4), 30);
    config.LevelReferenceValues = {{Rarity::Common}, {Rarity::Rare, 1}};
    EXPECT_EQ(BanditFactory::GetBanditCombatPower(config, 4), 32);
    config.LevelReferenceValues.pop_back();
    // Level 0 leaves the 30 unchanged, level 1 adds a tenth and level 8 doubles it.
    for (auto [level, health] : {std::pair(0, 30), {1, 33}, {3, 42}, {8, 60}})
        EXPECT_NEAR(BanditFactory::GetBanditHealth(config, level), health, 0.01);

    BanditDifficultyConfig bands;
    // The bands hold the bandit's power minus the player's, not absolute power. A bandit 10 above
    // the player is still Normal and one 11 above is Hard.
    bands.HardnessDifficultyBindings = {
        {{-1000, 10}, CombatPowerHardnessType::Normal}, {{11, 1000}, CombatPowerHardnessType::Hard, {.DamageMultiplier = 1.1f}}};
    BanditDifficultyService difficulty(bands);
    difficulty.AddBandit(ThePlayer(), Services::Get<PlayerService>().GetTotalCombatPower() + 11);
    // A second entry for the same unit does not undo the first: the multiplier below is still the
    // one for 11 above the player.
    difficulty.AddBandit(ThePlayer(), 0);
    // Until UnlockService is called the multiplier is 1, whatever the band says.
    EXPECT_EQ(difficulty.GetDamageMultiplier(ThePlayer()), 1);
    difficulty.UnlockService();
    EXPECT_FLOAT_EQ(difficulty.GetDamageMultiplier(ThePlayer()), 1.1f);
    EXPECT_EQ(
        difficulty.GetHardnessRelativeToPower(Services::Get<PlayerService>().GetTotalCombatPower() + 10), CombatPowerHardnessType::Normal);
    EXPECT_EQ(difficulty.GetHardnessRelativeToPower(5000), CombatPowerHardnessType::None);
}

TEST(BanditTables, BandsEndBeforeTheNextBegins) {
    BanditRewardConfig rewards;
    EXPECT_EQ(rewards.GetKillRewardsConfig(0), nullptr);
    EXPECT_EQ(rewards.GetHitRewards(0).TimesForFullHealth, 1);
    rewards.RewardByLevel = {{3}, {5}, {10}};
    // The band with the highest MinLevel not above the level applies, so 4 falls to 3 and 99 to
    // 10. A level below the first band still gets the first one.
    for (auto [level, band] : {std::pair(1, 3), {4, 3}, {5, 5}, {99, 10}}) EXPECT_EQ(rewards.GetLevelBinding(level)->MinLevel, band);

    // The rows are out of order on purpose: level 7 must still find the row for 5. Unlike the
    // rewards, a level below the first row gets empty data, here a health of 0.
    BanditLevels levels{{{10, {100}}, {1, {10}}, {5, {50}}}};
    EXPECT_EQ(levels.GetEnemyData(7).Health, 50);
    EXPECT_EQ(levels.GetEnemyData(0).Health, 0);
}

TEST(MultiKills, CountWithinASecondOfTheFirst) {
    MultiKillConfig config{{{MultiKillType::Double, {}, "2"}, {MultiKillType::Triple, {}, "3"}, {MultiKillType::Rampage, {}, "4"}}};
    // The count is announced when the second that began with the first kill is over. In the fourth
    // case the kill at 1.1 seconds starts a new count and, being alone, says nothing. In the last,
    // three kills give "3" and the four from 1.2 seconds on give "4". Five kills match no preset,
    // so nothing is said.
    const std::pair<std::vector<int>, std::string> cases[] = {// kills, in tenths of a second
        {{0}, ""}, {{0, 5}, "2"}, {{0, 1, 2, 3, 4}, ""}, {{0, 9, 11}, "2"}, {{0, 1, 2, 12, 13, 14, 15}, "34"}};
    for (const auto& [kills, expected] : cases) {
        ComboAnnouncer announcer(config);
        std::string announced;
        for (int tenth = 0; tenth < 30; ++tenth) {
            if (Contains(kills, tenth)) announcer.OnAction();
            // The step is slightly over a tenth, so ten of them surely pass one second despite
            // float rounding. The kill is reported before the update of the same step.
            if (const MultiKillPreset* preset = announcer.Update(0.1001f)) announced += preset->Text;
        }
        EXPECT_EQ(announced, expected);
    }
}

} // namespace
} // namespace Vantor
