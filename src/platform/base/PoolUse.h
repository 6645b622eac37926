#pragma once

#include <cstddef>

namespace Vantor::Platform {

// How often the main thread has needed memory that the block pool did not hold yet.
size_t PoolGrowth();

// Bytes that the block pool holds for later use. Tests of memory leave them out, or a leak could hide in them.
size_t UnusedPoolBytes();

} // namespace Vantor::Platform
