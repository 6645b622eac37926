#pragma once

#include "cameras/buildings/Building.h"
#include "platform/base/Tables.h"

namespace Vantor {

class UIBuildingEntranceOverhead;
class UITimerOverhead;

// Shows where heist buildings can be broken into: a zone on the floor and a sign at each door, or a countdown while the building is closed.
class BuildingEntrancesVisual {
public:
    BuildingEntrancesVisual(Object& player, float distanceToShowEnter, float distanceToHideEnter)
        : _player(player), _distanceToShowEnter(distanceToShowEnter), _distanceToHideEnter(distanceToHideEnter) {}

    void AddBuilding(Building& building);
    void Show(); // the areas of buildings without a countdown
    void HideAreas();
    void UpdateAreas();
    bool IsPointInside(const Building& building, Vector3 point) const;

    void AddUnlockedBuilding(const Building& building); // hides its zones

    void RemoveUnlockedBuilding(const Building& building) { _buildings.Get(building).IsUnlocked = false; }

    void AddTimer(const Building& building);
    void RemoveTimer(const Building& building);
    void ShowTimers();
    void HideTimers();
    void UpdateBuildingTimers(const Building& building, float timerTime, float progress);

private:
    struct EntranceArea {
        Ref<AreaWithOverhead> Area;
        Ref<UIBuildingEntranceOverhead> Overhead;
        bool IsOverheadShown = false;
    };

    struct Marks {
        std::vector<EntranceArea> Areas;
        std::vector<Ref<UITimerOverhead>> Timers;
        bool AreAreasShown = true, IsUnlocked = false;
    };

    void SetShown(EntranceArea& area, bool isZoneShown, bool isOverheadShown) const;

    Ref<Object> _player;
    float _distanceToShowEnter, _distanceToHideEnter; // m
    OrderedMap<Ref<Building>, Marks> _buildings;
};

} // namespace Vantor
