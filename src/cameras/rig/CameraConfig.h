#pragma once

#include "core/services/Services.h"
#include "platform/data/Content.h"
#include "platform/math/Math.h"

namespace Vantor {

struct MinimapCameraConfig {
    float HorizontalAngle = 60; // degrees down; it looks where the gameplay camera looks
    float BackDistance = 40, UpDistance = 0; // metres from what it follows
    float MaxCarSpeed = 20; // m/s; at this speed it stands MaxK further away
    float MaxK = 0.5f;
    Color BackgroundColor;
};

// The camera behind the player on foot. In a fight it stands further away, and looks from where the battle area says.
struct CameraPlayerFollowerConfig {
    float LockOnTime = 0.8f, LockOffTime = 0.8f; // seconds into the look of a fight, and out of it
    float Shift = 1.5f; // m above his feet that it looks at
    float PreLerpTime = 0.1f, LerpTime = 0.8f; // seconds that it stays when it comes from elsewhere, and then takes to come
    float SideShiftPower = 2; // m that it looks ahead of whoever runs sideways
    float PanningSpeed = 6; // m/s towards whom he fights
    float ControlK = 0.2f; // degrees that a finger turns it, each pixel
    float IntroDistanceMultiplier = 4; // how far away it is at first
    Curve OrthoNormalizedDotMultiplierCurve; // of the look ahead: by how far sideways he runs
    Curve SlownessOrthoMultiplierApplicationCurve; // of the shorter leash: by the look ahead
    float ClassicCameraSlowness = 0.8f; // length of the leash on which it is drawn behind him, in distances
    float ClassicDistance = 9, ClassicHorizon = 38; // m; degrees
    float CombatDistance = 10.5f, CombatHorizontalAngle = 45;
    float CombatDirectionAngleChangeSpeed = 240; // degrees a second
    float OrthoChangeSpeed = 4; // the larger, the slower it looks ahead
    float SlownessOrthoMultiplier = 0.6f; // of the leash, at the full look ahead
};

// The camera behind the player's car. "Speedy" values hold from 16 m/s on.
struct CameraCarFollowerConfig {
    float PreLerpTime = 0, LerpTime = 0; // seconds that it stays when it takes over, and then takes to come
    float SpeedyFov = 0; // degrees
    float SideShiftPower = 0; // m that it looks to the side that the car points to
    float ControlK = 0; // degrees that a finger turns it, each pixel
    float SuperSpeedySpeed = 0; // share of 16 m/s above which wind lines and shakes build up
    float SuperSpeedyGainTime = 0, SuperSpeedyLooseTime = 0; // s
    float SuperSpeedyFov = 0; // degrees

    float Distance = 10, SpeedyDistance = 10; // m
    float HorizonAngle = 27, SpeedyAngle = 23; // degrees down
    float CarShiftStraight = 1, CarShiftReverse = -0.85f; // m above the car that it looks at
    float AngleAcceleration = 6; // how fast it swings behind the car, per second
};

struct CameraIntroConfig {
    float TimeIn = 1, TimeHold = 2, TimeOut = 0.5f, TimeFly = 1; // seconds: there, twice a stay, and back
};

struct CameraConfig {
    CameraPlayerFollowerConfig PlayerFollower;
    CameraCarFollowerConfig CarFollower;
    CameraIntroConfig CameraIntro;
    MinimapCameraConfig CityMinimapCamera, DungeonMinimapCamera;
};

// The minimap's camera for levels of this kind.
class IMinimapCameraConfigProvider : public IService {
public:
    virtual const MinimapCameraConfig& Provide(const CameraConfig& config) const = 0;
};

class CityMinimapCameraConfigProvider final : public Owner, public IMinimapCameraConfigProvider {
public:
    const MinimapCameraConfig& Provide(const CameraConfig& config) const override { return config.CityMinimapCamera; }
};

class DungeonMinimapCameraConfigProvider final : public Owner, public IMinimapCameraConfigProvider {
public:
    const MinimapCameraConfig& Provide(const CameraConfig& config) const override { return config.DungeonMinimapCamera; }
};

} // namespace Vantor
