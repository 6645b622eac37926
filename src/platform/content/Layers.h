#pragma once

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Names the 32 layers for content files. Call it once, before content is read.
void NameLayers(std::vector<std::pair<int, std::string_view>> names);
std::optional<int> FindLayer(std::string_view name);
std::vector<std::string_view> LayerNames();

} // namespace Vantor::Platform
