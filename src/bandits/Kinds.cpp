#include "bandits/Kinds.h"

#include "bandits/behaviour/Kinds.h"
#include "bandits/spawning/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddBanditKinds() {
    AddBanditBehaviourKinds();
    AddBanditSpawningKinds();
}

void AddBanditServices(ServiceMakers& makers, const LevelSetup&) {
    AddBanditBehaviourServices(makers);
    AddBanditSpawningServices(makers);
}

} // namespace Vantor
