#pragma once

#include "core/services/CoroutineHost.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/base/Tables.h"
#include "quests/map/MapIconSpecificationFactory.h"
#include "quests/map/UIMapView.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

class NavigationService;

// Keeps the routes, business icons and quest targets of the open map in step with the game. MapPresenter starts and stops it.
class MapPresentationSession final : public Owner {
public:
    MapPresentationSession(
        UIMapView& mapView, const MapCameraController& mapCameraController, const MapIconSpecificationFactory& iconSpecificationFactory);

    void Start(); // refreshes at once, and then every frame
    void Stop(); // also removes the live content from the view
    bool TryAddBusinessCombatPower(const BusinessId& id, int combatPower); // a later value for the same business is ignored

    void RefreshRoadNavigationPaths();
    void RefreshLoopedBusinessIcons();
    void RefreshQuestLineNavigationTargets();

private:
    struct NavigationLayerRoadRendererHandles {
        UIMapViewRoadRendererHandle StartOffRoadHandle, RoadHandle, EndOffRoadHandle;
    };

    Routine RefreshRoutine(void (MapPresentationSession::*refresh)());
    void RefreshRoadNavigationPaths(const NavigationLayer& layer, const NavigationLayerRoadRendererHandles& handles);
    void DestroyRoadRenderers(const NavigationLayerRoadRendererHandles& handles);
    void PresentLoopedBusinessIcons(const BusinessId& id, std::span<const MapIconSpecification> specifications);

    Ref<UIMapView> _mapView;
    const MapCameraController& _mapCameraController;
    const MapIconSpecificationFactory& _iconSpecificationFactory;
    Uses<NavigationService> _navigationService;
    Uses<BusinessSpotService> _businessSpotService;

    OrderedMap<std::string, NavigationLayerRoadRendererHandles> _roadRendererHandlesByLayer; // by the layer's name
    OrderedMap<BusinessId, std::vector<MapIconSpecification>> _presentedLoopedBusinessIconSpecifications;
    std::vector<MapIconSpecification> _presentedQuestLineNavigationTargetIconSpecifications;
    OrderedMap<BusinessId, int> _combatPowerByBusinessId;
    CoroutineStorage _coroutineStorage;
};

} // namespace Vantor
