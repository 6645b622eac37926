#pragma once

namespace Vantor {

void AddGuidanceKinds(); // the components and records of navigation/

} // namespace Vantor
