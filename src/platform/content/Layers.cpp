/*
 * Keeps the table of layer numbers and names for content; NameLayers replaces it whole, and the
 * two lookups read it.
 */
#include "platform/content/Layers.h"

namespace Vantor::Platform {

// Holds views, so the text behind the names must outlive the table.
static std::vector<std::pair<int, std::string_view>> layers = {{0, "Default"}};

void NameLayers(std::vector<std::pair<int, std::string_view>> names) { layers = std::move(names); }

std::optional<int> FindLayer(std::string_view name) {
    for (const auto& [number, known] : layers)
        if (known == name) return number;
    return std::nullopt;
}

std::vector<std::string_view> LayerNames() {
    std::vector<std::string_view> names;
    for (const auto& [number, name] : layers) names.push_back(name);
    return names;
}

} // namespace Vantor::Platform
