#pragma once

namespace Vantor::Platform {

void AddViewKinds(); // cameras, renderers, light, effects; materials and meshes of content files; drawing's place in the frame

} // namespace Vantor::Platform
