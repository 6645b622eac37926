#pragma once

namespace Vantor::Platform {

void AddSceneKinds(); // registers the components that content files can name

} // namespace Vantor::Platform
