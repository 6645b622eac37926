#include "app/Kinds.h"

#include "app/boot/AppServicesInitter.h"
#include "app/flow/GameplayServicesInitter.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddAppKinds() { AddKinds<Component, AppServicesInitter, AppServicesRunner, GameplayServicesInitter>(); }

void AddAppServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
