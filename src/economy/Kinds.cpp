#include "economy/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "economy/progression/RespectAssets.h"
#include "economy/rewards/ResourceAssets.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddEconomyKinds() { AddKinds<Content, ResourceAssets, RespectAssets>(); }

void AddEconomyServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
