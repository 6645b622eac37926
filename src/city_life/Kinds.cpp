#include "city_life/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "city_life/citizens/CharacterPool.h"
#include "city_life/citizens/NpcConfig.h"
#include "city_life/population/WalkPointService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCityLifeKinds() {
    AddKinds<Component, WalkPoint>();
    AddKinds<Content, NpcConfig>();
}

void AddCityLifeServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    makers.Add<CharacterPool>([&level] { return Make<CharacterPool>(level.PooledObjectsParent()); });
    makers.Add<WalkPointService>();
}

} // namespace Vantor
