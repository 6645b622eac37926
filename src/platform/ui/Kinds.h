#pragma once

namespace Vantor::Platform {

void AddWidgetKinds(); // the components of this folder, their keys in content, and their place in the frame

} // namespace Vantor::Platform
