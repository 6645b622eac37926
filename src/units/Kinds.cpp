#include "units/Kinds.h"

#include "platform/data/Describe.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

void AddUnitKinds() { AddKinds<Component, CharacterAnimatorEvents>(); }

void AddUnitServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
