#pragma once

#include "platform/physics/Simulation.h"

namespace Vantor::Platform {

inline constexpr float StepSeconds = 0.02f;

// What a step adds to the library's: it alone lets thin things fall through the street, people hop over every seam, and cars turn over at
// a kerb.

void PressSprings(Simulation& world, Rigid& rigid); // before the solver
void LimitPushes(Simulation& world); // after it: a person moves no car by running against it
void GuardWay(Simulation& world, Rigid& rigid); // when it has moved: nothing passes walls and ground
void PlaceFeet(Simulation& world, Rigid& rigid, Vector3 before); // before: where the feet were

} // namespace Vantor::Platform
