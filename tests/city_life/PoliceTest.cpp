/*
 * Checks what raises the police alarm and what ends it. The fixture adds a wall and its own police
 * system to the player's stage, and the tests post policemen and cars where they need them. Thefts
 * are reported to a policeman's CrimeDetector and collisions to a PoliceCar; both paths lead to
 * PoliceSystem, whose alarm state and marks are then read. The alarm outlasts the event that
 * raised it, so the order of expectations within a test matters.
 */
#include "city_life/police/Police.h"
#include "city_life/police/PoliceSystem.h"
#include "support/PlayerStage.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

namespace {

class PoliceTest : public PlayerStage {
protected:
    // Stands between the places around the origin and the post at {0, 0, -8}, which the tests use
    // for a blocked view.
    std::string MoreThings() const override { return "{name: wall, layer: Walls, at: [0, 1, -5], Collider: {Box: [4, 4, 0.5]}}"; }

    void SetUp() override {
        PlayerStage::SetUp();
        Clone(Content::Get<PoliceSystem>("police")).Register(ServiceLifetime::Gameplay);
    }

    // Damage is dealt through Units(), so a policeman has to be entered there as a unit and not
    // just cloned.
    static Policeman& Post(Vector3 place) {
        Policeman& policeman = Clone(Content::Get<Policeman>("policeman"), Pose{place});
        policeman.Init();
        Units().CreateNpcCharacterUnit(policeman, UnitRole::Neutral, 100, {});
        return policeman;
    }

    static bool IsMarked(const Policeman& policeman) {
        return policeman.GetObject().FindChild("marks/dot")->Get<SpriteRenderer>().IsEnabled();
    }

    static Car& Park(std::string_view kind, Vector3 place) {
        return Services::Get<TransportService>().InstantiateTransport({&Content::Get<Car>(kind), place, {}});
    }
};

TEST_F(PoliceTest, ATheftIsNoticedOnlyNearbyAndInSight) {
    Car& car = Park("car_small", {14, 0, -12});
    Services::Get<CharacterTransportService>().EnterInstant(car, Post({14, 0, -12}), true, false);
    // Counts how often the detector signals. The thefts are only announced to it, the player never
    // gets in, and so the same car can serve for every call. The short run before the return
    // leaves time for a signal that comes a moment later.
    auto noticed = [&](CrimeDetector& detector, int thefts = 1, bool isPassenger = false) {
        int count = 0;
        Owner listener;
        detector.Detected.Subscribe(listener, [&] { ++count; });
        for (int theft = 0; theft < thefts; ++theft) {
            detector.OnEnterStart(car, Me(), isPassenger);
        }
        Run(0.1f);
        return count;
    };
    CrimeDetector &near = Post({5, 0, 0}).Detector(), &behindWall = Post({0, 0, -8}).Detector();
    EXPECT_EQ(noticed(Post({17, 0, 17}).Detector()), 0);
    EXPECT_EQ(noticed(behindWall), 0);
    EXPECT_EQ(noticed(near, 1, true), 0);
    // Has to stand before the first theft that is noticed, because nothing in this test ends the
    // alarm again.
    EXPECT_FALSE(Services::Get<PoliceSystem>().Alarmed());
    behindWall.IgnoreObstructions = true;
    EXPECT_EQ(noticed(behindWall), 1);
    EXPECT_TRUE(Services::Get<PoliceSystem>().Alarmed());
    near.RandomChance = 0.25f;
    // 400 thefts at a chance of 0.25 give 100 on average with a standard deviation of about 8.7,
    // so a margin of 45 is hardly ever missed by bad luck.
    EXPECT_NEAR(noticed(near, 400), 100, 45);
}

TEST_F(PoliceTest, TheAlarmEndsOutOfSightAndWithThePlayersDeath) {
    constexpr float longEnough = 8; // s
    auto& police = Services::Get<PoliceSystem>();
    Policeman& policeman = Post({0, 0, -8});
    Put({0, 0, 2});
    int begun = 0, ended = 0;
    police.AlarmEnabled.Subscribe(police, [&] { ++begun; });
    police.AlarmDisabled.Subscribe(police, [&] { ++ended; });
    police.EnableAlarm();
    // Repeated on purpose: a running alarm must not be announced again, so begun stays at 1.
    police.EnableAlarm();
    EXPECT_TRUE(IsMarked(policeman));
    Run(longEnough); // behind the wall
    EXPECT_FALSE(police.Alarmed());
    EXPECT_FALSE(IsMarked(policeman));
    EXPECT_EQ(begun, 1);
    EXPECT_EQ(ended, 1);
    // On the policeman's side of the wall, in his open view. The same stretch of time that ended
    // the alarm before must now leave it on.
    Put({8, 0, -8});
    police.EnableAlarm();
    Run(longEnough);
    EXPECT_TRUE(police.Alarmed());
    Units().TakeDamage({.Source = nullptr, .Receiver = policeman, .Damage = 1000});
    EXPECT_FALSE(IsMarked(policeman));
    Run(longEnough);
    EXPECT_FALSE(police.Alarmed()); // the dead see nothing
    police.EnableAlarm();
    // Posted while the alarm is already running, so he has to pick up his mark without a new
    // signal.
    Policeman& late = Post({0, 0, -8});
    EXPECT_TRUE(IsMarked(late));
    Services::Get<CharacterTransportService>().EnterInstant(Park("car_police", {14, 0, -12}), late, true, false);
    EXPECT_FALSE(IsMarked(late)); // the car has marks of its own
    Units().TakeDamage({.Source = nullptr, .Receiver = Me(), .Damage = 1000});
    EXPECT_TRUE(RunUntil([&] { return !police.Alarmed(); }, 4)); // time is slowed at first
}

TEST_F(PoliceTest, OnlyThePlayersRammingRingsTheAlarm) {
    auto& patrol = Park("car_police", {14, 0, -12}).GetObject().Get<PoliceCar>();
    Car& car = Park("car_small", {8, 0, -12});
    // Two things are needed at once: the player in the ramming car and true as the second
    // argument. This call lacks the player, the next one lacks the true, and only the last has
    // both.
    patrol.OnCollided(car, true);
    Services::Get<CharacterTransportService>().EnterInstant(car, Me(), true, false);
    Run(0.2f);
    patrol.OnCollided(car, false);
    EXPECT_FALSE(Services::Get<PoliceSystem>().Alarmed());
    patrol.OnCollided(car, true);
    EXPECT_TRUE(Services::Get<PoliceSystem>().Alarmed());
}

} // namespace

} // namespace Vantor
