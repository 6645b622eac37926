#pragma once

#include <cstdint>

namespace Vantor::Platform {

uint64_t OwnersMade(); // since the program began: objects, components, services, presenters, quest steps

} // namespace Vantor::Platform
