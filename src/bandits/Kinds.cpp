#include "bandits/Kinds.h"

#include "bandits/GangAssets.h"
#include "bandits/spawning/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "hud/minimap/MinimapIcon.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddBanditKinds() {
    AddBanditSpawningKinds();
    AddKinds<Content, GangAssets>();
}

void AddBanditServices(ServiceMakers& makers, GameplayServicesInitter&) { AddBanditSpawningServices(makers); }

} // namespace Vantor
