/*
 * Makes the transport folder known to the rest of the program: one function registers its
 * component and content kinds, the other adds its services to the makers of a level. Both pass
 * types on as template arguments, so a new class of this folder takes part once it has its line
 * here.
 */
#include "transport/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "transport/seats/CharacterInTransport.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/seats/TransportDeathService.h"
#include "transport/service/TransportConfig.h"
#include "transport/service/TransportFactory.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/DynamicTransportSpawnPoint.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"

namespace Vantor {

void AddTransportKinds() {
    AddKinds<Component, CharacterInTransport, DynamicTransportSpawnPoint>();
    AddKinds<Component, TrafficTransportSpawnPoint>();
    AddKinds<Content, TrafficSpawnPointConfig>();
    AddKinds<Content, TransportConfig>();
}

// The setup stays unnamed because nothing here depends on it.
void AddTransportServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<CharacterTransportService>();
    makers.Add<PlayerManualSpawnCarService>();
    makers.Add<TransportDeathService>();
    makers.Add<TransportFactory>();
    makers.Add<TransportService>();
}

} // namespace Vantor
