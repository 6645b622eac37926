#pragma once

namespace Vantor::Platform {

void AddSceneKinds(); // the components that content files can name

} // namespace Vantor::Platform
