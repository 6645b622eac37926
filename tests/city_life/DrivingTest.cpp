/*
 * Checks the calculations behind driving with plain values, without a stage or a city. The first
 * two tests cover the two halves of one path: a line yields a wanted direction and speed for a
 * position, and CalculateControls turns such a wish into steering, gas and brakes. The others
 * cover how often a driver thinks and which cars make a citizen jump aside or back.
 */
#include "city_life/citizens/CitizenConfig.h"
#include "city_life/driving/CarFsmController.h"
#include "city_life/driving/LineCarControlTargetsProvider.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"

#include <gtest/gtest.h>

namespace Vantor {

TEST(DrivingTest, TargetsBecomePedalsAndSteering) {
    struct Case {
        float Speed, Wanted, Left; // m/s, m/s, degrees
        bool IsSoftStop;
        CarControlsData Controls;
    };

    // Wanting 5.05 at a speed of 5 gives no gas, wanting 8 gives full gas. Going from 8 to 7 uses
    // neither gas nor brakes, and a wish to stop brakes unless it is a soft stop. A target to the
    // left gives a negative RotateDir.
    const Case cases[] = {
        {0, 5, 90, false, {0, 1, false, false}}, // a standing car is not steered
        {5, 5.05f, 90, false, {-0.55f, 0, false, false}},
        {5, 8, -1, false, {0.0917f, 1, false, false}},
        {0, -1, 0, false, {0, 1, false, true}},
        {-3, -1, 0, false, {0, 1, false, false}}, // too fast backwards
        {8, 0, 0, false, {0, 0, true, false}},
        {8, 0, 0, true, {0, 0, false, false}},
        {8, 7, 0, false, {0, 0, false, false}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(&one - cases);
        CarControlsData controls = CarFsmController::CalculateControls(
            {50, 1.5f}, {{0, 1}, one.Speed, 3.6f, one.IsSoftStop}, {Rotate({0, 1}, one.Left), one.Wanted});
        EXPECT_NEAR(controls.RotateDir, one.Controls.RotateDir, 0.002f);
        EXPECT_EQ(controls.GasPower, one.Controls.GasPower);
        EXPECT_EQ(controls.Brakes, one.Controls.Brakes);
        EXPECT_EQ(controls.Reversed, one.Controls.Reversed);
    }
}

// Leads north from the origin, and turns east after so many metres.
struct BentLine final : LineCarControlTargetsProvider {
    using LineCarControlTargetsProvider::LineCarControlTargetsProvider;
    float Straight = 100;
    bool Rough = false;

    bool IsRough() const override { return Rough; }

    Vector3 GetPosition() const override { return {}; }

    // Ignores the position and looks only at the shift, so Straight alone decides how far ahead
    // the bend lies.
    Vector3 GetTangent(Vector3, float shift) const override { return shift < Straight ? Vector3(0, 0, 1) : Vector3(1, 0, 0); }
};

TEST(DrivingTest, ACarSlowsForTurnsAndSteersBackOntoItsLine) {
    const LineCarControlTargetsConfig config{0.5f, 3, 8, 4, 20, 10, 5};

    struct Case {
        float X, Straight;
        bool Rough;
        float Yaw, Speed;
    };

    // A bend at 9.5 is too far off to matter, at 8.5 it lowers the speed from 8 to 4, and at 2 it
    // already turns the direction by 90 degrees. Being 0.4 aside is not corrected, 5 aside slows
    // the car, and at 30 aside it heads back at 60 degrees.
    const Case cases[] = {{0.4f, 100, false, 0, 8}, {0, 9.5f, false, 0, 8}, {0, 8.5f, false, 0, 4}, {0, 2, true, 90, 3},
        {5, 100, false, -45.25f, 5}, {-5, 100, true, 46.25f, 5}, {30, 100, false, -60, 5}};
    for (const Case& one : cases) {
        SCOPED_TRACE(&one - cases);
        BentLine line(config);
        line.Straight = one.Straight;
        line.Rough = one.Rough;
        CarControlTargets targets = line.CalculateControlTargets({one.X, 0, 0});
        // Compares by the turn between both angles, so that 300 and -60 count as equal.
        EXPECT_NEAR(ShorterTurn(Yaw(ToXZ(targets.DirectionXz, 0)), one.Yaw), 0, 0.01f);
        EXPECT_EQ(targets.Speed, one.Speed);
    }
}

TEST(DrivingTest, ADriverKeepsThinkingWhenThePlayerComesNear) {
    for (int phase = 0; phase < 10; ++phase) {
        FrameSkipper skipper;
        skipper.IncrementAndCheck(10);
        int thoughts = 0;
        for (int step = 0; step < 20; ++step) thoughts += skipper.IncrementAndCheck(5);
        // Every fifth of 20 steps makes 4, whatever count the call with the longer interval has
        // left behind.
        EXPECT_EQ(thoughts, 4);
    }
}

TEST(DrivingTest, WhichCarsMakeACitizenJump) {
    JumpAwayConfig config;
    config.JumpSideToBackJumpCurve = {{{10, 8}}};
    config.JumpBackActivationCurve = {{{0, 20}, {6, 20}}};
    // At 10 the side jump curve has the value 8: a second argument of 20 lies above it and gives a
    // side jump, 6 lies below and gives a jump back.
    EXPECT_TRUE(config.CanReact(10, 20, 5) && config.IsSideJump(10, 20, 5));
    EXPECT_TRUE(config.CanReact(10, 6, 5) && !config.IsSideJump(10, 6, 5));
    EXPECT_TRUE(config.CanReact(5, 20, 30) && !config.IsSideJump(5, 20, 30));
    EXPECT_FALSE(config.CanReact(7, 20, 30));
    // With 5 and 20 the third argument decides: 30 lets the citizen react, while 18 is too little
    // and 100 too much.
    EXPECT_FALSE(config.CanReact(5, 20, 18));
    EXPECT_FALSE(config.CanReact(15, 20, 0));
    EXPECT_FALSE(config.CanReact(5, 20, 100));
    EXPECT_FALSE(config.CanReact(5, 0.2f, 0));
}

} // namespace Vantor
