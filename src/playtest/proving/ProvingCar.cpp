/*
 * Drives a car round its points by setting the velocity and spin of its body in each physics step,
 * and records its rounds and steepest tilt for the report.
 */
#include "playtest/proving/ProvingCar.h"

#include "platform/data/Describe.h"
#include "platform/time/Clock.h"

#include <algorithm>

namespace Vantor {

void ProvingCar::Describe(Describer<ProvingCar>& type) { type.Fields<&ProvingCar::_points>().Optional<&ProvingCar::_speed>(); }

// Starts with the point that lies straightest ahead.
void ProvingCar::OnStarted() {
    auto turn = [&](Vector3 point) { return Angle(GetObject().Forward(), point - GetObject().Position()); };
    // Starting at point 2 of 4, the first round is over after points 2 and 3.
    _next = static_cast<size_t>(std::ranges::min_element(_points, {}, turn) - _points.begin());
}

void ProvingCar::OnPhysicsStep() {
    constexpr float near = 4, acceleration = 5, steering = 3; // m; m/s2; 1/s
    constexpr float grip = 0.2f; // the share of the sideways speed that a physics step removes
    auto& body = GetObject().Get<Body>();
    Vector3 forward = body.Rotation() * Vector3(0, 0, 1), right = body.Rotation() * Vector3(1, 0, 0);
    SteepestTilt = std::max(SteepestTilt, Angle(body.Rotation() * WorldUp, WorldUp));
    Vector3 way = Flat(_points[_next] - body.Position());
    if (way.Length() < near && ++_next == _points.size()) {
        _next = 0;
        ++Rounds;
    }
    // In the air it keeps its momentum; tilt and points are already counted above.
    if (!body.IsOnGround()) return;
    float turn = ShorterTurn(Yaw(forward), Yaw(way)) * ToRadians;
    Vector3 velocity = body.Velocity(), spin = body.Spin();
    float speed = Dot(velocity, forward), step = Clock::FixedStep();
    // Full speed up to 0.2 rad off course, 40 % from 0.8 rad on: 3.6 of 9 m/s.
    float wanted = _speed * std::clamp(1.2f - std::abs(turn), 0.4f, 1.0f);
    // Changes only the forward and sideways parts, so falling goes on.
    velocity += forward * (MoveTowards(speed, wanted, acceleration * step) - speed) - right * (Dot(velocity, right) * grip);
    body.SetVelocity(velocity);
    // The limit is reached at 0.5 rad. Pitch and roll stay with the physics.
    body.SetSpin({spin.x, std::clamp(turn * steering, -1.5f, 1.5f), spin.z});
}

} // namespace Vantor
