#include "devtools/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "devtools/diagnostics/DebugStateService.h"

namespace Vantor {

void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<DebugStateService>([] { return Make<DebugStateService>(); });
}

} // namespace Vantor
