#pragma once

namespace Vantor::Platform {

void AddNavigationKinds(); // once, before content is read

} // namespace Vantor::Platform
