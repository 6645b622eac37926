/*
 * Hands the platform its layer setup in one call: the collision table, the masks for physics, and
 * the names of layers and navigation areas.
 */
#include "core/utility/Layers.h"

#include "core/utility/NavMeshAreas.h"
#include "platform/content/Layers.h"
#include "platform/data/Enums.h"
#include "platform/navigation/Navigation.h"

namespace Vantor {

void SetUpLayers() {
    Platform::PhysicsSettings settings;
    settings.Meets = LayersMeet;
    settings.Solid = MaskOf(Layer::Ground, Layer::Walls);
    settings.Footing = MaskOf(Layer::Default, Layer::Ground, Layer::Walls, Layer::Props, Layer::Cars, Layer::Farmable);
    std::vector<std::pair<int, std::string_view>> names;
    // Layer numbers have gaps (3 and 6 are unused), so each name travels with its number.
    for (auto [layer, name] : Platform::MembersOf<Layer>()) names.emplace_back(std::to_underlying(layer), name);
    Platform::Physics::SetUp(settings);
    Platform::NameLayers(names);

    // Here the position in the list stands for the number, so a new area must take the next
    // number.
    std::vector<std::string_view> areas; // navigation areas are numbered without gaps
    for (auto [area, name] : Platform::MembersOf<NavMeshArea>()) areas.push_back(name);
    Platform::Navigation::NameAreas(areas);
}

} // namespace Vantor
