#pragma once

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// What the 32 layers are called in content files. The game says so once, before it reads any.
void NameLayers(std::vector<std::pair<int, std::string_view>> names);
std::optional<int> FindLayer(std::string_view name);
std::vector<std::string_view> LayerNames();

} // namespace Vantor::Platform
