#pragma once

namespace Vantor {

void AddProvingKinds(); // the test scene for physics, paths and ragdolls

} // namespace Vantor
