#pragma once

#include "vehicles/body/CarPaint.h"
#include "vehicles/damage/BreakablePartController.h"
#include "vehicles/damage/CarCollisions.h"
#include "vehicles/damage/CarDamage.h"
#include "vehicles/drive/CarController.h"
#include "vehicles/drive/CarLights.h"
#include "vehicles/drive/CarMovement.h"
#include "vehicles/drive/CarSplineTracker.h"
#include "vehicles/drive/CarWaterChecker.h"
#include "vehicles/drive/TransportTransmission.h"
#include "vehicles/drive/WheelFxVisualiser.h"
#include "vehicles/drive/WheelsController.h"
#include "vehicles/sound/CarSound.h"

namespace Vantor {

// The components and flags of one live car. TransportFactory builds a new one at every spawn; TransportService runs it.
struct TransportContext {
    Ref<Vantor::Car> Car;
    const CarConfig* Config = nullptr;
    Own<CarController> Controller;
    Own<CarWaterChecker> WaterChecker;
    Own<TransportTransmission> Transmission;
    Own<Vantor::WheelsController> WheelsController;
    Own<CarMovement> Movement;
    Own<WheelFxVisualiser> WheelsFxVisualiser;
    Own<CarLights> Lights;
    Own<Vantor::BreakablePartController> BreakablePartController;
    Own<CarDamage> Damage;
    Own<CarCollisions> Collisions;
    Own<CarSound> Sound;
    Own<Vantor::BreakablePartSelfCollisionDamage> BreakablePartSelfCollisionDamage;
    Own<CarColorUpdater> ColorUpdater;
    Own<CarSplineTracker> SplineTracker; // only for cars on a lane

    int Brakes = 0; // forced stops that still run
    bool IsProhibited = false, IsSoftStop = false; // set and read by the traffic AI
    bool IsDelivery = false, IsTheftCompleted = false;
    bool IsAvailableToSeat = true; // quests and activities may forbid it
};

} // namespace Vantor
