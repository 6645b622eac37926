/*
 * Registers the component types and content records of construction and adds the level's services
 * to the list of makers. Both functions also call the matching function for houses, so a caller
 * needs only these two entry points for the whole area.
 */
#include "construction/Kinds.h"

#include "construction/constructs/ConstructService.h"
#include "construction/constructs/Kinds.h"
#include "construction/farming/FarmBlockerService.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/farming/FarmService.h"
#include "construction/farming/HeavyFarmService.h"
#include "construction/heists/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddConstructionKinds() {
    AddConstructKinds();
    AddHouseKinds();
    AddKinds<Component, FarmBlockerZoneView, FarmSpawnPoint, HeavyFarmSpawnPoint, HeavyFarmView>();
    AddKinds<Content, FarmGlowAssets, FarmItemConfig, HeavyFarmItemConfig>();
}

// The setup is left unnamed because no service here depends on it.
void AddConstructionServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<ConstructService>();
    AddHouseServices(makers);
    makers.Add<FarmService>();
    makers.Add<HeavyFarmService>();
}

} // namespace Vantor
