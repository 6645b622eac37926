#pragma once

#include "cameras/buildings/Building.h"
#include "platform/base/Tables.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/widgets/AreaWithOverhead.h"

#include <span>
#include <vector>

namespace Vantor {

// Places an overhead of type T above each entrance area of some buildings, and shows or hides those of one building together.
// Not used in this city.
template <std::derived_from<UIOverheadElement> T> class BuildingAutoHideOverheadsController {
public:
    BuildingAutoHideOverheadsController(std::span<Building* const> buildings, OverheadAutoHideData autoHideData)
        : _autoHideData(std::move(autoHideData)) {
        for (Building* building : buildings) _overheadElements.Add(*building, std::vector<Ref<T>>());
    }

    void Init() { // before any Show or Hide
        for (auto& [building, elements] : _overheadElements)
            for (const auto& area : building->AreaWithOverhead()) elements.emplace_back(_overheadSystem.Add<T>(area->OverheadTarget()));
    }

    void Show(Building& building) {
        if (!_showedBuildings.Add(building)) return;
        for (const Ref<T>& element : _overheadElements.Get(building)) _overheadSystem.ShowWithAutoHide(*element, _autoHideData);
    }

    void Hide(Building& building) {
        if (!_showedBuildings.Remove(building)) return;
        for (const Ref<T>& element : _overheadElements.Get(building)) _overheadSystem.Hide(*element);
    }

private:
    OverheadAutoHideData _autoHideData;
    UIOverheadSystem& _overheadSystem = UISystem::Get<UIOverheadSystem>();
    OrderedMap<Ref<Building>, std::vector<Ref<T>>> _overheadElements;
    OrderedSet<Ref<Building>> _showedBuildings;
};

} // namespace Vantor
