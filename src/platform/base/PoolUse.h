#pragma once

#include <cstddef>

namespace Vantor::Platform {

// Bytes that the block pool holds for later use. Tests of memory leave them out, or a leak could hide in them.
size_t UnusedPoolBytes();

} // namespace Vantor::Platform
