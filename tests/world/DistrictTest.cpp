/*
 * Tests how districts are found, opened and captured, and where the player stands up again, on a
 * small made-up level instead of the real city. The fixture reads district and quest texts, builds
 * the level in code and registers the services, which then work on one shared game state. Tests
 * steer them through district states, the quest index and the saved positions. Respawn points are
 * told apart by x alone: 5 is a, 15 is b and 25 is c.
 */
#include "core/persistence/StateServices.h"
#include "economy/collectables/CollectablesSpawnService.h"
#include "economy/progression/QuestLineDistrictUnlocker.h"
#include "economy/progression/RespectService.h"
#include "platform/content/Content.h"
#include "player/hub/PlayerStateProvider.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "playtest/Kinds.h"
#include "story/QuestLineStateService.h"

#include <gmock/gmock.h>

namespace Vantor {

namespace {

// Three districts side by side, each ten metres wide, with a respawn point in the middle of each.
class DistrictTest : public testing::Test {
protected:
    void SetUp() override {
        // The static runs once for the whole program, before the first text is read, since the
        // texts below name these kinds.
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        // The bindings and the level differ on purpose: d has a gang but no area, and "late",
        // added below, has an area but no gang. The first quest names a respawn point that does
        // not exist.
        Problems problems = Content::Read("config/districts.txt", R"(DistrictConfigs {IdBindings: [{DistrictId: a, GangType: Razors},
            {DistrictId: b, GangType: Razors, UnlockChapter: 1}, {DistrictId: c, GangType: Razors}, {DistrictId: d, GangType: Moretti}]}
            Chapter {Id: first, Quests: [
                {PreSegments: [ChangeRespawnPoint [b, nowhere, a], UnlockDistrict {NewDistrictStates: [{DistrictId: a, DistrictLockState: Available}]}]},
                {Segments: [ChangeRespawnPoint [b], UnlockDistrict {NewDistrictStates: [
                    {DistrictId: a, DistrictLockState: Captured}, {DistrictId: b, DistrictLockState: Available}]}]}, {}]}
            QuestLine {ChaptersByCityIndex: [{LevelIndex: 1, Chapters: [first]}]})");
        for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;
        auto level = Make<LevelPreprocessConfig>();
        for (int i = 0; i < 3; ++i) {
            std::string id(1, static_cast<char>('a' + i));
            float x = static_cast<float>(i) * 10;
            level->DistrictSpecifications.push_back({id, {{{x, 0}, {10, 10}}}});
            // Only c, the third, is the default point.
            level->PlayerRespawnPointSpecifications.push_back({id, i == 2, {{x + 5, 0, 5}, {}}});
        }
        // Reaches from x = 5 to 35 and so overlaps the other three; being last in the list, it
        // decides only where none of them holds the point.
        level->DistrictSpecifications.push_back({"late", {{{5, 0}, {30, 10}}}});
        Services::Register<LevelPreprocessConfig>(std::move(level), ServiceLifetime::Gameplay);
        Services::Register<GameStateService>(Make<GameStateService>(), ServiceLifetime::Gameplay);
        Services::Register<DistrictService>(Make<DistrictService>(), ServiceLifetime::Gameplay);
        Services::Register<IPlayerStateProvider>(Make<CityPlayerStateProvider>(), ServiceLifetime::Gameplay);
        Services::Get<GameStateService>().ResetGameState();
        Services::Register<IQuestLineProvider>(Make<CityQuestLineProvider>(), ServiceLifetime::Gameplay);
        Services::Register<QuestLineStateService>(Make<QuestLineStateService>(), ServiceLifetime::Gameplay);
        Services::Get<DistrictService>().OnAwake();
    }

    // A reference to the live state, so tests change what the services read.
    static GameState& Game() { return Services::Get<GameStateService>().GetGameState(); }

    // As at the start of a level, with that many quests done.
    static PlayerRespawnPointsService& Respawn(int quest = 0) {
        // The index is set before the service is made and woken, as it would be when a saved game
        // is loaded. Each call registers a new service.
        Services::Get<IQuestLineProvider>().GetState().QuestIndex = quest;
        Services::Register<PlayerRespawnPointsService>(Make<PlayerRespawnPointsService>(), ServiceLifetime::Gameplay);
        Services::Get<PlayerRespawnPointsService>().OnAwake();
        return Services::Get<PlayerRespawnPointsService>();
    }

    // Points in districts with a known state are preferred, see PointsWithinDistrictsComeFirst.
    // Giving a, b and c the same state takes that preference out of play, so distance and quests
    // decide.
    static void OpenAll() {
        for (const char* id : {"a", "b", "c"}) Districts().SetState(id, DistrictLockState::Available);
    }

    // Services outlive a single test, so they are cleared for the next SetUp to register its own.
    void TearDown() override { Services::Clear(); }

    static DistrictService& Districts() { return Services::Get<DistrictService>(); }
};

TEST_F(DistrictTest, APointLiesInTheFirstDistrictThatHoldsIt) {
    auto at = [](float x) {
        // The height of 9 plays no part; the districts are flat areas in x and z. No district
        // gives a null pointer.
        const std::string* id = Districts().TryGetDistrictIdByPoint({x, 9, 5});
        return id ? *id : "none";
    };
    EXPECT_EQ(at(0), "a") << "the lower edge belongs to it";
    EXPECT_EQ(at(9.99f), "a");
    EXPECT_EQ(at(10), "b") << "the upper one does not";
    EXPECT_EQ(at(32), "late");
    EXPECT_EQ(at(40), "none");
    // x = 8 lies in both a and late. The search above would name a, but asking for one district by
    // its id looks at that one alone; an unknown id is simply false.
    EXPECT_TRUE(Districts().IsPointInDistrict({8, 0, 5}, "late"));
    EXPECT_FALSE(Districts().IsPointInDistrict({8, 0, 5}, "nowhere"));
}

TEST_F(DistrictTest, WallsStandUntilADistrictOpens) {
    ASSERT_THAT(Content::Read("templates/wall.txt",
                    "{name: gate, DistrictView: {districtId: a}, children: [{name: wall, WallView: {}, Collider: {}}]}")
                    .Texts(),
        testing::IsEmpty());
    auto& view = Clone(Content::Get<DistrictView>("gate"));
    Object& wall = *view.GetObject().FindChild("wall");
    // c is left out, and counts as not unlocked below.
    const DistrictState locked[] = {{"a", DistrictLockState::Locked}, {"b", DistrictLockState::Available}};
    Districts().Init(locked);
    EXPECT_FALSE(Districts().IsPointInUnlockedDistrictView({5, 0, 5}));
    // The state of a stays Locked, yet adding the scene turns the answer for the same point from
    // false to true: this question depends on the view being there, unlike
    // IsPointInUnlockedDistrict.
    Districts().AddScene(view.GetObject().GetScene());
    EXPECT_TRUE(wall.IsActiveSelf());
    EXPECT_TRUE(Districts().IsPointInUnlockedDistrictView({5, 0, 5}));
    EXPECT_TRUE(Districts().IsPointInUnlockedDistrict({15, 0, 5}));
    EXPECT_FALSE(Districts().IsPointInUnlockedDistrict({25, 0, 5}));
    std::vector<Collider*> colliders;
    Districts().GetAreaColliders(colliders);
    EXPECT_EQ(colliders.size(), 1u);

    // The wall is gone at once, with no frame run in between, and locking the district again does
    // not bring it back.
    Districts().SetState("a", DistrictLockState::Available);
    EXPECT_FALSE(wall.IsActiveSelf());
    Districts().SetState("a", DistrictLockState::Locked);
    EXPECT_FALSE(wall.IsActiveSelf()) << "it has sunk for good";
}

TEST_F(DistrictTest, ACapturedDistrictBelongsToThePlayer) {
    Districts().SetState("a", DistrictLockState::Captured);
    Districts().SetState("b", DistrictLockState::Available);
    // A captured district answers with the player instead of the gang in its binding; one that is
    // merely available keeps its gang.
    EXPECT_EQ(Districts().GetCurrentGangType("a"), GangType::Player);
    EXPECT_EQ(Districts().GetCurrentGangType("b"), GangType::Razors);
    EXPECT_EQ(Districts().GetGangsByDistricts().size(), 4u);
    // Only a is captured out of the Razors' a, b and c, and still the result is 1, so this is not
    // their share of all three.
    EXPECT_FLOAT_EQ(Districts().GetCapturedPercentage(GangType::Razors, 1), 1);
    EXPECT_EQ(Districts().GetCapturedPercentage(GangType::Moretti, 1), 0) << "too few to count";
    // The old entry shows that the list is replaced, not added to.
    std::vector<std::string> taken = {"old"};
    Districts().GetUnlockedDistrictIds(taken);
    EXPECT_THAT(taken, testing::ElementsAre("a"));
    // b is available, but its binding sets UnlockChapter to 1. With the city's chapter index at 0
    // it stays locked, and at 1 it opens, without a new SetState.
    EXPECT_TRUE(Districts().IsLocked("b"));
    Game().QuestLineState.StatesByCityIndex[1].ChapterIndex = 1;
    EXPECT_FALSE(Districts().IsLocked("b"));
    // Here an unknown id throws, while IsPointInDistrict just says no.
    EXPECT_THROW(Districts().GetCurrentGangType("nowhere"), InvalidOperation);
}

TEST_F(DistrictTest, TheStepsPassedSayWhichDistrictsAreOpen) {
    Services::Register<DistrictUnlockService>(Make<DistrictUnlockService>(), ServiceLifetime::Gameplay);
    Services::Register<CollectablesSpawnService>(Make<CollectablesSpawnService>(), ServiceLifetime::Gameplay);
    Services::Register<RespectService>(Make<RespectService>(), ServiceLifetime::Gameplay);
    QuestLineDistrictUnlocker unlocker;
    using testing::ElementsAre;
    constexpr auto Locked = DistrictLockState::Locked, Available = DistrictLockState::Available, Captured = DistrictLockState::Captured;
    // The states are worked out anew from the quest index on each call, so the cases do not build
    // on each other.
    auto state = [&](int quest) {
        Services::Get<IQuestLineProvider>().GetState().QuestIndex = quest;
        return unlocker.GetDistrictStates();
    };
    using State = DistrictState;
    // The list follows the areas of the level: late is in it without a binding, and d is missing
    // because it has no area.
    EXPECT_THAT(state(0), ElementsAre(State{"a", Locked}, State{"b", Locked}, State{"c", Locked}, State{"late", Locked}));
    EXPECT_THAT(state(1), ElementsAre(State{"a", Available}, State{"b", Locked}, State{"c", Locked}, State{"late", Locked}));
    // Both quests speak of a: the first makes it available, the second captured, and the later
    // word counts.
    EXPECT_THAT(state(2), ElementsAre(State{"a", Captured}, State{"b", Available}, State{"c", Locked}, State{"late", Locked}));
    // The index is still 2 from the last call, so waking the unlocker hands a to the player.
    // GetDistrictStates only tells the states.
    unlocker.OnAwake();
    EXPECT_EQ(Districts().GetCurrentGangType("a"), GangType::Player);

    Owner owner;
    owner.StartRoutine(unlocker.ChangeStateRoutine({"c", Captured}));
    EXPECT_EQ(Districts().GetCurrentGangType("c"), GangType::Player) << "also while its part has never been there";
    // A captured district is not given back: a request to lock it leaves it with the player.
    owner.StartRoutine(unlocker.ChangeStateRoutine({"c", Locked}));
    EXPECT_EQ(Districts().GetCurrentGangType("c"), GangType::Player);
}

TEST_F(DistrictTest, ANewGameBeginsAtTheDefaultPointAndAnOldOneNearWhereItEnded) {
    OpenAll();
    PlayerRespawnPointsService& points = Respawn();
    // Nothing is saved yet, so the default point c is taken. The position is read at each call,
    // which is why the same service then answers with a, 3 from the saved 2.
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 25);
    Game().PlayerState.LatestCityPositions[1] = {2, 0, 5};
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 5);
}

TEST_F(DistrictTest, ADungeonIsLeftWhereItWasEntered) {
    OpenAll();
    // After one quest only b and a count for the story, so 25 can come only from the dungeon rule
    // or the default.
    PlayerRespawnPointsService& points = Respawn(1);
    Game().PlayerState.SpawnInDungeonSpawnPoint = true;
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 25) << "no place is known: the default point";
    // From 24, c is 1 away and b is 9. Asking does not use up the mark; only ForgetDungeon ends
    // it, and then the story's list holds again and b wins over a, which is 19 away.
    Game().PlayerState.LatestCityPositions[1] = {24, 0, 5};
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 25) << "the story revives nobody there, but the entrance is near";
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 25) << "for everyone who asks before the player stands there";
    points.ForgetDungeon();
    EXPECT_EQ(points.GetRespawnPlacement().Position.x, 15);
}

TEST_F(DistrictTest, TheQuestLineSaysWhichPointsCount) {
    OpenAll();
    PlayerRespawnPointsService& points = Respawn(1);
    // The first quest's list is b, nowhere, a. From 25, b is 10 away and a is 20. From 10 both are
    // 5 away, and the order of that list decides, not the order of the level.
    EXPECT_EQ(points.GetRespawnPlacement({25, 0, 5}).Position.x, 15) << "c is not among them";
    EXPECT_EQ(points.GetRespawnPlacement({10, 0, 5}).Position.x, 15) << "as near as a, but named first";
    // Asking by id goes past the list, so c is found; an unknown id gives b's point instead of an
    // error.
    EXPECT_EQ(points.GetPointPlacementById("c").Position.x, 25);
    EXPECT_EQ(points.GetPointPlacementById("nowhere").Position.x, 15);
    const std::string none[] = {"nowhere"};
    // A list without a single known name leaves nothing to choose from, so the default point steps
    // in.
    points.SetAvailableSpawnPoints(none);
    EXPECT_EQ(points.GetRespawnPlacement({2, 0, 5}).Position.x, 25) << "somewhere he must stand up";
}

TEST_F(DistrictTest, PointsWithinDistrictsComeFirst) {
    EXPECT_EQ(Respawn().GetRespawnPlacement({5, 0, 5}).Position.x, 5) << "no district is known";
    // One known state is enough, even Locked: b's point now wins from 10 away over a's, which is
    // right there but whose district has no state.
    Districts().SetState("b", DistrictLockState::Locked);
    EXPECT_EQ(Respawn().GetRespawnPlacement({5, 0, 5}).Position.x, 15);
}

} // namespace

} // namespace Vantor
