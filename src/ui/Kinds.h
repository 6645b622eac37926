#pragma once

namespace Vantor {

void AddUiKinds(); // the components and records of ui/

} // namespace Vantor
