#pragma once

namespace Vantor::Platform {

// Registers animators, limb rigs, timelines, clips and controllers, and adds their work to the frame.
void AddAnimationKinds();

} // namespace Vantor::Platform
