#pragma once

#include "platform/view/Camera.h"

namespace Vantor::Platform {

void GatherParticles(const Camera& camera); // boxes join the solid meshes, discs the flat renderers

} // namespace Vantor::Platform
