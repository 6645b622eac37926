#include "combat/Kinds.h"

#include "combat/feel/CombatSlowMoService.h"
#include "combat/feel/MultiKillService.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCombatKinds() { AddKinds<Content, MultiKillConfig>(); }

void AddCombatServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<CombatSlowMoService>();
    makers.Add<MultiKillService>();
}

} // namespace Vantor
