#pragma once

namespace Vantor::Platform {

void DrawScreen(); // one frame: all cameras by their order, then the canvases

} // namespace Vantor::Platform
