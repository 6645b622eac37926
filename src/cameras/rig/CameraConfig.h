#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "platform/math/Math.h"

namespace Vantor {

struct MinimapCameraConfig {
    float HorizontalAngle = 60; // degrees down; it looks where the gameplay camera looks
    float BackDistance = 40, UpDistance = 0; // metres from the followed object
    float MaxCarSpeed = 20; // m/s; at this speed the distance grows by the share MaxK
    float MaxK = 0.5f;
    Color BackgroundColor;
};

// The camera behind the player on foot. In a fight it moves further away, and the battle area sets its direction.
struct CameraPlayerFollowerConfig {
    float LockOnTime = 0.8f, LockOffTime = 0.8f; // seconds to blend into and out of the combat view
    float Shift = 1.5f; // m: the camera looks at this height above the player
    float PreLerpTime = 0.1f, LerpTime = 0.8f; // seconds after taking over: the wait, then the blend
    float SideShiftPower = 2; // m of look-ahead when the player runs sideways
    float PanningSpeed = 6; // m/s at which the view pans towards the enemy
    float ControlK = 0.2f; // degrees of turn per pixel of finger movement
    float IntroDistanceMultiplier = 4; // the starting distance, as a multiple of the usual one
    Curve OrthoNormalizedDotMultiplierCurve; // look-ahead weight by how sideways the player runs
    Curve SlownessOrthoMultiplierApplicationCurve; // how much the leash shortens, by the look-ahead
    float ClassicCameraSlowness = 0.8f; // length of the leash that drags the camera, as a share of its distance
    float ClassicDistance = 9, ClassicHorizon = 38; // m; degrees
    float CombatDistance = 10.5f, CombatHorizontalAngle = 45;
    float CombatDirectionAngleChangeSpeed = 240; // degrees a second
    float OrthoChangeSpeed = 4; // larger values build the look-ahead up more slowly
    float SlownessOrthoMultiplier = 0.6f; // leash factor at full look-ahead
};

// The camera behind the player's car. "Speedy" values hold from 16 m/s on.
struct CameraCarFollowerConfig {
    float PreLerpTime = 0, LerpTime = 0; // seconds after taking over: the wait, then the blend
    float SpeedyFov = 0; // degrees
    float SideShiftPower = 0; // m of look-ahead towards the side that the car turns to
    float ControlK = 0; // degrees of turn per pixel of finger movement
    float SuperSpeedySpeed = 0; // share of 16 m/s above which wind lines and shakes build up
    float SuperSpeedyGainTime = 0, SuperSpeedyLooseTime = 0; // s
    float SuperSpeedyFov = 0; // degrees

    float Distance = 10, SpeedyDistance = 10; // m
    float HorizonAngle = 27, SpeedyAngle = 23; // degrees down
    float CarShiftStraight = 1, CarShiftReverse = -0.85f; // m: the camera looks at this height above the car
    float AngleAcceleration = 6; // how fast it swings behind the car, per second
};

struct CameraIntroConfig {
    float TimeIn = 1, TimeHold = 2, TimeOut = 0.5f, TimeFly = 1; // seconds: flight there, two holds, flight back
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

inline void Check(const CameraConfig& config, Problems& problems) {
    const CameraPlayerFollowerConfig& player = config.PlayerFollower;
    if (player.LerpTime <= 0 || player.LockOnTime <= 0 || player.LockOffTime <= 0)
        problems.Add("PlayerFollower", "LerpTime, LockOnTime and LockOffTime must be above 0");
    if (config.CarFollower.LerpTime <= 0) problems.Add("CarFollower", "LerpTime must be above 0");
}

} // namespace Vantor
