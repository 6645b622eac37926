#include "navigation/Kinds.h"

#include "activities/deliveries/AttractionFx.h"
#include "app/flow/GameplayServicesInitter.h"
#include "core/services/ServiceMakers.h"
#include "hud/minimap/MinimapIcon.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationPointersService.h"
#include "navigation/guidance/SpritePathView.h"
#include "navigation/guidance/TargetNavigation.h"
#include "navigation/map/MapIconSpecificationFactory.h"
#include "navigation/map/MapService.h"
#include "navigation/map/UIMapButton.h"
#include "navigation/map/UIMapView.h"
#include "navigation/routes/RoadNavigationService.h"
#include "navigation/zones/NavigationCircle.h"
#include "navigation/zones/SuckZoneService.h"
#include "platform/data/Describe.h"
#include "ui/widgets/LockView.h"

namespace Vantor {

void AddGuidanceKinds() {
    AddKinds<Component, MinimapPathView, MinimapPointView, NavigationArrow, NavigationCircle, NavigationPointerView, RoadNavigationElement,
        SpritePathView, SuckZone>();
    AddKinds<Component, UIMapButton, UIMapButtonView, UIMapIcon, UIMapPicture, UIMapView, UIMapViewBossIcon, UIMapViewDistrictLabel,
        UIMapViewProgressPanel, UIMapViewProgressPanelHead>();
    AddKinds<Content, NavigationAssets, ProgressionBranchAssets>();
}

void AddGuidanceServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    level.IsDungeon() ? makers.Omit<MapService>() : makers.Add<MapService>();
    makers.Add<NavigationLayerSwitcher>();
    makers.Add<NavigationPointersService>();
    makers.Add<NavigationService>();
    makers.Add<RoadNavigationService>();
    makers.Add<SuckZoneService>();
}

} // namespace Vantor
