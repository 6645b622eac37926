#pragma once

#include "core/Core.h"
#include "navigation/guidance/GuidanceMark.h"

#include <optional>

namespace Vantor {

// Leads the player to a place that was tapped on the world map, until they arrive, tap it again or choose a task. MapPresenter owns it.
class MapDestination final : public Owner {
public:
    MapDestination(); // needs the level's services

    void Toggle(Vector3 place); // leads there, or no longer if it did
    void Drop();

    std::optional<Vector3> Place() const { return _place; }

private:
    Routine WatchArrival();

    NavigationLayer _layer;
    GuidanceMark _mark;
    std::optional<Vector3> _place;
};

} // namespace Vantor
