#pragma once

namespace Vantor {

inline constexpr float HomeChangeTime = 0.7f; // seconds that a quest waits after it has changed a home

void AddUnlockSteps();
void AddFeatureSteps();

} // namespace Vantor
