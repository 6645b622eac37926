#include "construction/heists/Kinds.h"

#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/home/HomeService.h"
#include "hud/overheads/UIOverheadSkillBlocker.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddHouseKinds() {
    AddKinds<Component, BuildingObjects, BuildingObjectSpawnPoint, HomeView, RoomView, UIOverheadSkillBlocker>();
    AddKinds<Content, BuildingLockServiceConfig, BuildingObjectSpawnConfig, BuildingObjectsServiceConfig>();
}

void AddHouseServices(ServiceMakers& makers) {
    makers.Add<BuildingObjectsService>();
    makers.Add<BuildingLockService>();
    makers.Add<HomeService>();
}

} // namespace Vantor
