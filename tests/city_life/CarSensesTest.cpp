/*
 * Puts cars, a wall and people around one car and compares what its CarObstacleCaster reports.
 * Positions are given relative to the field, with z ahead of the car and x to its side.
 */
#include "support/CarStage.h"

#include "city_life/driving/CarObstacleCaster.h"
#include "units/character/Humanoids.h"

namespace Vantor {
namespace {

class CarSensesTest : public CarStage {
protected:
    static constexpr CarObstacleCasterConfig Eyes{2, 6, 6, 30, 1, 1.5f, 8, 30};
};

TEST_F(CarSensesTest, DriversSeeCarsAheadAndCrossingButNotBeside) {
    struct Case {
        Vector3 Place, Velocity;
        bool IsClose, IsRightInFront;
    };

    // The place {3, 0, 5} comes three times: a car standing there or driving along the lane is not
    // close, but one crossing towards the lane at a speed of 5 is.
    const Case cases[] = {{{0, 0, 5.5f}, {}, true, true}, {{1.3f, 0, 9}, {}, true, false}, {{0, 0, 12}, {}, false, false},
        {{3, 0, 5}, {}, false, false}, {{3, 0, 5}, {0, 0, -5}, false, false}, {{3, 0, 5}, {-5, 0, 0}, true, false},
        {{-3, 0, 5}, {5, 0, 0}, true, false}};
    Car& car = Spawn();
    CarObstacleCaster caster(Eyes, car);
    for (const Case& one : cases) {
        Car& other = Spawn("car_small", one.Place);
        Run(0.1f);
        // Set after the run, so both cars are still in their places when the caster looks.
        car.SetVelocity({0, 0, 1});
        other.SetVelocity(one.Velocity);
        EXPECT_EQ(caster.TryGetCloseCar().has_value(), one.IsClose) << &one - cases;
        EXPECT_EQ(caster.CastCloseCarInFront() == &other, one.IsRightInFront) << &one - cases;
        // Otherwise the next run would carry the car away from the origin of the cases.
        car.StopRigidBody();
        Park(other);
    }
}

TEST_F(CarSensesTest, DriversSeeWallsAndPeopleInTheLane) {
    Car& car = Spawn("car_small", {0, 0, WallZ - 3});
    CarObstacleCaster caster(Eyes, car);
    Run(0.2f);
    EXPECT_TRUE(caster.CastForwardWall());
    // Only 5 ahead of the car, nearer than the 6 at which a person is seen in the open below.
    Put(Field + Vector3(0, 0, WallZ + 2));
    EXPECT_FALSE(caster.HasCharacterInForward(false)); // behind the wall

    car.BaseTransform().SetPosition(Field);
    for (auto [place, isSeen] : {std::pair(Vector3(0.7f, 0, 6), true), {{1.2f, 0, 6}, false}, {{0, 0, 8.5f}, false}, {{0, 0, -4}, false}}) {
        Put(Field + place);
        EXPECT_EQ(caster.HasCharacterInForward(false), isSeen) << place.x << " " << place.z;
    }
    EXPECT_FALSE(caster.CastForwardWall());
}

} // namespace
} // namespace Vantor
