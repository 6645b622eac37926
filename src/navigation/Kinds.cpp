/*
 * Registers what guidance needs in two separate steps: the component and content types, and the
 * services of a level. A new type or service of this kind has to be added to the matching list
 * here.
 */
#include "navigation/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "hud/minimap/MinimapIcon.h"
#include "navigation/guidance/AttractionFx.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "navigation/guidance/NavigationPointersService.h"
#include "navigation/guidance/SpritePathView.h"
#include "navigation/guidance/TargetNavigation.h"
#include "navigation/routes/RoadNavigationService.h"
#include "navigation/zones/NavigationCircle.h"
#include "navigation/zones/SuckZoneService.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "ui/widgets/LockView.h"

namespace Vantor {

void AddGuidanceKinds() {
    AddKinds<Component, MinimapPathView, MinimapPointView, NavigationArrow, NavigationCircle, NavigationPointerView, RoadNavigationElement,
        SpritePathView, SuckZone>();
    AddKinds<Component, AttractionFx>();
    AddKinds<Content, NavigationAssets, ProgressionBranchAssets>();
}

// The level setup is not read, so each call adds the same five services whatever the level is.
void AddGuidanceServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<NavigationLayerSwitcher>();
    makers.Add<NavigationPointersService>();
    makers.Add<NavigationService>();
    makers.Add<RoadNavigationService>();
    makers.Add<SuckZoneService>();
}

} // namespace Vantor
