#include "bandits/Kinds.h"

#include "bandits/GangAssets.h"
#include "bandits/behaviour/Kinds.h"
#include "bandits/spawning/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "hud/minimap/MinimapIcon.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddBanditKinds() {
    AddBanditBehaviourKinds();
    AddBanditSpawningKinds();
    AddKinds<Content, GangAssets>();
}

void AddBanditServices(ServiceMakers& makers, GameplayServicesInitter&) {
    AddBanditBehaviourServices(makers);
    AddBanditSpawningServices(makers);
}

} // namespace Vantor
