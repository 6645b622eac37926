#pragma once

#include <filesystem>

namespace Vantor::Platform {

// From now on a crash writes its call stack to this file, and to the standard error output. The process then ends as it would have done.
void KeepStackOfCrash(const std::filesystem::path& file);

} // namespace Vantor::Platform
