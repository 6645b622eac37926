/*
 * Plays the real city from a saved game and checks its citizens, traffic, lights, minimap and
 * character pool. SetUp installs the save, boots, places the player and lets some seconds pass, so
 * that people and cars are there when a test begins. Tests find them through the maps of the two
 * traffic services, keyed by spawn point for citizens and by car for traffic. Entries come and go
 * while time runs, so after each run a test has to ask again whether its entry still exists.
 * TearDown also fails a test for errors gathered on the way.
 */
#include "bandits/spawning/CharacterPool.h"
#include "cameras/rig/CameraMover.h"
#include "city_life/driving/TrafficLightService.h"
#include "city_life/population/TrafficNpcService.h"
#include "city_life/population/TrafficTransportService.h"
#include "core/persistence/StateServices.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/sound/Sound.h"
#include "platform/view/Environment.h"
#include "playtest/words/PlayerWords.h"
#include "support/Stage.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterFace.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/day_night/DayNightCycle.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// The shipped city, with the player beside the western crossroads.
class StreetTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        // The save has to be in place before Boot, which starts the game from it.
        std::filesystem::copy_file("content/saves/free.json", Saves / "save.dat", std::filesystem::copy_options::overwrite_existing);
        Boot();
        PutPlayer({-66, 13});
        // Gives the traffic services time to fill the spawn points around the player; the tests
        // look up citizens right after this.
        Run(3);
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    static const TrafficNpcService::Contexts& Citizens() { return Services::Get<TrafficNpcService>().Citizens(); }

    static TrafficTransportService& Traffic() { return Services::Get<TrafficTransportService>(); }

    // Returns the spawn point and not the character, because the point remains when its citizen is
    // removed or replaced. Citizens of the other kind count as 1000 m away, so they lose against a
    // matching one nearby. The map must not be empty.
    static Ref<CitizenSpawnPoint> Nearest(bool walks) {
        return std::ranges::min_element(Citizens(), {}, [&](const auto& entry) {
            return entry.Value.Behaviour->IsWalking() == walks ? Distance(entry.Value.Character->Position(), ThePlayer().Position()) : 1000;
        })->Key;
    }

    static void Hurt(Character& citizen, float damage, IUnitView* source) {
        Services::Get<UnitService>().TakeDamage({source, citizen, damage, DamageType::Melee, {}});
    }
};

TEST_F(StreetTest, AHurtCitizenFleesAndReturnsToItsPlace) {
    PutPlayer({-64, 10.8f}); // whoever is near flees from the street
    Run(1);
    Ref<CitizenSpawnPoint> point = Nearest(false);
    const auto& citizen = Citizens().Get(point);
    auto away = [&] { return Distance(citizen.Character->GetObject().Position(), point->GetObject().Position()); };
    Hurt(*citizen.Character, 1, nullptr); // without a threat the shock just passes
    Run(1);
    EXPECT_FALSE(citizen.Behaviour->IsPanicking());

    Hurt(*citizen.Character, 1, &ThePlayer());
    // The flight does not start at once: after 0.4 s the citizen is still within 0.3 m of its
    // point, and after 3 s in all it is more than 6 m away.
    Run(0.4f);
    EXPECT_LT(away(), 0.3f);
    Run(2.6f);
    EXPECT_GT(away(), 6);
    PutPlayer({-56, 13}); // keeps it in range
    // Contains is asked first, because away() reads the citizen's entry and must not be called
    // once that is gone.
    ASSERT_TRUE(RunUntil([&] { return !Citizens().Contains(point) || away() < 0.05f; }, 30));
    ASSERT_TRUE(Citizens().Contains(point));
    EXPECT_FALSE(citizen.Behaviour->IsPanicking());
}

TEST_F(StreetTest, AKilledCitizenIsReplacedOutOfSight) {
    Ref<CitizenSpawnPoint> point = Nearest(true);
    Hurt(*Citizens().Get(point).Character, 1000, &ThePlayer());
    ASSERT_TRUE(RunUntil([&] { return !Citizens().Contains(point); }, 10));
    // The point has to stay empty for a while, so a new citizen does not appear beside the body at
    // once.
    Run(2.9f);
    EXPECT_FALSE(Citizens().Contains(point));
    PutPlayer({-44, 13}); // from the corner its whole walk is in view
    ASSERT_TRUE(RunUntil([&] { return Citizens().Contains(point); }, 70));
    // Looked up anew, since the entry now belongs to the replacement and not to the one who was
    // killed.
    Character& citizen = *Citizens().Get(point).Character;
    EXPECT_FALSE(Services::Get<UpdatesCullingService>().IsVisibleToCameraByAngle(citizen.GetObject().Position()));
    Vector3 start = citizen.Position();
    EXPECT_TRUE(RunUntil([&] { return !Citizens().Contains(point) || Distance(citizen.Position(), start) > 2; }, 15));
}

TEST_F(StreetTest, EveryDeadCitizenPays) {
    int before = SavedGame().ResourcesState.GetResource(ResourceType::Dollar);
    // Without a source, so the money does not depend on the player having struck the blow.
    Hurt(*Citizens().Get(Nearest(true)).Character, 1000, nullptr);
    Run(6);
    EXPECT_GT(SavedGame().ResourcesState.GetResource(ResourceType::Dollar), before);
}

TEST_F(StreetTest, ACulledCitizenWalksOnUnseen) {
    // Looks for a walker on the straight stretch along x, at z of about 7.35. There the way walked
    // shows in x alone, which makes the position after the absence easy to predict.
    auto onStraight = std::ranges::find_if(Citizens(), [](const auto& entry) {
        Vector3 place = entry.Value.Character->Position();
        return entry.Key->CanJumpAway() && entry.Value.Behaviour->IsWalking() && std::abs(place.z - 7.35f) < 0.4f && place.x > -67 &&
               place.x < -45;
    });
    ASSERT_NE(onStraight, Citizens().end());
    Ref<CitizenSpawnPoint> point = onStraight->Key;
    // Kept as a number, because the character itself is taken away while the player is gone.
    float x = onStraight->Value.Character->Position().x;
    double left = Clock::Time();
    PutPlayer({100, 48}); // its whole part goes off
    Run(8);
    EXPECT_FALSE(Citizens().Contains(point));
    PutPlayer({-60, 13});
    ASSERT_TRUE(RunUntil([&] { return Citizens().Contains(point); }, 5));
    // The walk goes on by the clock: with a speed of 1.5 and 10 s of absence, the citizen has to
    // return 15 m further along.
    EXPECT_NEAR(Citizens().Get(point).Character->Position().x, x + point->WalkSpeed() * (Clock::Time() - left), 1.5f);
}

TEST_F(StreetTest, ALightStopsOnlyItsOwnDirectionAndSurvivesBeingSwitchedOff) {
    auto& lights = Services::Get<TrafficLightService>();
    // A yaw of 0 looks north and 270 looks west, so each of the two places below is asked about in
    // the direction that leads towards the crossing.
    auto stops = [&](Vector3 place, float yaw) { return lights.IsProhibited(place, AngleAxis(yaw, WorldUp) * Vector3(0, 0, 1)); };
    const Vector3 south(-81, 0, -20), east(-62, 0, 3);
    // Waits for a known phase first, red for the south and green for the east, since the lights
    // have been running for an unknown time.
    ASSERT_TRUE(RunUntil([&] { return stops(south, 0) && !stops(east, 270); }, 30));
    // Height does not matter, and a heading 40 degrees off still belongs to this light. At 50
    // degrees, in the opposite direction or 10 m further on, it no longer stops anyone.
    EXPECT_TRUE(stops(south + WorldUp * 20, 40));
    EXPECT_FALSE(stops(south, 50));
    EXPECT_FALSE(stops(south, 180));
    EXPECT_FALSE(stops({-81, 0, -10}, 0));

    std::vector<TrafficLightCross*> crossings;
    Scenes::FindAll(crossings, Inactive::Skip);
    crossings.at(0)->SetActive(false);
    Run(1);
    crossings[0]->SetActive(true);
    // After being switched on again the light must still change, here until the east has red.
    ASSERT_TRUE(RunUntil([&] { return stops(east, 270); }, 11));
    // For about 2 s after the change both directions are stopped: at 1.9 s the south still waits,
    // at 2.1 s it may go.
    Run(1.9f);
    EXPECT_TRUE(stops(south, 0)); // the pause
    Run(0.2f);
    EXPECT_FALSE(stops(south, 0));
}

TEST_F(StreetTest, APointThatIsSwitchedOffTakesCarAndDriverAlong) {
    // Searches again at each call, because cars are added and removed while time runs and an old
    // iterator could be invalid.
    auto find = [] { return std::ranges::find_if(Traffic().Cars(), [](const auto& entry) { return entry.Value.Driver.has_value(); }); };
    ASSERT_TRUE(RunUntil([&] { return find() != Traffic().Cars().end(); }, 10));
    // Car, driver and id are taken out first, as the entry disappears when the point is switched
    // off.
    Ref<Car> car = find()->Key;
    Ref<Character> driver = find()->Value.Driver->Character;
    const std::string ids[] = {*find()->Value.Point->TryGetId()};
    Traffic().SetActiveTransportPoints(ids, false);
    EXPECT_FALSE(Traffic().TryGetSpawnPoint(*car));
    EXPECT_FALSE(driver->IsActiveInTree());
    EXPECT_FALSE(Services::Get<CharacterTransportService>().HasSeatedCharacter(*car));
    Traffic().SetActiveTransportPoints(ids, true);

    Run(5);
    // The circle is wide enough to take in all traffic. The second of running afterwards lets late
    // errors show, which TearDown would then report.
    Traffic().DestroyTransportInCircle({}, 1000);
    EXPECT_TRUE(Traffic().Cars().empty());
    Run(1);
}

TEST_F(StreetTest, AFaceShowsWhatHappensToItsOwner) {
    const auto& citizen = Citizens().Get(Nearest(false));
    Character& character = *citizen.Character;
    // The expression can be read from the name of the mesh that the face currently uses.
    auto look = [&] { return character.Get<CharacterFace>()->GetObject().Get<MeshRenderer>().GetMesh()->Name; };
    Hurt(character, 1, &ThePlayer());
    Run(1);
    EXPECT_THAT(look(), testing::HasSubstr("_afraid"));
    Hurt(character, 1000, &ThePlayer());
    Run(1.5f);
    EXPECT_THAT(look(), testing::HasSubstr("_asleep"));
}

TEST_F(StreetTest, ACitizenJumpsOutOfACarsWay) {
    // One run for each side of the car's middle line, because the citizen has to leave on the side
    // where it already stands.
    for (float side : {-0.4f, 0.4f}) {
        // Clears the road, so no other car can set off the jump or block the way.
        Traffic().DestroyTransportInCircle({}, 1000);
        Character& character =
            Services::Get<CharacterPool>().Pop(Content::Get<Character>("townsman"), {-45, 0, side}, AngleAxis(270, WorldUp));
        // Built by hand and not by the traffic service, so the test itself has to call Init, allow
        // the jump and start the behaviour, and stop it at the end.
        auto citizen = Make<CitizenNpcBehaviour>(character, Content::Only<NpcConfig>().CitizenConfig, &Object::Create("point"));
        citizen->Init();
        citizen->SetJumpAway(true);
        citizen->Run();
        auto& transport = Services::Get<TransportService>();
        Car& car = transport.InstantiateTransport(
            {.Prefab = &Content::Get<Car>("car_small"), .Position = {-65, 0, 0}, .Rotation = AngleAxis(90, WorldUp)});
        ASSERT_TRUE(RunUntil(
            [&] {
                // Set again at every check, so the car keeps its speed until it is 2 m short of
                // the citizen at x -45.
                car.SetVelocity({14, 0, 0});
                return car.GetPosition().x > -47;
            },
            3));
        EXPECT_TRUE(citizen->IsJumpingAway());
        // Dividing by the signed side covers both runs with one test: 2.4 / 0.4 and -2.4 / -0.4
        // are both 6. The limit of 5 therefore means more than 2 m from the middle.
        EXPECT_GT(character.Position().z / side, 5); // clear of the car, on the side where it stood
        transport.DestroyCar(car);
        // The behaviour has to let go of the character before the pool may hand it to someone
        // else.
        citizen->Stop();
        Services::Get<CharacterPool>().Push(character);
        Run(0.1f);
    }
}

// Its driver may be waiting for the walker, and both would stand there for ever.
TEST_F(StreetTest, AWalkerTurnsBackBeforeACarThatStays) {
    const Object& walker = Citizens().Get(Nearest(true)).Character->GetObject();
    // Copied before time runs, because the walker's own direction changes when it turns back.
    Vector3 ahead = walker.Forward();
    // The van stands 4 m ahead and across the way, so its long side blocks the walker.
    Car& car = Services::Get<TransportService>().InstantiateTransport(
        {&Content::Get<Car>("car_van"), walker.Position() + ahead * 4, LookRotation(Cross(WorldUp, ahead))});
    car.NavMeshObstacle()->SetEnabled(false); // else the walker's path leads around it
    Run(5);
    // First the walker must have come closer than the 4 m it started with, then it must gain 3 m.
    // Together this shows that it walked up and turned back.
    float before = Distance(walker.Position(), car.GetPosition());
    EXPECT_LT(before, 4);
    EXPECT_TRUE(RunUntil([&] { return Distance(walker.Position(), car.GetPosition()) > before + 3; }, 12));
}

TEST_F(StreetTest, AStolenCarOutlivesItsPartAndStillExplodes) {
    auto find = [] { return std::ranges::find_if(Traffic().Cars(), [](const auto& entry) { return entry.Value.Driver.has_value(); }); };
    ASSERT_TRUE(RunUntil([&] { return find() != Traffic().Cars().end(); }, 10));
    Car& car = *find()->Key;
    // Noted while the car is still traffic, since the part must be switched off after the player
    // has taken the seat.
    Scene part = find()->Value.Point->GetObject().GetScene();
    auto& seats = Services::Get<CharacterTransportService>();
    // The driver has to leave first, so that the seat is free for the player.
    seats.ExitInstant(*seats.TryGetDriver(car));
    seats.EnterInstant(car, ThePlayer(), true, false);
    // Switching the part off and on must spare a car that the player is using, with the player
    // still in it.
    Traffic().SetSceneActive(part, false);
    Traffic().SetSceneActive(part, true);
    Run(1);
    ASSERT_TRUE(seats.HasTransport(ThePlayer(), car));
    EXPECT_TRUE(Traffic().TryGetSpawnPoint(car)); // so it can be entered again

    Services::Get<UnitService>().TakeDamage({nullptr, car, 1000, DamageType::Instant, {}});
    Run(0.2f);
    EXPECT_FALSE(seats.HasTransport(ThePlayer()));
    EXPECT_FALSE(Traffic().TryGetSpawnPoint(car));
}

TEST_F(StreetTest, TheMinimapDoesNotDrawTheCityAgain) {
    auto calls = [&](bool withMinimap) {
        Services::Get<CameraMover>().SetMinimapActive(withMinimap);
        App::RunFrame();
        Drawing::SaveScreenshot(Saves / "picture.png");
        return Drawing::Calls();
    };
    // With time standing still both pictures show the same scene, so the difference in draw calls
    // comes from the minimap alone.
    Clock::SetScale(0);
    // Each call sets the minimap itself, so it does not matter which of the two is evaluated
    // first.
    int extra = calls(true) - calls(false);
    RecordProperty("calls", extra);
    // At least 1 proves that the minimap is drawn, and the upper limit of 10 leaves no room for
    // the city being drawn a second time.
    EXPECT_THAT(extra, testing::AllOf(testing::Ge(1), testing::Le(10)));
}

TEST_F(StreetTest, ThePoolHandsOutEachCharacterOnce) {
    auto& pool = Services::Get<CharacterPool>();
    const auto& prefab = Content::Get<Character>("passenger");
    Character& first = pool.Pop(prefab, {-60, 0, 20}, {});
    pool.Push(first);
    // A second return must change nothing, or the two Pop calls below would both receive this
    // character. The player, who never came from the pool, must not be taken in either.
    pool.Push(first);
    pool.Push(ThePlayer());
    EXPECT_TRUE(ThePlayer().IsActiveInTree());
    EXPECT_EQ(&pool.Pop(prefab, {-70, 0, 8}, {}), &first);
    EXPECT_TRUE(first.IsActiveInTree());
    EXPECT_NEAR(first.Position().x, -70, 0.2f);
    EXPECT_NE(&pool.Pop(prefab, {-72, 0, 8}, {}), &first);
}

TEST_F(StreetTest, APersonWhoIsBumpedIntoWhileStandingSoonStandsAgain) {
    for (const char* kind : {"passenger", "citizen"}) {
        Character& person = Services::Get<CharacterPool>().Pop(Content::Get<Character>(kind), {-60, 0, 20}, {});
        // Without its agent the person has only the physics body, whose push has to die away
        // within a second.
        person.Agent()->SetEnabled(false);
        person.PhysicsBody()->SetVelocity({0, 0, -2});
        Run(1);
        EXPECT_LT(person.PhysicsBody()->Velocity().Length(), 0.1f) << kind;
        Services::Get<CharacterPool>().Push(person);
    }
}

} // namespace Vantor
