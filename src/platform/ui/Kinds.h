#pragma once

namespace Vantor::Platform {

void AddWidgetKinds(); // registers this folder's components and object keys, and adds their work to the frame

} // namespace Vantor::Platform
