/*
 * Keeps two remembered settings, the set of active ids and one flag for the parkour marks, and
 * applies them from both sides. A change reaches the objects already collected, and AddScene gives
 * the remembered setting to objects that load later, so the order of loading and quest steps does
 * not matter.
 */
#include "quests/world/SceneObjectActivateByIdService.h"

#include "player/movement/ParkourObject.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "story/SwitchConfigs.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/utility/SceneObjectById.h"

namespace Vantor {

void SceneObjectActivateByIdService::OnAwake() {
    const auto& line = Services::Get<QuestLineStateService>();
    _areParkourObjectsActive = line.IsAnyDone<SetParkourEffectActivityConfig>();
    // Finished steps are replayed one after another, so the last one for an id decides.
    for (const auto* step : line.FindDone<SetQuestSceneObjectActivityConfig>()) SetObjectsActive(step->ActivateObjectId, step->Active);
}

void SceneObjectActivateByIdService::AddScene(Scene scene) {
    for (SceneObjectById* object : FindAllPlaced<SceneObjectById>(scene)) {
        _sceneObjectByIds[object->Id()].emplace_back(object);
        // This overrides whatever state the object had in its scene.
        object->SetActive(_activeSceneObjectIds.Contains(object->Id()));
    }
    for (ParkourVisualTag* tag : FindAllPlaced<ParkourVisualTag>(scene)) {
        _parkourObjects.emplace_back(tag);
        tag->SetActive(_areParkourObjectsActive);
    }
}

void SceneObjectActivateByIdService::SetObjectsActive(const std::string& id, bool active) {
    bool hasChanged = active ? _activeSceneObjectIds.Add(id) : _activeSceneObjectIds.Remove(id);
    // A repeated request ends here without touching the objects.
    if (!hasChanged) return;
    // An id with no loaded objects gets an empty list here, and AddScene catches up later.
    for (const Ref<SceneObjectById>& object : _sceneObjectByIds[id]) object->SetActive(active);
}

void SceneObjectActivateByIdService::SetParkourObjectActive(bool active) {
    _areParkourObjectsActive = active;
    for (const Ref<ParkourVisualTag>& tag : _parkourObjects) tag->SetActive(active);
}

} // namespace Vantor
