#include "bandits/Kinds.h"

#include "bandits/GangAssets.h"
#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddBanditKinds() { AddKinds<Content, GangAssets>(); }

void AddBanditServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
