/*
 * Moves a player through a small city made of text and checks which parts are on, what the
 * receivers hear and when loading is done. SetUp writes the config and the scenes, loads them,
 * hands the parts to the streaming service and starts the director. From then on RunFrame gives
 * services and app their turns, Shown reads the result from the active houses, and Heard holds the
 * calls that PropsService received.
 */
#include "core/utility/Layers.h"
#include "platform/content/Content.h"
#include "platform/frame/Frame.h"
#include "playtest/Kinds.h"
#include "world/levels/SceneLoadHelper.h"
#include "world/streaming/LevelStreamingDirector.h"

#include <gmock/gmock.h>

namespace Vantor {

namespace {

// Stands in for all services that receive the parts.
class PropsService final : public Owner, public IService, public ISceneReceiver, public ISceneContent {
public:
    void AddScene(Scene scene) override { Heard.push_back(scene.Name() + " new"); }

    void SetSceneActive(Scene scene, bool isActive) override { Heard.push_back(scene.Name() + (isActive ? " on" : " off")); }

    // One entry for a call, in the order of arrival, so a test can compare the sequence across
    // several parts.
    std::vector<std::string> Heard;
};

// A city along a road: part 1 lies around x = 25, part 2 around 75, part 3 around 125, part 0 below all of it.
class StreamingTest : public testing::Test {
protected:
    void SetUp() override {
        static const bool isSetUp = (AddAllKinds(), true);
        (void)isSetUp;
        SetUpLayers();
        std::string world = "WorldPreprocess {ConstantLevelIndexes: [0], LevelsPacks: [";
        for (int part = 1; part <= 3; ++part) {
            // Neighbouring boxes overlap by 2: part 1 reaches from -1 to 51 and part 2 from 49 to
            // 101. A player at a border is thus never between packs.
            std::string from = std::to_string(part * 50 - 51), to = std::to_string(part * 50 + 1),
                        name = "LevelScenes/City_01_0" + std::to_string(part);
            world +=
                "{PositionMin: [" + from + ", 0, -50], PositionMax: [" + to + ", 0, 50], LevelIndexes: [" + std::to_string(part) + "]},";
            Read("scenes/" + name + ".txt",
                "{name: part, SceneRootsProvider: {}} {name: house, at: [" + std::to_string(part * 50 - 25) + ", 0, 0]}");
        }
        // The constant part has ground but no house, so Shown does not list it.
        Read("scenes/LevelScenes/City_01_00.txt", "{name: part, SceneRootsProvider: {}} {name: ground}");
        // The config must be in place before the loader runs below, as it names the packs.
        Read("config/world.txt", world + "]}");

        Services::Register<SceneRootsActivatorFactory>(Make<SceneRootsActivatorFactory>(), ServiceLifetime::App);
        RoutineHandle load = _owner.StartRoutine(_loader->LoadScenesRoutine(1));
        while (load.IsRunning()) App::RunFrame();
        Scenes::SetActive(Scenes::Find(_loader->GetMainPartScenePath(1)));
        Services::Register<LevelPreprocessConfig>(Make<LevelPreprocessConfig>(), ServiceLifetime::Gameplay);
        Services::Register<PropsService>(Make<PropsService>(), ServiceLifetime::Gameplay);
        // The loader gives its parts away here, so its routine must have ended before.
        Services::Register<LevelStreamingService>(Make<LevelStreamingService>(_loader->TakeParts()), ServiceLifetime::Gameplay);
        Services::Register<LevelStreamingDirector>(Make<LevelStreamingDirector>(), ServiceLifetime::Gameplay);
        Services::Awake(ServiceLifetime::Gameplay);
        Services::Start(ServiceLifetime::Gameplay);
        Director().Run(_player);
        // Twenty frames let part 1 settle. What was heard up to then is dropped, so that a test
        // sees just the calls it causes itself.
        Walk(25, 20);
        Heard().clear();
    }

    // The services are global and would otherwise still be registered when the next test sets up
    // its own.
    void TearDown() override { Services::Clear(); }

    static void Read(const std::string& name, const std::string& text) {
        ASSERT_THAT(Content::Read(name, text).Texts(), testing::IsEmpty());
    }

    static LevelStreamingDirector& Director() { return Services::Get<LevelStreamingDirector>(); }

    static LevelStreamingService& Streaming() { return Services::Get<LevelStreamingService>(); }

    static std::vector<std::string>& Heard() { return Services::Get<PropsService>().Heard; }

    // The player jumps to x at once and stands there while the frames pass.
    void Walk(float x, int frames) {
        _player.SetPosition({x, 0, 0});
        for (int i = 0; i < frames; ++i) RunFrame();
    }

    static void RunFrame() {
        Services::Update(ServiceLifetime::Gameplay);
        App::RunFrame();
        Services::LateUpdate(ServiceLifetime::Gameplay);
    }

    // As a film does before its first picture.
    RoutineHandle EnableAllScenesAtOnce() {
        return _owner.StartRoutine([this]() -> Routine {
            // Kept in the fixture and not in the routine, because the parts must stay on after the
            // routine has ended, until the test undoes it.
            _film = Director().EnableAllScenes();
            co_await Streaming().SpeedUpLoadingRoutine();
        });
    }

    // The active parts, identified by their houses.
    static std::string Shown() {
        std::string shown;
        // Scenes of other names yield an empty span. The last character of a city scene's name is
        // its part, so City_01_02 adds a 2; this works for parts of one digit.
        for (const Scene& scene : Scenes::Open())
            for (const Object* root : scene.Name().starts_with("City") ? scene.Roots() : std::span<Object* const>())
                if (root->Name() == "house" && root->IsActiveInTree()) shown += scene.Name().back();
        return shown;
    }

    // This runs before SetUp, and the object is marked to survive because the city's scenes are
    // loaded after it.
    Object& _player = [] -> Object& {
        Object& player = Object::Create("player");
        player.SurviveSceneChanges();
        return player;
    }();
    Owner _owner;
    Undo _film; // keeps all parts on
    Own<SceneLoadHelper> _loader = Make<SceneLoadHelper>(LevelType::City);
};

TEST_F(StreamingTest, PartsComeAndGoWithThePlayer) {
    EXPECT_EQ(Shown(), "1");
    Walk(75, 20);
    EXPECT_EQ(Shown(), "2");
    EXPECT_FALSE(Streaming().IsWorldPointLoaded({25, 0, 0}));
    EXPECT_TRUE(Streaming().IsWorldPointLoaded({75, 0, 0}));
    Walk(25, 20);
    EXPECT_EQ(Shown(), "1");
    // Part 2 is announced as new on its first visit, before it goes on. Part 1 was announced
    // during SetUp, so its return brings just an on. In both directions the old part goes off
    // before the other comes on.
    EXPECT_THAT(Heard(), testing::ElementsAre("City_01_02 new", "City_01_01 off", "City_01_02 on", "City_01_02 off", "City_01_01 on"));
    EXPECT_FALSE(Director().IsLoading());
}

// Switching a part off takes six frames. A player who returns meanwhile must not fall through the ground.
TEST_F(StreamingTest, APartStaysIfThePlayerReturnsAtOnce) {
    // One to eleven frames away covers a return before, during and after the six frames of the
    // switch.
    for (int away = 1; away < 12; ++away) {
        Walk(75, away);
        Walk(25, 20);
        EXPECT_EQ(Shown(), "1") << away;
    }
    // 200 lies beyond the end of part 3 at 151, so no pack holds the player. Single frames there
    // and back turn the wish around before a switch can finish.
    Walk(200, 1);
    Walk(25, 1);
    Walk(200, 1);
    Walk(25, 20);
    EXPECT_EQ(Shown(), "1");
    EXPECT_EQ(Heard().back(), "City_01_01 on");
}

TEST_F(StreamingTest, AskedForPlacesStayOn) {
    // The request lasts until it is undone, and keeps part 3 on beside the player's own part 1.
    Undo request = Streaming().AddWorldPointRequest({125, 0, 0});
    Walk(25, 20);
    EXPECT_EQ(Shown(), "13");
    EXPECT_TRUE(Streaming().IsWorldPointLoaded({125, 0, 0}));
    EXPECT_FALSE(Streaming().InBetween()) << "that is about the player alone";
    request.Now();
    Walk(25, 20);
    EXPECT_EQ(Shown(), "1");
}

TEST_F(StreamingTest, TheNearestBandThatReachesAPartIsItsProximity) {
    using enum LevelPartProximity;
    auto& streaming = Services::Get<LevelStreamingService>();
    auto proximityAt = [&](float distance) { return streaming.CalculatePlayerDistanceProximity(1, {25, distance}); };
    EXPECT_THAT((std::array{proximityAt(19), proximityAt(50), proximityAt(90), proximityAt(9100)}),
        testing::ElementsAre(Near, Far, AlmostCulled, Culled));
    // Near now reaches farther than Far. At 50 both reach the part and Far wins as the shorter; at
    // 90 Far falls short, and Near at 100 comes before AlmostCulled.
    streaming.SetLevelPartPlayerDistanceByProximity(Near, 100);
    EXPECT_THAT((std::array{proximityAt(50), proximityAt(90)}), testing::ElementsAre(Far, Near));
}

TEST_F(StreamingTest, AllPartsCanBeOn) {
    Undo death = Director().EnableAllScenes();
    // Without the speed-up the parts get 60 frames to wake. The routine used further down has to
    // manage it in 3.
    Walk(75, 60);
    EXPECT_EQ(Shown(), "123");
    EXPECT_FALSE(Director().IsLoading());
    death.Now(); // the player has moved on since
    Walk(125, 20);
    EXPECT_EQ(Shown(), "3");
    RoutineHandle all = EnableAllScenesAtOnce();
    Walk(25, 3);
    EXPECT_FALSE(all.IsRunning());
    EXPECT_EQ(Shown(), "123");
    _film.Now();
    Walk(25, 20);
    EXPECT_EQ(Shown(), "1");
}

// A film may begin in any frame around a revival, and around the one in which a part has woken.
TEST_F(StreamingTest, AFilmFindsAllPartsWheneverItBegins) {
    // The count sets how long the revival lasts before the film, and its remainder by 5 how long
    // both overlap. With 7, the film begins after 7 frames and the revival ends 2 frames later.
    for (int frames = 0; frames < 30; ++frames) {
        Undo death = Director().EnableAllScenes();
        Walk(75, frames);
        RoutineHandle all = EnableAllScenesAtOnce();
        Walk(75, frames % 5);
        // Ends one of two wishes for all parts. The film's still holds, so none may go off
        // although the player moves to part 3.
        death.Now();
        Walk(125, 10);
        EXPECT_FALSE(all.IsRunning()) << frames;
        EXPECT_EQ(Shown(), "123") << frames;
        _film.Now();
        Walk(25, 20);
        EXPECT_EQ(Shown(), "1") << frames;
    }
}

TEST_F(StreamingTest, EveryPartIsAnnouncedBeforeAFilm) {
    for (int part = 2; part <= 3; ++part) {
        std::string name = "City_01_0" + std::to_string(part);
        Walk(float(part) * 50 - 25, part); // its objects have just woken
        RoutineHandle all = EnableAllScenesAtOnce();
        while (all.IsRunning()) Walk(25, 1);
        // Heard is not emptied between the rounds, so the count of one covers the whole test: an
        // announcement may be neither lost nor repeated when a later film asks for all parts
        // again.
        EXPECT_THAT(Heard(), testing::Contains(name + " new").Times(1));
        _film.Now();
        Walk(25, 20);
    }
}

TEST_F(StreamingTest, TheFirstPartsAreThereBeforeThePlayer) {
    // With no player left, the place can come only from the argument. The loop below calls
    // RunFrame because Walk would touch the destroyed object.
    _player.DestroyNow();
    RoutineHandle load = _owner.StartRoutine(Director().LoadInitPartsRoutine({125, 0, 0}));
    // The limit turns a routine that never ends into a failed check instead of a hanging test.
    for (int i = 0; i < 100 && load.IsRunning(); ++i) RunFrame();
    EXPECT_FALSE(load.IsRunning());
    EXPECT_TRUE(Streaming().IsLevelPartLoaded(3));
}

} // namespace

} // namespace Vantor
