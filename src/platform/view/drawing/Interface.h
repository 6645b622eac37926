#pragma once

#include "platform/look/Camera.h"
#include "platform/view/drawing/Graphics.h"

namespace Vantor::Platform {

bool IsForCanvases(const Camera& camera); // such a camera only positions canvases, and draws no world
void DrawInterface(const Target& screen); // all canvases over the finished world

} // namespace Vantor::Platform
