#include "app/Kinds.h"

#include "app/boot/AppServicesInitter.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddAppKinds() { AddKinds<Component, AppServicesInitter, AppServicesRunner>(); }

} // namespace Vantor
