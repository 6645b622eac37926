#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

void GatherParticles(const Camera& camera); // boxes go to the solid things, discs to the flat ones

} // namespace Vantor::Platform
