#pragma once

namespace Vantor {

void AddAppKinds(); // the components and records of app/

} // namespace Vantor
