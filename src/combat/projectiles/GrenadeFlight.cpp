/*
 * Computes a grenade's pose from the time since the throw, with no state that changes between
 * calls. Both factories reduce their input to a flight time, a gravity and an upward speed that
 * bring the arc back to height 0 on landing. That height is added to the straight line between the
 * two ends, so they may lie at different levels.
 */
#include "combat/projectiles/GrenadeFlight.h"

#include "core/geometry/VectorExtensions.h"

namespace Vantor {

GrenadeFlight::GrenadeFlight(Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float timeToLand, float gravity,
    float initialVelocityY, bool bouncy)
    : _initialPosition(initialPosition),
      _landingPosition(landingPosition),
      _rotationSpeed(rotationSpeed),
      _timeToLand(timeToLand),
      _gravity(gravity),
      _initialVelocityY(initialVelocityY),
      _isBouncy(bouncy) {}

GrenadeFlight GrenadeFlight::CreateFromTimeToLand(
    Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float maxHeight, float timeToLand, bool withBounce) {
    float half = timeToLand / 2;
    // Avoids a division by zero; GetPositionAtTime reports such a flight as landed at once.
    if (half <= 0) return {initialPosition, landingPosition, rotationSpeed, 0, 0, 0, withBounce};
    // The apex lies at half time. Height 3 in 2 s gives gravity 6 and speed 6: 6 - 3 = 3 after 1
    // s, 12 - 12 = 0 after 2 s.
    return {initialPosition, landingPosition, rotationSpeed, timeToLand, 2 * maxHeight / (half * half), 2 * maxHeight / half, withBounce};
}

GrenadeFlight GrenadeFlight::CreateFromAngle(
    Vector3 initialPosition, Vector3 landingPosition, float rotationSpeed, float horizontalVelocity, bool withBounce) {
    constexpr float firstHop = 0.9f; // of the way
    float time = horizontalVelocity > 0 ? Flat(landingPosition - initialPosition).Length() / horizontalVelocity : 0;
    if (withBounce) landingPosition = SetY(Lerp(initialPosition, landingPosition, firstHop), landingPosition.y);
    return {initialPosition, landingPosition, rotationSpeed, time, DefaultGravity, time * DefaultGravity * 0.5f, withBounce};
}

GrenadeFlight::CalculationResult GrenadeFlight::GetPositionAtTime(float time) const {
    float share = _timeToLand > 0 ? time / _timeToLand : 1;
    Vector3 way = Flat(_landingPosition - _initialPosition);
    Quaternion rotation = AngleAxis(_rotationSpeed * time, Normalize(ToXZ(Ortho(ToXZ(way)), 0)));
    auto heightAt = [this](float velocity, float seconds) { return velocity * seconds - 0.5f * _gravity * seconds * seconds; };

    if (_isBouncy && share > 1) {
        constexpr float hopLength = 0.2f, hopSpeed = 0.6f; // shares of the first arc's
        float height = heightAt(hopSpeed * _initialVelocityY, time - _timeToLand);
        // The hop also starts at height 0, so a low height counts as landed only past share 1.4.
        // It is down again at 1.6: a 10 m throw lands at 9 m and hops 0.2 * 0.6 * 9 = 1.08 m.
        return {IncY(_landingPosition + way * (hopLength * Clamp01(share - 1)), height), rotation, share > 1.4f && height < 0.05f};
    }
    if (share >= 0.999f) return {_landingPosition, rotation, true};
    return {IncY(Lerp(_initialPosition, _landingPosition, share), heightAt(_initialVelocityY, time)), rotation, false};
}

} // namespace Vantor
