/*
 * Draws one random layout index for each layer type and then switches on, lists or reads the
 * layout at that index, so a new draw shows in the scene only after ActivateLayer.
 */
#include "construction/heists/BuildingObjects.h"

#include "platform/base/Random.h"
#include "platform/content/Content.h"

namespace Vantor {

void BuildingObjects::UpdateRandomLayer() {
    for (size_t type = 0; type < _selectedLayerIndices.size(); ++type)
        _selectedLayerIndices[type] = size_t(GameRandom().Below(int(LayersByType()[type]->size())));
}

auto BuildingObjects::Selected(BuildingObjectLayerType type) const -> const ObjectsLayer& {
    return LayersByType()[size_t(type)]->at(_selectedLayerIndices[size_t(type)]);
}

void BuildingObjects::ActivateLayer(BuildingObjectLayerType type) {
    DeactivateAllLayers();
    Selected(type).Root->SetActive(true);
}

void BuildingObjects::DeactivateAllLayers() {
    for (const auto* layers : LayersByType())
        for (const ObjectsLayer& layer : *layers) layer.Root->SetActive(false);
}

std::vector<Ref<BuildingObjectSpawnPoint>> BuildingObjects::GetCurrentSpawnPoints(BuildingObjectLayerType type) const {
    std::vector<Ref<BuildingObjectSpawnPoint>> points;
    // Points are found even while the layout is switched off, so the result does not depend on
    // ActivateLayer.
    Selected(type).Root->FindAllDown(points, Inactive::Include);
    return points;
}

// Selected reads one entry of a list by index, so a list without layouts would have none to give.
void Check(const BuildingObjects& objects, Problems& problems) {
    if (std::ranges::any_of(objects.LayersByType(), [](const auto* layers) { return layers->empty(); }))
        problems.Add("objectLayers", "each of the three lists needs a layout");
}

} // namespace Vantor
