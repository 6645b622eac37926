#include "devtools/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "devtools/diagnostics/DebugStateService.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddDevtoolsKinds() {}

void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter&) { makers.Add<DebugStateService>(); }

} // namespace Vantor
