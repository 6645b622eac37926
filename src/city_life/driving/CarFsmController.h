#pragma once

#include "city_life/driving/CarControl.h"
#include "city_life/driving/DrivingConfigs.h"
#include "core/services/FrameSkipper.h"
#include "core/services/Services.h"
#include "vehicles/drive/CarController.h"

#include <memory>

namespace Vantor {

class TransportService;

// Drives an NPC's car: turns the targets of a behaviour into gas, brakes and steering. Far from the player it is updated less often.
class CarFsmController final : public Owner, public ICarPhysicalController {
public:
    CarFsmController(const CarFsmControllerConfig& config, std::unique_ptr<ICarControlBehaviour> controlBehaviour)
        : _config(config), _controlBehaviour(std::move(controlBehaviour)) {}

    void OnStart(Car& car) override;
    void OnUpdate(float deltaTime) override;

    CarControlsData GetControls() override { return _currentControlsData; }

    void OnStop() override;

    // The car's motion, as input for CalculateControls.
    struct CarMotion {
        Vector2 Forward;
        float ForwardSpeed = 0; // m/s
        float TurnPerStep = 0; // degrees at full lock
        bool IsSoftStop = false; // it rolls out instead of braking
    };

    static CarControlsData CalculateControls(const CarFsmControllerConfig& config, const CarMotion& car, CarControlTargets targets);

private:
    bool IsFarFromPlayer() const;

    const CarFsmControllerConfig& _config;
    std::unique_ptr<ICarControlBehaviour> _controlBehaviour;
    Uses<TransportService> _transportService;
    FrameSkipper _skipperBehaviourUpdate, _skipperTargetsModification, _skipperGetTargets;
    Ref<Car> _car;
    ICarNpcState* _npcState = nullptr;
    CarControlsData _currentControlsData, _targetControlsData; // smoothed, raw
    bool _targetsModified = false;
};

} // namespace Vantor
