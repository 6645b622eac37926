#pragma once

namespace Vantor::Platform {

// Animators, limb rigs and timelines; clips and controllers of content files; their place in the frame.
void AddAnimationKinds();

} // namespace Vantor::Platform
