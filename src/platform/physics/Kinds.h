#pragma once

namespace Vantor::Platform {

void AddPhysicsKinds(); // registers colliders, bodies, joints and materials, and adds their work to the frame

} // namespace Vantor::Platform
