/*
 * Starts each active light once when the level begins and gathers its signals, then answers
 * drivers by asking the signals in turn until one forbids the move.
 */
#include "city_life/driving/TrafficLightService.h"

#include "platform/scene/Scenes.h"

#include <algorithm>

namespace Vantor {

void TrafficLightService::OnAwake() {
    std::vector<TrafficLight*> lights;
    Scenes::FindAll(lights, Inactive::Skip);
    for (TrafficLight* light : lights) {
        light->Init();
        light->AddLogics(_logics);
    }
}

bool TrafficLightService::IsProhibited(Vector3 position, Vector3 direction) const {
    return std::ranges::any_of(_logics, [&](const TrafficLightLogic* logic) { return logic->IsMoveProhibited(position, direction); });
}

} // namespace Vantor
