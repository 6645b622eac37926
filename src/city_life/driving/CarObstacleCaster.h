#pragma once

#include "city_life/driving/CarObstacleCasterConfig.h"
#include "core/services/Services.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

class Car;
class TransportService;

struct CloseCarCastHit {
    Vantor::Car* Car = nullptr;
    float Speed = 0; // m/s to slow down to: always a full stop
};

// Tells an AI driver what lies ahead of its car. Every query casts new rays.
class CarObstacleCaster {
public:
    CarObstacleCaster(const CarObstacleCasterConfig& config, Car& car) : _config(config), _car(car) {}

    bool CastForwardWall() const; // only while the car creeps forward
    Car* CastCloseCarInFront() const;
    std::optional<CloseCarCastHit> TryGetCloseCar() const; // ahead, or crossing from a side
    bool HasCharacterInForward(bool policeOnly) const;
    Vector3 StartCastPositionOffset() const; // from the car's position to the middle of its front edge

private:
    Car* CastCar(Vector3 start, Vector3 direction, float distance) const;
    Car* CastSideCloseCar(Vector3 start, float angle, float distance) const;

    const CarObstacleCasterConfig& _config;
    Car& _car;
    Uses<TransportService> _transportService;
};

} // namespace Vantor
