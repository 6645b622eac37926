#pragma once

namespace Vantor::Platform {

// Registers cameras, renderers, lights, effects, materials and meshes, and adds the window and the drawing to the frame. Call it before
// AddWidgetKinds, so that the UI's input snapshot includes the window's latest events.
void AddViewKinds();

} // namespace Vantor::Platform
