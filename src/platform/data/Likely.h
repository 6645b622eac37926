#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Type;

// "; did you mean GroupIds?", or nothing.
std::string DidYouMean(std::string_view wrong, const std::vector<std::string_view>& words);
std::string DidYouMean(std::string_view wrong, std::span<const Type* const> kinds);

} // namespace Vantor::Platform
