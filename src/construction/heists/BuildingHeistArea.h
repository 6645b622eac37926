#pragma once

#include "cameras/buildings/Building.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/base/Tables.h"
#include "units/character/PlayerHooks.h"
#include "world/buildings/AreaChecker.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

class MinimapIcon;

// A rectangle of the city in which heist buildings stand.
class BuildingHeistArea final : public Component {
public:
    const std::string& Id() const { return _id; } // not used in this city

    bool Contains(Vector3 point) const;

    AreaChecker* TryGetAreaChecker() const { return _areaChecker.Get(); } // the zone in which guidance runs

    void SetMinimapAreaActiveIfPossible(bool isActive);

    void OnCreated() override { SetMinimapAreaActiveIfPossible(false); }

    static void Describe(Describer<BuildingHeistArea>& type) {
        using Area = BuildingHeistArea;
        type.Fields<&Area::_id, &Area::_boundsAnchor>();
        type.Optional<&Area::_minimapAreaDefault, &Area::_minimapAreaQuest, &Area::_areaChecker>();
    }

private:
    std::string _id;
    Ref<Object> _boundsAnchor; // its unit square is the bounds
    Ref<Object> _minimapAreaDefault, _minimapAreaQuest;
    Ref<AreaChecker> _areaChecker;
};

// Guides within one area: to the area, then to its buildings that have loot, then to the loot. With an icon template it marks only the
// buildings, on the minimap.
class BuildingHeistNavigationPresenter final : public Owner {
public:
    BuildingHeistNavigationPresenter(BuildingHeistArea& heistArea, const MinimapIcon* minimapIconPrefab, NavigationLayer navigationLayer)
        : _heistArea(heistArea), _minimapIconPrefab(minimapIconPrefab), _navigationLayer(std::move(navigationLayer)) {}

    void Run() { StartRoutine(RunRoutine()); }

    void Stop();

private:
    struct State {
        bool IsInsideHeistArea = false;
        Building* BuildingWithPlayer = nullptr;

        bool operator==(const State&) const = default;
    };

    Routine RunRoutine();
    State CalculateState() const;
    void AddNavigation();
    void RemoveNavigation();
    void RefreshBuildingEntrancePointers();
    void Mark(Building& building);
    void Unmark(Building& building);
    void RemovePointer(NavigationPointerView& pointer);

    Ref<BuildingHeistArea> _heistArea;
    const MinimapIcon* _minimapIconPrefab;
    NavigationLayer _navigationLayer;
    Uses<NavigationService> _navigationService;

    State _state;
    OrderedMap<Ref<Building>, std::vector<Ref<NavigationPointerView>>> _entrancePointerViews;
    OrderedMap<Ref<Building>, Ref<MinimapIcon>> _minimapIcons;
    Ref<NavigationPointerView> _areaPointerView;
};

// Shows the heist areas on the minimap, and starts the guidance in the one that the player walks into.
class BuildingHeistAreaPresenter final : public Owner, public IService, public IPlayStarted, public IUpdate {
public:
    void OnPlayStarted() override;
    void OnUpdate() override;

    bool IsInArea() const { return _areasWithPlayer > 0; }

private:
    void SetIconShowing(BuildingHeistArea& area, bool isShowing);
    Routine InAreaRoutine(Ref<BuildingHeistArea> area);

    std::vector<BuildingHeistArea*> _heistAreas; // they live as long as the level
    OrderedMap<Ref<BuildingHeistArea>, Ref<MinimapIcon>> _minimapIcons;
    const MinimapIcon* _minimapIconPrefab = nullptr;
    std::optional<NavigationLayer> _navigationLayer;
    int _areasWithPlayer = 0;
};

} // namespace Vantor
