#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

struct CarFsmControllerConfig {
    float MaxEasyRotateAng = 0; // heading error, in physics steps at full lock, from which the driver steers fully
    float SpeedDifferenceForBrakes = 0; // m/s above the wanted speed at which the driver brakes
    bool SteersInReverse = false; // turns the nose to its way while backing off; others back off straight
};

struct LineCarControlTargetsConfig {
    float InSplineDistance = 0; // m beside the line that still count as on it
    float TangentPickDistance = 0; // m ahead where the heading is taken
    float StandardSpeed = 0; // m/s; culled cars move on at this speed too
    float TurnSpeed = 0; // m/s
    float TurnAngleThreshold = 0; // degrees that count as a turn
    float DistanceToTurn = 0; // m ahead in which turns are looked for
    float ReturnSpeed = 0; // m/s while steering back onto the line
};

struct DriveThroughObstacleConfig {
    float AngerTimeMax = 0; // s of crawling before a bypass
    float RandomCircle = 0; // m; scatters the target
    float TargetPointForwardShift = 0; // m
    float SideOffset = 0; // m by which each further attempt passes the obstacle at a greater distance
    float SideMaxOffset = 0; // m to the side of the fallback target, when no path is found
    float MaxStateTime = 0; // s
    float MinDistanceToPoint = 0; // m to the last corner; square metres to the others
    float ReverseTime = 0; // s of backing away from a car right in front
};

struct CityCarControlConfig {
    float FrontWallReverseMotionDuration = 0; // s
    float ReverseSpeed = 0; // m/s
    float CarAdditionalWidth = 0, CarSafeAreaInFront = 0; // m: the box in front of the car
    float AngleToDetectCitizen = 0; // degrees, half the cone
    float CarAngleCenterBackOffset = 0; // m from the car back to the cone's apex
    Curve SkipCharactersSlowDownCurve; // m/s by distance; its last key is the range
    Vantor::DriveThroughObstacleConfig DriveThroughObstacleConfig;
    Vantor::LineCarControlTargetsConfig LineCarControlTargetsConfig;
};

} // namespace Vantor
