#pragma once

namespace Vantor::Platform {

void DrawScreen(); // one frame: all cameras by their order, then the canvases
void ShowScreen(); // in the window

} // namespace Vantor::Platform
