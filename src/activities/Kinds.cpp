#include "activities/Kinds.h"

#include "activities/street_robbery/StreetRobberyService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddActivityKinds() {
    NotYet("TaxiAssets");
    AddKinds<Component, RobberySpawnPoint, SprayRobberyItem, StreetRobberyItem>();
    AddKinds<Content, RobberyObjectConfig>();
    Described<StreetRobberyService>(); // for scripts
}

void AddActivityServices(ServiceMakers& makers, GameplayServicesInitter&) { makers.Add<StreetRobberyService>(); }

} // namespace Vantor
