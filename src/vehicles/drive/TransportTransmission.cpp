/*
 * Picks a gear from the speed and derives the acceleration from that gear's curve. The constructor
 * scales a private copy of the gears to the car's own limits. Update moves the gear index and the
 * timer, and the const methods only read them, so their answers are as fresh as the last Update.
 */
#include "vehicles/drive/TransportTransmission.h"

namespace Vantor {

// Needs at least one gear. With maxSpeed 30 and a fastest gear of 60, all speed limits are halved,
// so the gears keep their proportions.
TransportTransmission::TransportTransmission(float maxSpeed, float maxAcceleration, std::span<const TransportGear> gears)
    : _gears(gears.begin(), gears.end()) {
    float speedScale = maxSpeed / std::ranges::max_element(gears, {}, &TransportGear::MaxSpeed)->MaxSpeed;
    float accelerationScale = maxAcceleration / std::ranges::max_element(gears, {}, &TransportGear::Acceleration)->Acceleration;
    for (TransportGear& gear : _gears) {
        gear.MinSpeed *= speedScale;
        gear.MaxSpeed *= speedScale;
        gear.Acceleration *= accelerationScale;
    }
}

void TransportTransmission::Update(float speed, float deltaTime) {
    _noGasTimer += deltaTime;
    const TransportGear& current = _gears[_currentGearIndex];
    if (speed < current.MinSpeed) {
        // Searches from the top gear down. With five gears and a match at index 2, rend() - lower
        // is 3, hence the - 1. Without a match the gear stays.
        auto lower = std::find_if(_gears.rbegin(), _gears.rend(), [&](const TransportGear& gear) { return gear.MinSpeed < speed; });
        if (lower != _gears.rend()) _currentGearIndex = static_cast<int>(_gears.rend() - lower) - 1;
    } else if (speed > current.MaxSpeed) {
        auto higher = std::ranges::find_if(_gears, [&](const TransportGear& gear) { return gear.MaxSpeed > speed; });
        // Faster than all gears allow: the gear stays and the pause does not restart.
        if (higher == _gears.end()) return;
        _currentGearIndex = static_cast<int>(higher - _gears.begin());
        // Only an upshift cuts the gas, for the new gear's NoGasTime.
        _noGasTimer = 0;
    }
}

float TransportTransmission::ShareOfGear(float speed) const {
    const TransportGear& gear = _gears[_currentGearIndex];
    return ShareBetween(gear.MinSpeed, gear.MaxSpeed, speed);
}

float TransportTransmission::GetCurrentAcceleration(float velocity) const {
    if (AtNoGasPeriod()) return 0;
    const TransportGear& gear = _gears[_currentGearIndex];
    float share = ShareOfGear(velocity);
    // In reverse the share is mirrored, so that the curve starts from standstill: in a gear from
    // -10 to 0, a velocity of -2 has share 0.8 and reads the curve at 0.2.
    return gear.Acceleration * gear.AccelerationFromSpeed.At(velocity < 0 ? 1 - share : share);
}

TransportTransmission::GearAndPercentage TransportTransmission::GetCurrentGearAndPercentage(float speed) const {
    float share = ShareOfGear(speed);
    if (_currentGearIndex == 0 && share > 0.99f) return {1, 0}; // the top of the reverse gear is standing still
    return {_currentGearIndex, share};
}

} // namespace Vantor
