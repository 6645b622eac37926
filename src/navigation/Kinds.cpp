#include "navigation/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "navigation/guidance/SpritePathView.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddGuidanceKinds() { AddKinds<Component, SpritePathView>(); }

void AddGuidanceServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
