/*
 * Decides whether a position lies in a zone that is still locked. Zones are gathered scene by
 * scene and start locked. An unlock pass searches the navigation mesh for a short enough path
 * between one start and end pair, and the flag it stores answers the later queries, which search
 * no path themselves.
 */
#include "construction/farming/FarmBlockerService.h"

#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"

namespace Vantor {

void Check(const FarmBlockerZoneView& zone, Problems& problems) {
    if (zone._navMeshCheckerStart.size() != zone._navMeshCheckerEnd.size()) problems.Add("navMeshCheckerEnd", "each start needs one end");
}

bool FarmBlockerZoneView::Contains(Vector3 position) const {
    return std::ranges::any_of(_checkers, [&](const Ref<AreaChecker>& checker) { return checker->Contains(position); });
}

bool FarmBlockerZoneView::CanBeUnlocked() const {
    constexpr float reach = 0.2f, longestDetour = 5; // m; a multiple of the straight distance
    NavFilter filter{NavMeshAreaMasks::Roads | NavMeshAreaMasks::Walkable};
    for (size_t i = 0; i < _navMeshCheckerStart.size(); ++i) {
        Vector3 start = _navMeshCheckerStart[i]->Position(), end = _navMeshCheckerEnd[i]->Position();
        // A pair with a point more than 0.2 m from the road or walkable mesh cannot prove the way
        // open, so the next pair is tried.
        if (!Navigation::Nearest(start, reach, filter) || !Navigation::Nearest(end, reach, filter)) continue;
        // Points 4 m apart may be joined by up to 20 m of path; a longer way round the barrier
        // does not open the zone.
        if (Navigation::HasPath(start, end, filter, longestDetour * Distance(start, end))) return true;
    }
    return false;
}

void FarmBlockerService::AddBlockerZones(Scene scene) {
    for (FarmBlockerZoneView* view : scene.Components<FarmBlockerZoneView>(Inactive::Include)) _zones.push_back({view});
}

void FarmBlockerService::ResetBlockerZones() {
    for (Zone& zone : _zones) zone.IsLocked = true;
}

void FarmBlockerService::TryUnlockZones() {
    // An open zone skips the path search and stays open until the next reset.
    for (Zone& zone : _zones) zone.IsLocked = zone.IsLocked && !zone.View->CanBeUnlocked();
}

bool FarmBlockerService::IsAvailable(Vector3 position) const {
    return std::ranges::none_of(_zones, [&](const Zone& zone) { return zone.IsLocked && zone.View->Contains(position); });
}

} // namespace Vantor
