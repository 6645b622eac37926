#pragma once

namespace Vantor::Platform {

void AddPhysicsKinds(); // colliders, bodies, joints, materials, and their work in the frame

} // namespace Vantor::Platform
