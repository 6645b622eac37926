#pragma once

namespace Vantor {

void AddConstructKinds(); // of the constructs and their orders

} // namespace Vantor
