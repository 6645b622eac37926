#pragma once

namespace Vantor {

void AddShowKinds(); // what the scenes in content/scenes/show need beyond the platform's own

} // namespace Vantor
