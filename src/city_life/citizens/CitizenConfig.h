#pragma once

#include "bandits/behaviour/PointsWalkConfig.h"
#include "city_life/driving/CarObstacleCasterConfig.h"
#include "city_life/driving/DrivingConfigs.h"

#include <vector>

namespace Vantor {

struct PanicConfig {
    float RunSpeed = 0; // m/s
    float PanicRunDistance = 0; // m of one escape run
    float NonCarThreatDelay = 0; // s of shock before fleeing
    float PanicTimeAttacked = 0, PanicTimeOutOfCar = 0; // s of fleeing from a person, and from a car
};

struct StandUpConfig {
    float NormalSpeed = 5, FastSpeed = 10; // m/s back to the place
    float MinOffset = 0.2f, MaxOffset = 1.5f; // squared metres: below the first it is in place, above the second it hurries
    float DragMultiplyer = 200;
};

// What a citizen shows the driver after jumping away.
struct CharacterGesture {
    enum class Kind : uint8_t { None, ShowFist, ShowIndecent };

    Kind Animation = Kind::None;
    float AnimationDuration = 0; // s
};

// Distances in m, speeds in m/s, times in s. An angle lies between the car's velocity and its direction to the citizen, in degrees.
struct JumpAwayConfig {
    float MaxCarDistanceToJump = 14;
    float MinCarSpeedToActivate = 0.3f, MinCarSpeedToSideJump = 3;
    float MaxCarAngleToReact = 90;
    float RotateToCarBehindTime = 0.6f;
    float SideJumpMaxAngle = 15; // up to here the car heads straight at the citizen
    Curve JumpSideToBackJumpCurve; // by distance: the speed above which the jump goes sideways
    float SideJumpAnimationTime = 4, SideJumpStandupAnimationTime = 4, AfterSideJumpStareToDriverTime = 1;
    Curve JumpBackActivationCurve; // by distance: the angle above which a passing car causes a jump back; its last key is the range
    float BackJumpAnimationTime = 1.5f, AfterBackJumpStareToDriverTime = 1;
    std::vector<CharacterGesture> GestureAnimationClips;

    bool CanReact(float distanceToCar, float carSpeed, float angleToCar) const {
        if (distanceToCar > MaxCarDistanceToJump || carSpeed < MinCarSpeedToActivate || angleToCar > MaxCarAngleToReact) return false;
        if (angleToCar <= SideJumpMaxAngle)
            return carSpeed > (carSpeed < JumpSideToBackJumpCurve.At(distanceToCar) ? MinCarSpeedToActivate : MinCarSpeedToSideJump);
        return distanceToCar <= JumpBackActivationCurve.EndTime() && JumpBackActivationCurve.At(distanceToCar) < angleToCar;
    }

    bool IsSideJump(float distance, float carSpeed, float angleToCar) const {
        return angleToCar <= SideJumpMaxAngle && JumpSideToBackJumpCurve.At(distance) < carSpeed;
    }
};

struct CitizenConfig {
    Vantor::PanicConfig PanicConfig;
    StandUpConfig StandUpConfigConfig;
    Vantor::PointsWalkConfig PointsWalkConfig;
    Vantor::JumpAwayConfig JumpAwayConfig;
    Vantor::CarFsmControllerConfig CarFsmControllerConfig;
    CityCarControlConfig CarControlConfig;
    Vantor::CarObstacleCasterConfig CarObstacleCasterConfig;
    float Health = 0;
};

} // namespace Vantor
