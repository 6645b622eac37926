#pragma once

#include "city_life/driving/CarObstacleCaster.h"
#include "city_life/driving/DriveThroughObstacleState.h"
#include "core/services/Services.h"

#include <optional>

namespace Vantor {

class TransportService;

// Follows the car's lane. Without one the car keeps its heading and speed.
class MoveBySplineState final : public ICarNpcState {
public:
    MoveBySplineState(const LineCarControlTargetsConfig& config, Car& car);

    CarControlTargets GetTargets(float deltaTime) override;

private:
    SplineCarControlTargetsProvider _carControlTargetsProvider;
    Ref<Car> _car;
};

// How a citizen drives: keeps the lane, stops for people, cars and red lights, backs off walls, honks when held up and finally drives past.
class CityCarControlBehaviour final : public ICarControlBehaviour {
public:
    CityCarControlBehaviour(const CityCarControlConfig& config, Car& car, const CarObstacleCaster& carObstacleCaster);

    ICarNpcState& CreateStartState() override { return _moveBySplineState; }

    void Update(const ICarNpcState& state, float elapsed) override;
    ICarNpcState* TrySwitchState(const ICarNpcState& state) override;
    bool TryModifyTargets(CarControlTargets& targets, const ICarNpcState& state, float deltaTime) override;

private:
    // The way past an obstacle. A driver who stands close behind it first backs up, and lets oncoming cars pass. One who finds no way on
    // from the other lane retreats.
    enum class Bypass { BackUp, LetPass, Drive, Retreat };

    void Begin(Bypass phase, float seconds = 0);
    void RetreatFromOtherLane();
    float FindBypassSpeed(float speed, float deltaTime);
    bool IsHeldUp() const; // crawling, and not because of a red light
    std::optional<float> FindSpeedLimit();
    // The distance within which to stop for a person, if any. A driver who swings out faces the pavement for a moment, and would block the
    // street by waiting for everyone who walks there: such a driver heeds only how near they are.
    std::optional<float> TrySkipCharacter(bool waitsForWalkers) const;
    bool IsPositionInFront(Vector3 position) const;
    bool IsSomebodyBehind() const; // on foot, so near that the car must not back off
    void Wait();

    const CityCarControlConfig& _config;
    Ref<Car> _car;
    DriveThroughObstacleState _driveThroughObstacleState;
    MoveBySplineState _moveBySplineState;
    CarObstacleCaster _carObstacleCaster;
    Uses<TransportService> _transportService;
    float _reverseMotionTimeRemaining = 0; // s of backing away from a wall
    float _honkTimer = 0; // s
    Bypass _bypass = Bypass::Drive; // BackUp is chosen on the lane already
    float _bypassTime = 0; // s of driving backwards that remain
    bool _isSkippingCharacter = false;
};

} // namespace Vantor
