#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/scene/Scenes.h"
#include "world/buildings/AreaChecker.h"

namespace Vantor {

// An area that cannot be reached on foot yet. Each pair of start and end points lies on opposite sides of the barrier that closes it.
class FarmBlockerZoneView final : public Component {
public:
    bool Contains(Vector3 position) const;
    bool CanBeUnlocked() const; // a short path joins one pair of points

    static void Describe(Describer<FarmBlockerZoneView>& type) {
        using Zone = FarmBlockerZoneView;
        type.Fields<&Zone::_checkers, &Zone::_navMeshCheckerStart, &Zone::_navMeshCheckerEnd>();
    }

private:
    friend void Check(const FarmBlockerZoneView& zone, Problems& problems);

    std::vector<Ref<AreaChecker>> _checkers;
    std::vector<Ref<Object>> _navMeshCheckerStart, _navMeshCheckerEnd;
};

// Keeps quests from pointing at nodes that the player cannot reach. FarmService drives it.
class FarmBlockerService final : public Owner {
public:
    void AddBlockerZones(Scene scene);
    void ResetBlockerZones(); // locks all again
    void TryUnlockZones();
    bool IsAvailable(Vector3 position) const;

private:
    struct Zone {
        Ref<FarmBlockerZoneView> View;
        bool IsLocked = true;
    };

    std::vector<Zone> _zones;
};

} // namespace Vantor
