/*
 * Turns the wishes of the current driving state into wheel, gas and brake values for a car. An
 * update may switch the state; otherwise it fetches targets, lets the control behaviour overrule
 * them and eases the output towards the result. Far from the player the costly steps run less
 * often. OnStart must come before OnUpdate, which uses the car and the state without a check.
 */
#include "city_life/driving/CarFsmController.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "platform/time/Clock.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"

#include <utility>

namespace Vantor {

void CarFsmController::OnStart(Car& car) {
    _car = car;
    _npcState = &_controlBehaviour->CreateStartState();
    _npcState->Start();
}

void CarFsmController::OnStop() {
    if (ICarNpcState* state = std::exchange(_npcState, nullptr)) state->Stop();
    _currentControlsData = {};
}

bool CarFsmController::IsFarFromPlayer() const {
    constexpr float updateCutOffDistance = 20; // m
    const auto* player = Services::TryGet<Player>();
    return !player || Distance(player->Position(), _car->GetPosition()) > updateCutOffDistance;
}

void CarFsmController::OnUpdate(float deltaTime) {
    bool isFar = IsFarFromPlayer();
    int period = isFar ? 10 : 5;
    if (_skipperBehaviourUpdate.IncrementAndCheck(period)) {
        // Stands for the time since the last check: near the player, 5 steps of 0.02 s make 0.1 s.
        _controlBehaviour->Update(*_npcState, static_cast<float>(period) * deltaTime);
        if (ICarNpcState* next = _controlBehaviour->TrySwitchState(*_npcState)) {
            _npcState->Stop();
            _npcState = next;
            // The old controls stay until the new state gives its first targets in a later update.
            return next->Start();
        }
    }
    if (_targetsModified || !isFar || _skipperGetTargets.IncrementAndCheck(2)) {
        CarControlTargets targets = _npcState->GetTargets(deltaTime);
        // Once targets are overruled, this is asked on each update until it no longer applies.
        if (_targetsModified || _skipperTargetsModification.IncrementAndCheck(3))
            _targetsModified = _controlBehaviour->TryModifyTargets(targets, *_npcState, deltaTime);
        const Car& car = *_car;
        CarMotion motion{ToXZ(car.Forward()), _transportService->GetForwardSpeed(car),
            _transportService->GetTurningSpeed(car) * Clock::FixedStep(), _transportService->IsSoftStop(car)};
        _targetControlsData = CalculateControls(_config, motion, targets);
    }
    // Towards a target of 1 the gas goes from 0 to 0.35 and then 0.58; brakes and reverse change
    // at once.
    _currentControlsData = {Lerp(_currentControlsData.RotateDir, _targetControlsData.RotateDir, 0.95f),
        Lerp(_currentControlsData.GasPower, _targetControlsData.GasPower, 0.35f), _targetControlsData.Brakes, _targetControlsData.Reversed};
}

CarControlsData CarFsmController::CalculateControls(const CarFsmControllerConfig& config, const CarMotion& car, CarControlTargets targets) {
    CarControlsData controls;
    bool turnsBacking = config.SteersInReverse && targets.Speed < 0 && car.ForwardSpeed < -0.1f;
    if (car.ForwardSpeed > 0.1f || turnsBacking) {
        float steps = Angle(ToXZ(targets.DirectionXz, 0), ToXZ(car.Forward, 0)) / car.TurnPerStep;
        // An angle of 3 degrees at 2 per step is 1.5 steps; with a limit of 5 that gives 0.1 + 0.9
        // * 0.3 = 0.37. Below one step the wheel turns by less than 0.33, so that the car does not
        // swing past its direction.
        float amount = steps < 1 ? 0.33f * steps : 0.1f + 0.9f * Clamp01(steps / config.MaxEasyRotateAng);
        bool isLeft = Cross(car.Forward, targets.DirectionXz) >= 0;
        controls.RotateDir = isLeft == turnsBacking ? amount : -amount; // the wheel is turned the other way in reverse
    }
    // With a target of -3, a standing car backs up, but one already at -5 differs by 2 and gets
    // forward gas to slow it.
    if (targets.Speed - car.ForwardSpeed > 0.1f) {
        controls.GasPower = 1;
    } else if (targets.Speed < -0.05f) {
        controls.GasPower = 1;
        controls.Reversed = true;
    } else {
        controls.Brakes = car.ForwardSpeed - targets.Speed > config.SpeedDifferenceForBrakes && !car.IsSoftStop;
    }
    return controls;
}

} // namespace Vantor
