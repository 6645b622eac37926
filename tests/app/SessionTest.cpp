/*
 * Runs whole sessions of the game, from the boot scene through changes of city to the end, and
 * checks what the player sees and what is saved. The fixture lays out two small cities, Start may
 * write a saved game before it boots, and RunUntilSeen waits until a level is playable and
 * uncovered. Several tests boot more than once in one process, so they quit and clear
 * App::HasEnded in between. Outside services are replaced by registering fakes before the boot,
 * and failures are read from the loading screen and from Errors.
 */
#include "app/flow/GameplayFlow.h"
#include "app/flow/GameplayServiceOrder.h"
#include "app/flow/LevelFlows.h"
#include "core/services/CoroutineHost.h"
#include "core/services/NameOrder.h"
#include "core/time/AppSessionService.h"
#include "core/time/GameTimeService.h"
#include "core/utility/DeveloperSwitch.h"
#include "online/ads/IBannerService.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/analytics/OutsideServices.h"
#include "online/cloud/AutoSaveService.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/device/Window.h"
#include "player/hub/PlayerPositionPersistence.h"
#include "units/character/Humanoids.h"
#include "units/model/CharacterUnitService.h"
#include "world/streaming/SceneReceiverOrder.h"
#include "world/streaming/SceneReceivers.h"

#include "support/Stage.h"

#include <fstream>
#include <ranges>

using namespace Vantor;

namespace {

// A service of the level that fails in one of its hooks.
class BrokenService final : public SceneServiceOf<BrokenService>, public IAwake, public IStart, public IUpdate, public IDestroy {
public:
    // The hook that is to throw, "awake" or "start". It is static because the test sets it before
    // the level creates the service.
    static inline std::string Fails;
    // Counts updates and destruction. The test sets it to 0 before each load, so any other value
    // means that the service was still called after its failure.
    static inline int HooksAfterFailure = 0;

    void OnAwake() override { Do("awake"); }

    void OnStart() override { Do("start"); }

    void OnUpdate() override { ++HooksAfterFailure; }

    void Destroy() override { ++HooksAfterFailure; }

    static void Describe(Describer<BrokenService>&) {}

private:
    static void Do(std::string_view hook) {
        if (Fails == hook) throw InvalidOperation("It broke");
    }
};

class SessionTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        // City 1 gets three parts besides its main scene and city 2 gets one.
        AddCity(1, 3);
        AddCity(2, 1);
    }

    void Start(std::string_view savedGame = {}) {
        // The stream is a temporary and closes at the end of this statement, so the file is
        // complete before the boot scene reads it.
        if (!savedGame.empty()) std::ofstream(Saves / "save.dat") << savedGame;
        SceneOperation boot = Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        RunUntil([&] { return boot.IsDone(); });
    }

    static bool IsBlack() { return Services::Get<LoadingViewService>().IsBlackScreenActive(); }

    // Right after a change of city was ordered, this may still be true of the old level. Wait for
    // that level to go first.
    static bool RunUntilSeen() {
        return RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay) && !IsBlack(); });
    }

    static UILoadingView& LoadingView() {
        std::vector<UILoadingView*> views;
        // Inactive views are included, because the view is switched off while a level is played.
        Scenes::FindAll(views, Inactive::Include);
        return *views.at(0);
    }

    static int ActiveCity() { return Services::Get<GameStateService>().GetGameState().CityLoadState.ActiveCityIndex; }
};

TEST_F(SessionTest, TheGameBootsIntoItsCity) {
    Start();
    EXPECT_TRUE(IsBlack());
    EXPECT_TRUE(LoadingView().IsActiveSelf());
    ASSERT_TRUE(RunUntilSeen());
    EXPECT_FALSE(LoadingView().IsActiveSelf());
    EXPECT_EQ(Scenes::Active().Name(), "City_01_00");
    EXPECT_FALSE(Scenes::Find("Boot.txt").IsValid());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

// The director skips a name that it can't find, and never hears of a service that its lists lack.
TEST_F(SessionTest, TheListsOfSceneReceiversMatchTheServices) {
    DeveloperSwitch::SetOn(true); // for the test level's spawner
    Start();
    ASSERT_TRUE(RunUntilSeen());
    std::vector<std::string_view> receivers, contents;
    std::vector<std::string_view> services(std::begin(GameplayServiceOrder), std::end(GameplayServiceOrder));
    services.push_back("DayNightCycle"); // a component of the level's pack
    for (std::string_view name : services) {
        Owner* service = Services::FindByName(name);
        // Drops the leading I, as the lists name some services by their interface. If this finds
        // nothing either, both casts below yield null and the name is left out.
        if (!service) service = Services::FindByName(name.substr(1)); // an interface's class
        if (dynamic_cast<ISceneReceiver*>(service)) receivers.push_back(name);
        if (dynamic_cast<ISceneContent*>(service)) contents.push_back(name);
    }
    // The steps are a list of lists. They are flattened here because only the names are compared,
    // not their order.
    auto steps = SceneContentSteps | std::views::join;
    EXPECT_THAT(receivers, testing::UnorderedElementsAreArray(SceneReceiverOrder));
    EXPECT_THAT(contents, testing::UnorderedElementsAreArray(steps.begin(), steps.end()));
}

TEST_F(SessionTest, AnOutsideServiceNeverHoldsUpTheGame) {
    struct Silent final : Owner, ISocialSdkService {
        Task<> InitAsync(CancellationToken) override {
            // This task never finishes, so the boot can go on only by giving up on it. That leaves
            // the one error expected below.
            return TaskUntil([] { return false; });
        }
    };

    struct Broken final : Owner, ISocialSdkService {
        Task<> InitAsync(CancellationToken) override {
            // Waits once before it throws, so the failure comes out of a task that is already
            // under way and not out of the call itself.
            co_await TaskAfter(0, TimeKind::Real);
            throw InvalidOperation("no network");
        }
    };

    Services::Register<ISocialSdkService>(Make<Silent>(), ServiceLifetime::App);
    Start();
    EXPECT_TRUE(RunUntilSeen());
    EXPECT_EQ(Errors.size(), 1);
    // The second half boots again in the same process, which needs the flag cleared.
    App::Quit();
    App::HasEnded = false;

    Services::Register<ISocialSdkService>(Make<Broken>(), ServiceLifetime::App);
    Start();
    EXPECT_TRUE(RunUntilSeen());
    EXPECT_THAT(Errors.back(), testing::HasSubstr("no network"));
}

TEST_F(SessionTest, ASlowAdNetworkStillBringsItsAds) {
    // Local classes can't use a function's ordinary variables, so these are static. They would
    // keep their values if the test were repeated, hence the reset.
    static bool hasNetwork, hasBanner;
    hasNetwork = hasBanner = false;

    struct Videos final : Owner, IRewardedVideoService {
        Task<> InitAsync(CancellationToken) override {
            co_await TaskAfter(12, TimeKind::Real);
            hasNetwork = true;
        }

        bool IsVideoAvailable() const override { return false; }

        void Show(std::string, std::string, AdShowCallback<RewardedVideoShowError>) override {}
    };

    struct Banner final : Owner, IBannerService {
        Task<> InitAsync(CancellationToken) override {
            // True only if the videos had finished their 12 s before the banner was started, so
            // this checks the order as well as the late arrival.
            hasBanner = hasNetwork;
            co_return;
        }

        void SetBannerActive(bool) override {}

        bool NeedsRoom() const override { return false; }
    };

    Services::Register<IRewardedVideoService>(Make<Videos>(), ServiceLifetime::App);
    Services::Register<IBannerService>(Make<Banner>(), ServiceLifetime::App);
    Start();
    EXPECT_TRUE(RunUntil([] { return hasBanner; }));
    EXPECT_FALSE(App::RunInBackground);
}

TEST_F(SessionTest, WhereTheGameBegins) {
    // Each case gives the saved city, the saved home city and the city where the game must begin.
    // Saved 95 with home 2 begins in city 2, since 95 is an island and city 2 exists. Saved 99 or
    // -3 begins in city 1 in spite of the same home, and so does 95 with home 77, which doesn't
    // exist.
    struct {
        int Saved, Home, Begins;
    } cases[] = {
        {1, 0, 1},
        {2, 2, 1}, // only islands remember where the player came from
        {99, 2, 1},
        {-3, 2, 1},
        {95, 2, 2},
        {90, 1, 1},
        {98, -1, 1},
        {95, 0, 1}, // there is no city 0
        {95, 77, 1},
    };

    for (const auto& [saved, home, begins] : cases) {
        // Format fills in only the numbered places, so the braces of the JSON itself stay as they
        // are.
        Start(Format(R"({"CityLoadState": {"ActiveCityIndex": {0}}, "RobberyMissionsState": {"HomeCityIndex": {1}}})", saved, home));
        ASSERT_TRUE(RunUntilSeen());
        EXPECT_EQ(ActiveCity(), begins) << saved << ", home " << home;
        EXPECT_EQ(Scenes::Active().Name(), Format("City_{0:00}_00", begins));
        App::Quit();
        App::HasEnded = false;
    }
}

TEST_F(SessionTest, ItsAuthorsMayStartInsideALevel) {
    SceneOperation level = Scenes::Load({.Path = "LevelScenes/City_02_00.txt"});
    RunUntil([&] { return level.IsDone(); });
    // Unlike in Start, EndsOthers is not set, so the level that is already open stays open beside
    // the boot scene.
    SceneOperation boot = Scenes::Load({.Path = "Boot.txt"});
    ASSERT_TRUE(RunUntil([&] { return boot.IsDone(); }) && RunUntilSeen());
    EXPECT_EQ(ActiveCity(), 2);
    // City 2 and its one part; the boot scene has gone again.
    EXPECT_EQ(Scenes::Open().size(), 2);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(SessionTest, ACityCanBeLeftReloadedAndComeBackTo) {
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& cities = Services::Get<CityLoadService>();
    // The cities played in turn are 2, 2, 1, 1 and 2, so both kinds of change follow each other in
    // either order.
    for (int city : {2, 0, 1, 0, 2}) { // 0: reload the same city
        // This reference doesn't keep the flow alive, so it turns empty when the old level's
        // services are destroyed.
        Ref<GameplayFlow> before = Services::Get<GameplayFlow>();
        auto& time = Services::Get<GameTimeService>();
        time.SetTimeScaleMode(TimeScaleMode::DeathSlow); // the level change must reset the time scale
        time.SetTimeFrozenImmediately(time, true);
        // Must be read before the change is ordered, because a reload is compared with the city
        // that was active until then.
        int expected = city == 0 ? ActiveCity() : city;
        city == 0 ? cities.ReloadAndRunActiveCity() : cities.ChangeAndRunCity(city);
        // Only a real change of city asks for the intro, and the request must be used up once the
        // new level is seen.
        EXPECT_EQ(cities.ShouldPresentCityIntro(), city != 0);
        ASSERT_TRUE(RunUntil([&] { return !before; }));
        EXPECT_TRUE(IsBlack());
        ASSERT_TRUE(RunUntilSeen());
        EXPECT_EQ(ActiveCity(), expected);
        EXPECT_EQ(Scenes::Active().Name(), Format("City_{0:00}_00", expected));
        // The main scene and its parts: 1 + 3 for city 1 and 1 + 1 for city 2.
        EXPECT_EQ(Scenes::Open().size(), expected == 1 ? 4 : 2);
        EXPECT_EQ(Clock::Scale(), 1);
        EXPECT_FALSE(cities.ShouldPresentCityIntro());
        EXPECT_FALSE(LoadingView().IsActiveSelf());
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(SessionTest, WhatAServiceOwnsTakesNoStepAfterItsLevel) {
    struct Holder : Owner, IService {
        Own<Owner> Member = Make<Owner>();
    };

    AddCity(1, 0);
    Boot();
    Services::Register<Holder>(Make<Holder>(), ServiceLifetime::Gameplay);
    int stepsWithoutService = 0;
    // The routine belongs to the member and not to the service, so it must end when the service
    // destroys what it owns. It counts the steps it takes while the service can't be found.
    Services::Get<Holder>().Member->StartRoutine([&]() -> Routine {
        for (;; co_await NextFrame()) stepsWithoutService += !Services::TryGet<Holder>();
    });
    Services::Get<CityLoadService>().ReloadAndRunActiveCity();
    Run(5);
    EXPECT_FALSE(Services::TryGet<Holder>());
    EXPECT_EQ(stepsWithoutService, 0);
}

TEST_F(SessionTest, OneChangeAtATime) {
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& cities = Services::Get<CityLoadService>();
    // Three orders come without a frame between them. The last one wins, so the game ends up in
    // city 1.
    cities.ChangeAndRunCity(2);
    cities.ReloadAndRunActiveCity();
    cities.ChangeAndRunCity(1);
    ASSERT_TRUE(RunUntil([] { return !Services::Get<SceneService>().IsChangingLevel(); }));
    ASSERT_TRUE(RunUntilSeen());
    EXPECT_EQ(Scenes::Active().Name(), "City_01_00");
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(SessionTest, ABrokenPartIsToldOnTheLoadingScreen) {
    // The loading screen must be up and hold a message that starts with the heading "Exception". A
    // message that is present but inactive doesn't count.
    auto seesError = [] {
        auto* message = LoadingView().GetObject().FindDown<UIPopUpMessage>(Inactive::Skip);
        return LoadingView().IsActiveSelf() && message &&
               message->GetObject().GetDown<Label>(Inactive::Skip).Text().starts_with("Exception\n");
    };
    // No component has this name, so the part can't be built. City 3 in the loop below was never
    // added at all.
    AddPart(2, 1, "{name: part, NoSuchThing: {}}");
    Start();
    ASSERT_TRUE(RunUntilSeen());
    for (int city : {2, 3}) { // broken; missing
        Services::Get<CityLoadService>().ChangeAndRunCity(city);
        EXPECT_TRUE(RunUntil(seesError));
        EXPECT_FALSE(Errors.empty());
        Errors.clear();
        Services::Get<CityLoadService>().ChangeAndRunCity(1); // another change still works
        ASSERT_TRUE(RunUntilSeen());
    }
    App::Quit();
    App::HasEnded = false;

    // The outer brace stays open, so the text can't be read. The part belongs to city 1, which
    // makes the boot itself fail and not a later change.
    AddPart(1, 2, "{name: part, SceneRootsProvider: {}");
    Start();
    EXPECT_TRUE(RunUntil(seesError));
    EXPECT_FALSE(App::RunInBackground);
}

TEST_F(SessionTest, AServiceThatCannotStartEndsTheLevelWithASentence) {
    // Makes the component known by name, as the level's text below refers to it.
    AddKinds<Component, BrokenService>();
    // Part 0 is the main scene of city 2, so this text takes the place of the one from SetUp. It
    // holds just enough for a level, with the failing service on the same object as the services'
    // initter.
    AddPart(2, 0, R"({name: level, SceneRootsProvider: {}, GameplayServicesInitter: {levelType: City, pack: level}, BrokenService: {},
        children: [{name: flow, GameplayFlowSceneSetup: {}}, {from: camera_rig}]}
        {name: ground} {name: spawn, PlayerRespawnPoint: {isDefault: true}})");
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& scenes = Services::Get<SceneService>();
    for (const char* hook : {"awake", "start"}) {
        BrokenService::Fails = hook;
        BrokenService::HooksAfterFailure = 0;
        Services::Get<CityLoadService>().ChangeAndRunCity(2);
        ASSERT_TRUE(RunUntil([&] { return scenes.HasFailed(); }));
        EXPECT_FALSE(Services::HasAny(ServiceLifetime::Gameplay));
        // Gives a service that was left behind the time to receive an update, which the counter
        // would show.
        Run(3);
        EXPECT_EQ(BrokenService::HooksAfterFailure, 0);
        auto* message = LoadingView().GetObject().FindDown<UIPopUpMessage>(Inactive::Skip);
        ASSERT_TRUE(LoadingView().IsActiveSelf() && message);
        // The sentence shown is the exception's own text, passed on unchanged.
        EXPECT_EQ(message->GetObject().GetDown<Label>(Inactive::Skip).Text(), "Exception\nIt broke");
        EXPECT_EQ(Errors.size(), 1);
        Errors.clear();
        Services::Get<CityLoadService>().ChangeAndRunCity(1);
        ASSERT_TRUE(RunUntilSeen());
        // The failure must not stick: a level that starts well clears it.
        EXPECT_FALSE(scenes.HasFailed());
    }
}

TEST_F(SessionTest, TheServicesStartInEveryOrderThatTheyAllow) {
    for (unsigned seed = 0; seed < 10; ++seed) {
        // Set before the boot, which is when the services are put in order. The seed is named in
        // the failure text, so a bad order can be repeated.
        NameOrder::ShuffleSeed = seed;
        Start();
        ASSERT_TRUE(RunUntilSeen());
        Run(5);
        EXPECT_THAT(Errors, testing::IsEmpty()) << "seed " << seed;
        Errors.clear();
        App::Quit();
        App::HasEnded = false;
    }
    // The seed is shared by the whole process, so later tests would run shuffled without this.
    NameOrder::ShuffleSeed.reset();
}

TEST_F(SessionTest, ACityLeadsToTheNextButNeverToAnIsland) {
    AddCity(90, 0);
    AddCity(91, 0);
    Start();
    ASSERT_TRUE(RunUntilSeen());
    // City 1 leads to 2. City 5 stays because 6 doesn't exist, 89 stays although 90 exists,
    // because that is an island, and 90 stays although 91 exists, as islands lead nowhere.
    for (auto [city, next] : {std::pair(90, 90), {89, 89}, {5, 5}, {1, 2}}) {
        Services::Get<GameStateService>().GetGameState().CityLoadState.ActiveCityIndex = city;
        Services::Get<CoroutineHost>().StartRoutine(Services::Get<IExitFlow>().RunRoutine());
        Run(1);
        EXPECT_EQ(ActiveCity(), next);
    }
}

TEST_F(SessionTest, SavesEveryMinuteAndWhenThePlayerLeaves) {
    // Names the files written since the last call and removes them, so each check sees only new
    // saves. Replacements under way are finished first, or a file could turn up after the look.
    auto takeSaved = [this] {
        std::vector<std::string> names;
        Files::FinishReplacing();
        for (const char* name : {"save.dat", "analytics_save.dat", "boot_save.dat"}) {
            if (std::filesystem::remove_all(Saves / name) > 0) names.emplace_back(name);
        }
        return names;
    };
    using testing::ElementsAre;
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& autoSave = Services::Get<AutoSaveService>();
    autoSave.SetEnabled(false);
    takeSaved();
    // 57 and 3 s make the full minute. With saving switched off, only the analytics and boot files
    // may appear then.
    Run(57);
    EXPECT_THAT(takeSaved(), testing::IsEmpty());
    Run(3);
    EXPECT_THAT(takeSaved(), ElementsAre("analytics_save.dat", "boot_save.dat"));

    autoSave.SetEnabled(true);
    App::Pause(true);
    EXPECT_THAT(takeSaved(), ElementsAre("save.dat", "analytics_save.dat", "boot_save.dat"));
    App::Pause(false);
    auto& time = Services::Get<GameTimeService>();
    time.SetTimeFrozenImmediately(time, true);
    // Longer than a minute, but time is frozen, so no save falls due.
    Run(70);
    EXPECT_THAT(takeSaved(), testing::IsEmpty());

    // A folder that isn't empty stands where the save should go, so that save fails with one
    // error. The other two files must still be written; the "save.dat" in the last check is the
    // folder itself.
    std::filesystem::create_directories(Saves / "save.dat" / "in the way");
    App::Quit();
    App::HasEnded = false;
    EXPECT_THAT(Errors, ElementsAre(testing::HasSubstr("Saving the game")));
    EXPECT_THAT(takeSaved(), ElementsAre("save.dat", "analytics_save.dat", "boot_save.dat"));
}

TEST_F(SessionTest, EachCityRemembersWhereThePlayerStood) {
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& player = Clone(Content::Get<Object>("citizen"), {{5, 0, 7}}).Get<Citizen>();
    player.Init();
    Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(player, UnitRole::Player, 100, {});
    auto& persistence = Services::Get<IPlayerPositionPersistence>();
    persistence.Init(player);
    auto& positions = Services::Get<GameStateService>().GetGameState().PlayerState.LatestCityPositions;
    // The player is saved at 5 and then at 8. At 11 the damage has killed the player, so the
    // position stays at 8.
    for (auto [x, damage, saved] : {std::tuple(5.0f, 0.0f, 5.0f), {8, 0, 8}, {11, 1000, 8}}) {
        player.GetObject().SetPosition({x, 0, 7});
        if (damage > 0) Services::Get<CharacterUnitService>().TakeDamage({.Receiver = player, .Damage = damage});
        persistence.PersistIfNeeded();
        EXPECT_NEAR(positions.Get(1).X, saved, 0.5f);
    }
}

TEST_F(SessionTest, PutAwayTheGameIsSavedAndStandsStill) {
    struct PutAway final : Window {
        Vector2 WholeSize() const override { return {1920, 1080}; }

        void SetMayDim(bool) override {}

        void Present() override {}

        bool WantsToClose() const override { return false; }

        bool IsShown() const override { return false; }

        bool IsPutAway() const override { return Left > 0; }

        // Each reading of the events brings the return closer: after the third, Left is 0 and the
        // window no longer counts as put away.
        void ReadEvents() override { --Left; }

        int Left = 3;
    };

    Start();
    ASSERT_TRUE(RunUntilSeen());
    int64_t frame = Clock::Frame();
    double before = Clock::RealTime(), back = 0;
    Owner listener;
    Services::Get<AppSessionService>().LatestAppPauseDurationUpdated.Subscribe(listener, [&](auto) { back = Clock::RealTime(); });
    Window::Use(std::make_unique<PutAway>());
    // This single call has to sit out the whole absence, and the frame counter may go up by only
    // one.
    App::RunFrame();
    EXPECT_FALSE(Window::Current().IsPutAway());
    EXPECT_NEAR(back - before, 2 / 60.0, 1e-6); // the frame's step, and one for the time away
    EXPECT_EQ(Clock::Frame(), frame + 1);
    EXPECT_TRUE(std::filesystem::exists(Saves / "boot_save.dat"));
}

TEST_F(SessionTest, KnowsHowLongThePlayerWasAway) {
    // 100 s after the pause in the saved game. The clock is set before the boot, which works out
    // the time away.
    Clock::SetDeviceUtc(TimestampToDateTimeOffset(1700000100));
    Start(R"({"AppSessionsState": {"LatestAppPauseTimestamp": 1700000000}})");
    auto& session = Services::Get<AppSessionService>();
    EXPECT_NEAR(session.GetLatestAppPauseDuration().count(), 100, 0.1);
    App::Pause(true);
    Run(30);
    App::Pause(false);
    EXPECT_NEAR(session.GetLatestAppPauseDuration().count(), 30, 1);

    Run(30);
    Services::ApplicationQuit(ServiceLifetime::App);
    // Quitting notes the current time as the start of the next absence.
    EXPECT_EQ(SavedGame().AppSessionsState.LatestAppPauseTimestamp, GetNowTimestamp(Services::Get<IClock>()));
}

TEST_F(SessionTest, AFadeTurnsBackHalfWay) {
    Start();
    ASSERT_TRUE(RunUntilSeen());
    auto& covers = Services::Get<LoadingViewService>();
    covers.SetBlackScreenActiveImmediately(true);
    covers.SetBlackScreenActiveAnimated(false);
    // The whole fade fits into the 1.1 s used below, so after 0.5 s it is still on its way when it
    // is turned round.
    Run(0.5f);
    covers.SetBlackScreenActiveAnimated(true);
    Run(2);
    EXPECT_TRUE(IsBlack());
    covers.SetBlackScreenActiveAnimated(false);
    Run(1.1f);
    EXPECT_FALSE(IsBlack());
}

TEST_F(SessionTest, TheFirstButtonCounts) {
    Start();
    ASSERT_TRUE(RunUntilSeen());
    Task<BootManualResult> choice = Services::Get<LoadingViewService>().GetLoadingPresenter().ChooseAsync({});
    std::vector<UIButton*> buttons;
    LoadingView().GetObject().FindAllDown(buttons, Inactive::Skip);
    // Both clicks come before any frame runs, so the second button is pressed while the choice may
    // not have been taken up yet. It must not replace the first.
    for (UIButton* button : {buttons.at(1), buttons.at(0)}) button->Click();
    ASSERT_TRUE(RunUntil([&] { return choice.IsDone(); }));
    // The result is read with co_await, which needs a coroutine. The task is already done at this
    // point.
    LoadingView().StartRoutine([&]() -> Routine { EXPECT_EQ(co_await choice, BootManualResult::SignInWithPlatform); });
}

} // namespace
