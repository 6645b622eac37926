#pragma once

#include "platform/look/Camera.h"

namespace Vantor::Platform {

void GatherParticles(const Camera& camera); // boxes join the solid meshes, discs and flat streaks the flat renderers
float StreakWidth(float size, float distance); // metres; a streak close to the eye looks no thicker than one a few metres away

} // namespace Vantor::Platform
