#pragma once

namespace Vantor {

void AddProvingKinds(); // the ground where physics, paths and ragdolls are tried

} // namespace Vantor
