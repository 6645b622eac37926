#pragma once

#include "cameras/buildings/BuildingVisibility.h"
#include "cameras/buildings/CameraHiddenObject.h"
#include "units/widgets/AreaWithOverhead.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/DoorEntrance.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>
#include <vector>

namespace Vantor {

enum class BuildingState { AlwaysOpen, AlwaysClosed, AvailableForHeist, ClosedBySkill };

// A building that can be entered.
class Building final : public IHiddenObject, public ISceneRootHost {
public:
    void Init(); // once, when its part is loaded

    const std::string& Id() const { return _id; } // may be empty

    BuildingState State() const { return _state; }

    BuildingVisibility& Visibility() const { return *_buildingVisibility; }

    const std::vector<Ref<DoorEntrance>>& Entrances() const { return _buildingDoors; }

    const std::vector<Ref<Vantor::AreaWithOverhead>>& AreaWithOverhead() const { return _areaWithOverhead; }

    // Not used in this city.
    AreaChecker& UnlockAreaChecker() const { return *_unlockAreaChecker; } // where the player stands to unlock it; few have one

    const Object& Inside() const { return *_inside; } // has the inside areas below it

    bool Contains(Vector3 position) const; // true if any of its inside areas contains the position

    void Show() override { Visibility().SetTransparent(false); }

    void Hide() override { Visibility().SetTransparent(true); }

    void AddSceneRoots(std::vector<Object*>& buffer) override { buffer.push_back(&GetObject()); } // activated as a whole

    static void Describe(Describer<Building>& type) {
        type.Fields<&Building::_id, &Building::_state, &Building::_inside>().Optional<&Building::_unlockAreaChecker>();
    }

private:
    std::string _id;
    BuildingState _state = BuildingState::AlwaysOpen;
    Ref<Object> _inside; // the parent of the inside areas
    Ref<AreaChecker> _unlockAreaChecker;

    Ref<BuildingVisibility> _buildingVisibility;
    std::vector<Ref<DoorEntrance>> _buildingDoors;
    std::vector<Ref<AreaChecker>> _insideAreaCheckers;
    std::vector<Ref<Vantor::AreaWithOverhead>> _areaWithOverhead;
};

} // namespace Vantor
