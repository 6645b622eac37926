#pragma once

#include "vehicles/body/CarConfig.h"

#include <span>
#include <vector>

namespace Vantor {

// A car's automatic gearbox. CarMovement shifts it; the engine sound reads it.
class TransportTransmission final : public Owner {
public:
    struct GearAndPercentage {
        int Gear = 0;
        float Percentage = 0; // the speed's place within the gear, 0 to 1
    };

    TransportTransmission(float maxSpeed, float maxAcceleration, std::span<const TransportGear> gears);

    void Update(float speed, float deltaTime);
    float GetCurrentAcceleration(float velocity) const;
    GearAndPercentage GetCurrentGearAndPercentage(float speed) const;

    float GetMaxSpeed() const { return _gears.back().MaxSpeed; }

    bool AtNoGasPeriod() const { return _noGasTimer < _gears[_currentGearIndex].NoGasTime; }

private:
    float ShareOfGear(float speed) const;

    std::vector<TransportGear> _gears;
    int _currentGearIndex = 0;
    float _noGasTimer = 0; // seconds since the last upshift
};

} // namespace Vantor
