/*
 * Remembers door states by id, apart from the doors, so a state can be set before the scene with
 * its door has loaded. OnStart replays the finished quest steps, and AddScene applies what is
 * remembered to doors that arrive later.
 */
#include "world/buildings/DoorEntranceService.h"

#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

void DoorEntranceService::OnStart() {
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<SetOpenedDoorEntranceConfig>())
        SetOpenedImmediately(step->Id, step->IsOpened);
}

void DoorEntranceService::AddScene(Scene loadedScene) {
    for (DoorEntrance* entrance : loadedScene.Components<DoorEntrance>(Inactive::Include)) {
        if (entrance->Id().empty()) continue;
        // If two doors share an id, the one loaded last takes the place of the other.
        _entrancesById[entrance->Id()] = entrance;
        if (const bool* isOpened = _cachedOpenedEntrances.Find(entrance->Id())) entrance->SetOpenedImmediatelyIfUnblocked(*isOpened);
    }
}

void DoorEntranceService::SetOpenedImmediately(const std::string& id, bool isOpened) {
    _cachedOpenedEntrances[id] = isOpened;
    if (auto* entrance = _entrancesById.Find(id)) (*entrance)->SetOpenedImmediatelyIfUnblocked(isOpened);
}

} // namespace Vantor
