/*
 * Checks quest cars, characters, gates and single steps in a small city by moving or wrecking
 * things directly, running a few frames and reading back where the guidance leads. SetUp makes one
 * navigation layer, Guide, and the tests hand it to the services and steps they start, so that
 * LeadsTo can judge them all. StartStep builds a step from content text and calls Init and Start,
 * as no quest line does it here. The caller then owns the step and decides when to stop it.
 */
#include "support/CarStage.h"

#include "activities/travel/GoToPointByCarCore.h"
#include "core/geometry/VectorExtensions.h"
#include "core/time/GameTimeService.h"
#include "navigation/guidance/NavigationService.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/world/QuestFailQueryService.h"
#include "quests/world/QuestNpcService.h"
#include "quests/world/QuestTransportService.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "ui/overheads/OverheadWidgets.h"
#include "units/model/UnitService.h"
#include "world/utility/SceneObjectById.h"

namespace Vantor {
namespace {

class QuestWorldTest : public CarStage {
protected:
    static constexpr Vector3 Stand{0, 0, -8}, Goal{12, 0, -12};

    // The taxi's point lies at Stand, and tests take "leads to Stand" to mean "leads to the taxi's
    // point". The two have to be moved together.
    std::string MoreThings() const override {
        return R"({at: [0, 0, -8], QuestTransportSpawnPoint: {id: taxi, config: parked_car}},
            {at: [-12, 0, -8], QuestTransportSpawnPoint: {id: van, config: parked_van}},
            {at: [5, 0, 2], QuestNpcSpawnPoint: {id: bo, characterPrefab: bo}},
            {at: [8, 0, 2], QuestNpcSpawnPoint: {id: sam, characterPrefab: bo}},
            {name: sign, SceneObjectById: sign},
            {name: anchor, at: [0, 9, -9], CameraAnchor: roof},)";
    }

    void SetUp() override {
        CarStage::SetUp();
        Guide = Services::Get<NavigationService>().CreateLayer("test");
    }

    static QuestTransportService& QuestCars() { return Services::Get<QuestTransportService>(); }

    // Half a second is left for the car to appear. GetTransport throws when there is none, so a
    // failed request ends the test here.
    static Car& Request(const std::string& id) {
        QuestCars().EnablePoint(id, false, true);
        Run(0.5f);
        return QuestCars().GetTransport(id);
    }

    // The player is placed at the door before entering is forced, and the last short run lets
    // guidance and steps react to the new driver.
    static void GetIn(Car& car) {
        Put(car.Doors().GetDoor(false).EnterPoint->Position());
        Service().CarEnterer().ForceEnterCar(car);
        ASSERT_TRUE(RunUntil([&] { return Seats().HasDriver(car, Me()); }, 5));
        Run(0.1f);
    }

    static void Wreck(Car& car) { Services::Get<UnitService>().TakeDamage({.Receiver = car, .Damage = 1000}); }

    std::vector<Vector3> Targets() const {
        std::vector<Vector3> points;
        Services::Get<NavigationService>().GetNavigationTargetPoints(Guide, points);
        return points;
    }

    // Demands exactly one target, so a marking left behind fails too. Heights are ignored.
    bool LeadsTo(Vector3 place) const { return Targets().size() == 1 && Distance(ToXZ(Targets()[0]), ToXZ(place)) < 0.5f; }

    Own<ISegment> StartStep(const std::string& step) {
        // Each step gets a chapter id of its own, so one test can start several.
        std::string id = "steps_" + std::to_string(++_steps);
        EXPECT_THAT(
            Content::Read(id + ".txt", "Chapter {Id: " + id + ", Quests: [{Segments: [" + step + "]}]}").Texts(), testing::IsEmpty());
        Own<ISegment> made = SegmentFactory::Create(Content::Get<ChapterConfig>(id).Quests[0].Segments[0], {.Layer = Guide});
        made->Init();
        made->Start();
        return made;
    }

    NavigationLayer Guide;

private:
    int _steps = 0;
};

// While the car exists the guidance follows it, and without one it falls back to the spawn point.
TEST_F(QuestWorldTest, GuidanceHopsBetweenThePointAndItsCars) {
    QuestCars().EnableAttraction("taxi", Guide, NavigationType::QuestLine);
    EXPECT_TRUE(LeadsTo(Stand));
    Car& car = Request("taxi");
    car.BaseTransform().SetPosition(Goal);
    Run(0.1f);
    EXPECT_TRUE(LeadsTo(Goal));

    Wreck(car);
    Run(0.1f);
    EXPECT_TRUE(LeadsTo(Stand));
    // GetTransport throws without a car where TryGetTransport returns null. The point then makes a
    // new car by itself within six seconds.
    EXPECT_THROW(QuestCars().GetTransport("taxi"), OutOfRange);
    EXPECT_EQ(Services::Get<QuestFailQueryService>().ShouldFailCar(Me(), &car), FailReason::LooseCar);
    ASSERT_TRUE(RunUntil([] { return QuestCars().TryGetTransport("taxi") != nullptr; }, 6));

    Car& next = QuestCars().GetTransport("taxi");
    next.BaseTransform().SetPosition(Goal + WorldUp * 3);
    EXPECT_TRUE(LeadsTo(Goal));
    std::vector<QuestTransportSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Skip);
    // Goes over each point found, including the van's, whose car was never requested.
    for (QuestTransportSpawnPoint* point : points) QuestCars().DestroyCar(*point);
    EXPECT_TRUE(LeadsTo(Stand) && !QuestCars().TryGetTransport("taxi"));
    QuestCars().DisableAttraction("taxi");
    EXPECT_THAT(Targets(), testing::IsEmpty());
}

TEST_F(QuestWorldTest, ARequestKeepsItsFirstFlagsAndAReleasedCarStaysNearThePlayer) {
    // The first request asks for a delivery car. Request then enables the same point without that
    // flag, and the car must still be one.
    QuestCars().EnablePoint("taxi", true, true);
    Car& car = Request("taxi");
    EXPECT_TRUE(Cars().IsDelivery(car));
    QuestCars().DisablePoint("taxi", false, false);
    Run(0.2f);
    EXPECT_FALSE(QuestCars().TryGetTransport("taxi") || Cars().IsAvailableToSeat(car));
    EXPECT_TRUE(QuestCars().IsQuestCar(car));
    // Up to here the released car was kept because the player stood near. This spot is 20 units
    // from its stand, and the car stops being a quest car.
    Put({0, 0, 12});
    EXPECT_FALSE(QuestCars().IsQuestCar(car));
}

TEST_F(QuestWorldTest, ACarLeftOnItsRoofIsReplaced) {
    Car& car = Request("taxi");
    GetIn(car);
    car.BaseTransform().SetPose({Goal + WorldUp * 2, FromEuler({0, 0, 180})});
    Run(3);
    EXPECT_EQ(QuestCars().TryGetTransport("taxi"), &car); // its driver can still right it
    // With nobody inside, the overturned car is given up and a usable one takes its place.
    Seats().ExitInstant(Me());
    Run(6);
    EXPECT_FALSE(Services::Get<QuestFailQueryService>().ShouldFailQuestCar(Me(), QuestCars().TryGetTransport("taxi")));
}

TEST_F(QuestWorldTest, ACircleIsClearedOfAllCarsButOneUntilTheyMayReturn) {
    constexpr Vector3 vanStand{-12, 0, -8};
    Request("taxi"), Request("van").BaseTransform().SetPosition(Goal);
    QuestCars().EnableAttraction("van", Guide, NavigationType::LocalQuest);
    // The circle of 30 also takes in Goal, less than 13 units from its centre, where the van was
    // put. The taxi is spared by its id.
    QuestCars().DestroyTransportInCircle(Stand, 30, "taxi");
    // Six seconds is as long as a wrecked car is given to come back, so the van's absence shows
    // that its return is really held off.
    Run(6);
    EXPECT_TRUE(QuestCars().TryGetTransport("taxi"));
    EXPECT_FALSE(QuestCars().TryGetTransport("van"));
    EXPECT_TRUE(LeadsTo(vanStand)); // its quest still waits for the player

    QuestCars().ReturnClearedCars();
    Run(0.5f);
    ASSERT_TRUE(QuestCars().TryGetTransport("van"));
    EXPECT_TRUE(LeadsTo(vanStand));

    QuestCars().DestroyTransportInCircle(Stand, 30, "taxi");
    QuestCars().DisablePoint("van", false, true); // its quest ends meanwhile
    // The van's point was disabled after the clearing, so the return must not bring back a car
    // that nobody asks for any more.
    QuestCars().ReturnClearedCars();
    Run(0.5f);
    EXPECT_FALSE(QuestCars().TryGetTransport("van"));
}

TEST_F(QuestWorldTest, AGateIsWideFlatAndTurnedOnlyByItsYaw) {
    Car& car = Spawn();
    // Pitch 25 and roll 10 must have no effect; the offsets below are turned by the yaw of 60
    // alone.
    GoToPointCore gate(Guide, NavigationType::LocalRace, Field, FromEuler({25, 60, 10}));
    const std::pair<Vector3, bool> cases[] = {
        {{6.9f, 0, 0.4f}, true}, {{7.1f, 0, 0}, false}, {{0, 0, 0.6f}, false}, {{-6, 6.9f, -0.4f}, true}};
    for (auto [offset, isReached] : cases) {
        car.BaseTransform().SetPosition(Field + FromEuler({0, 60, 0}) * offset);
        EXPECT_EQ(gate.IsPointReached(car), isReached) << offset.x << " " << offset.z;
    }
}

TEST_F(QuestWorldTest, AGateCannotBeJumpedInOneLongFrame) {
    Quaternion turn = FromEuler({0, 60, 0});
    GoToPointCore gate(Guide, NavigationType::LocalRace, Field, turn);
    auto passes = [&](Vector3 from, Vector3 to) { return gate.IsGatePassed(Field + turn * from, Field + turn * to); };
    // Ends outside the gate at x 7.5, but at z 0 the path has covered two fifths of its way and
    // stands at x 6.6, within the 7 units. The crossing counts, not the end.
    EXPECT_TRUE(passes({6, 0, -2}, {7.5f, 0, 3}));
    EXPECT_FALSE(passes({8, 0, -2}, {8, 0, 3})); // beside it
    EXPECT_FALSE(passes({0, 0, -5}, {0, 0, -0.6f})); // short of it
}

TEST_F(QuestWorldTest, EachMarkingOfAPointReplacesTheLast) {
    GoToPointCore point(Guide, NavigationType::LocalRace, Goal);
    // Nothing is stopped between the starts, so a marking that did not replace the last would
    // leave two targets and fail LeadsTo.
    for (auto start :
        {&GoToPointCore::StartAreaWalk, &GoToPointCore::StartObjectWalk, &GoToPointCore::StartDrive, &GoToPointCore::StartRace}) {
        (point.*start)();
        Run(0.2f);
        EXPECT_TRUE(LeadsTo(Goal));
    }
    point.Complete();
    point.Stop();
    Run(1);
    EXPECT_THAT(Targets(), testing::IsEmpty());
}

// Nothing in the stage is called far. Each step has to complete without its object, or the quest
// would wait for ever.
TEST_F(QuestWorldTest, StepsForPlacesThatAreNotLoadedDoNotEndTheQuest) {
    for (const char* kind : {"ActivateHomeFx far", "SetHomeState far", "SetOpenedDoorEntrance far", "NpcPresentation far",
             "UnlockWorldBlocker far", "CameraFlight far", "SetEnabledTransportSpawn {Id: far, Enabled: true}"}) {
        auto step = StartStep(kind);
        EXPECT_TRUE(RunUntil([&] { return step->GetStatus() == QuestStatus::Completed; }, 3)) << kind;
        step->Stop();
    }
}

TEST_F(QuestWorldTest, ADriveCountsOnlyWithThePlayerInsideAndItsExitOutlivesIt) {
    Car& car = Request("taxi");
    auto drive = Make<GoToPointByCarCore>(car, Guide, NavigationType::QuestLine, Goal, Quaternion(), true);
    drive->StartRoutine(drive->GoToRoutine());
    // The car stands at the goal without the player, which must not complete the drive.
    car.BaseTransform().SetPosition(Goal);
    Run(0.3f);
    EXPECT_EQ(drive->ResultStatus, QuestStatus::Standby);
    car.BaseTransform().SetPosition(Stand);
    Run(0.3f);
    // On foot the guidance leads to the car wherever it stands, and turns to the goal once the
    // player is inside.
    EXPECT_TRUE(LeadsTo(Stand));

    GetIn(car);
    EXPECT_EQ(drive->ResultStatus, QuestStatus::Running);
    EXPECT_TRUE(LeadsTo(Goal));
    car.BaseTransform().SetPose({Goal + WorldUp * 1.5f, FromEuler({0, 0, 180})}); // the exit from an overturned car has no animation
    ASSERT_TRUE(RunUntil([&] { return drive->ResultStatus == QuestStatus::Completed; }, 1));
    // Destroys the drive while the player may still be getting out, so the exit must not depend on
    // it.
    drive.reset();
    EXPECT_TRUE(RunUntil([] { return !Seats().HasTransport(Me()); }, 3));
    EXPECT_THAT(Targets(), testing::IsEmpty());
}

TEST_F(QuestWorldTest, ADriveFailsWithItsCarAndStartsAgainWithTheNext) {
    auto step = StartStep("GoToPointByCar {Id: taxi, Position: [12, 0, -12]}");
    Wreck(Request("taxi"));
    EXPECT_TRUE(RunUntil([&] { return step->GetStatus() == QuestStatus::Failed; }, 1));
    step->Stop();
    EXPECT_THAT(Targets(), testing::IsEmpty());

    // The same object is started again, as a quest does after a failure. With the wreck gone it
    // waits and leads to the spawn point.
    step->Start();
    EXPECT_EQ(step->GetStatus(), QuestStatus::Standby);
    EXPECT_TRUE(LeadsTo(Stand));
    step->Stop();
}

TEST_F(QuestWorldTest, ADriveToAPlaceTakesItsOwnCarAndLeadsAWalkerBackToIt) {
    Car& taxi = Request("taxi");
    auto step = StartStep("GoToPointByCar {Id: taxi, Position: [12, 0, -12]}");
    Run(0.2f);
    EXPECT_TRUE(LeadsTo(Stand));
    GetIn(taxi);
    EXPECT_EQ(step->GetStatus(), QuestStatus::Running);
    EXPECT_TRUE(LeadsTo(Goal));
    taxi.BaseTransform().SetPosition(Goal);
    EXPECT_TRUE(RunUntil([&] { return step->GetStatus() == QuestStatus::Completed; }, 1));
    step->Stop();
}

TEST_F(QuestWorldTest, AJobSeatsThePlayerAndLaterStopsTheCarHard) {
    auto sit = Make<SitInQuestCarStep>(Guide, NavigationType::LocalQuest);
    auto drive = Make<GoToPointByQuestCarCore>("taxi", Guide, NavigationType::LocalQuest, Goal, Quaternion(), false);
    // No test line requests the taxi; waiting for the player turns its point on, which is why
    // GetTransport finds a car below.
    RoutineHandle waiting = sit->StartRoutine(sit->WaitTillPlayerSitQuestCar("taxi", false, true));
    Run(0.5f);
    EXPECT_TRUE(LeadsTo(Stand));
    Car& car = QuestCars().GetTransport("taxi");
    GetIn(car);
    EXPECT_TRUE(!waiting.IsRunning() && sit->QuestCar.Get() == &car && Targets().empty());

    car.SetVelocity({0, 0, 8});
    RoutineHandle stopping = drive->StartRoutine(drive->HardStopCarAndExit(false));
    EXPECT_TRUE(RunUntil([&] { return !stopping.IsRunning(); }, 3));
    EXPECT_FALSE(Seats().HasTransport(Me()));
    // At speed 8 the car would roll on for several units, so staying within one unit shows that it
    // was really braked.
    EXPECT_LT(Distance(car.GetPosition(), Stand), 1);
}

TEST_F(QuestWorldTest, ParallelAndDelayedStepsCompleteAtOnceAndGoOnAlone) {
    std::vector<SceneObjectById*> signs;
    Scenes::FindAll(signs, Inactive::Include);
    SceneObjectById& sign = *signs.at(0);
    // Both steps report completion right after their start and are then stopped and destroyed,
    // while the flight and the delayed switch must carry on.
    for (const char* kind : {"CameraFlight {CameraAnchorId: roof, LookTime: 1, InParallel: true}",
             "SetQuestSceneObjectActivity {ActivateObjectId: sign, Active: true, Delay: 2}"}) {
        auto step = StartStep(kind);
        EXPECT_EQ(step->GetStatus(), QuestStatus::Completed) << kind;
        step->Stop();
    }
    Run(1.5f);
    // After 1.5 seconds the delay of 2 has not passed and the flight still holds the player. After
    // 3 seconds both are over.
    EXPECT_FALSE(sign.IsActiveSelf() || Service().Movement().IsEnabled());
    Run(1.5f);
    EXPECT_TRUE(sign.IsActiveSelf() && Service().Movement().IsEnabled());
}

TEST_F(QuestWorldTest, TheDrivingLessonHoldsThePlayerOnlyInItsOwnCar) {
    auto step = StartStep("CarTutorial taxi");
    // The lesson is stopped at once, yet its hold remains until the player has driven the taxi.
    // GetIn forces its way past the ban on entering.
    step->Stop();
    EXPECT_TRUE(Service().CarEnterer().EnteringForbidden.Any());
    Car& taxi = Request("taxi");
    // The van is not the lesson's car, so the player may leave it freely.
    GetIn(Request("van"));
    EXPECT_TRUE(Service().IsTransportExitAllowed());
    Seats().ExitInstant(Me());

    GetIn(taxi);
    Run(2);
    EXPECT_FALSE(Service().IsTransportExitAllowed());
    // Two seconds of driving end the lesson, and the exit opens again.
    Hold({0, 0.3f}, 2);
    EXPECT_TRUE(Service().IsTransportExitAllowed());
}

TEST_F(QuestWorldTest, ABubbleGoesWithTheCharacterThatCarriesIt) {
    auto& npcs = Services::Get<QuestNpcService>();
    auto hasBubble = [] {
        std::vector<UICharacterSpeechOverhead*> bubbles;
        Scenes::FindAll(bubbles, Inactive::Include);
        return !bubbles.empty();
    };
    npcs.ShowTextOnSpawnPoint("bo", 2, "ANYONE?", true); // on an anchor of its own
    npcs.EnablePointById("bo");
    Ref<Character> bo = npcs.TryGetCharacter("bo");
    // Enabling a point twice must not replace the character that already stands there.
    npcs.EnablePointById("bo");
    EXPECT_EQ(npcs.TryGetCharacter("bo"), bo.Get());
    npcs.DisablePointById("bo");
    Run(0.1f);
    // The bubble was shown before the character came and hangs on its own anchor, so it outlives
    // him. The next one is shown while he stands there and goes with him.
    EXPECT_TRUE(!bo && hasBubble());

    npcs.EnablePointById("bo");
    npcs.ShowTextOnSpawnPoint("bo", 2, "HELLO", true);
    npcs.DisablePointById("bo");
    Run(1);
    EXPECT_FALSE(hasBubble());
}

TEST_F(QuestWorldTest, AStoppedPresentationOrFlightGivesEverythingBack) {
    auto& camera = Services::Get<CameraMover>();
    camera.ForceIntro = false;
    for (const char* kind :
        {"NpcPresentation bo", "CameraFlight {CameraAnchorId: roof, LookTime: 2}", "SetQuestSceneObjectActivity {CameraAnchorId: roof}"})
        for (float seconds : {0.5f, 1.2f}) {
            auto step = StartStep(kind);
            Run(seconds);
            EXPECT_FALSE(Service().Movement().IsEnabled()) << kind;
            step->Stop();
            step.reset();
            // The camera gets time to travel back before everything is checked.
            Run(4);
            EXPECT_TRUE(Service().Movement().IsEnabled() && Me().IsActiveInTree() && camera.IsCameraIntroFinished()) << kind;
            EXPECT_FALSE(Services::Get<QuestNpcService>().IsPresentationPlaying());
            EXPECT_EQ(Services::Get<GameTimeService>().CalculateTimeScale(), 1);
        }
}

} // namespace
} // namespace Vantor
