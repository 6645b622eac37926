#pragma once

namespace Vantor::Platform {

// Cameras, renderers, light, effects; materials and meshes of content files; the window's and the drawing's place in the frame. Before
// AddWidgetKinds, whose snapshot of touches then holds what the window has just read.
void AddViewKinds();

} // namespace Vantor::Platform
