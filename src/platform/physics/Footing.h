#pragma once

#include "platform/physics/Simulation.h"

namespace Vantor::Platform {

// Our additions to the library's step. Without them thin objects fall through the street, people hop over seams and cars flip at kerbs.

void PressSprings(Simulation& world, Rigid& rigid); // before the solver
void LimitPushes(Simulation& world); // after the solver: keeps a person from pushing cars
void GuardWay(Simulation& world, Rigid& rigid); // after the move: stops tunnelling through walls and ground
void PlaceFeet(Simulation& world, Rigid& rigid, Vector3 before); // before: the feet's previous position

} // namespace Vantor::Platform
