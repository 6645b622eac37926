/*
 * Registers the component and content types of heist buildings and homes, and adds the makers of
 * the services that run them. The two functions share no state: one takes no argument, and the
 * other fills the ServiceMakers its caller passes in.
 */
#include "construction/heists/Kinds.h"

#include "construction/heists/BuildingHeistArea.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/heists/HeistService.h"
#include "construction/home/CrewMemberConfig.h"
#include "construction/home/HomeService.h"
#include "hud/minimap/MinimapIcon.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddHouseKinds() {
    // The first type argument is the family that the others are registered under, so components
    // and content need separate calls.
    AddKinds<Component, BuildingObjects, BuildingObjectSpawnPoint, HomeView, RoomView, UIOverheadSkillBlocker>();
    AddKinds<Component, BuildingHeistArea, SecurityCameraView>();
    AddKinds<Content, BuildingHeistConfig, CrewMemberConfig>();
    AddKinds<Content, BuildingLockServiceConfig, BuildingObjectSpawnConfig, BuildingObjectsServiceConfig>();
}

void AddHouseServices(ServiceMakers& makers) {
    makers.Add<BuildingObjectsService>();
    makers.Add<BuildingLockService>();
    makers.Add<HeistService>();
    makers.Add<BuildingHeistAreaPresenter>();
    makers.Add<HomeService>();
}

} // namespace Vantor
