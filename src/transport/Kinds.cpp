#include "transport/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "transport/service/TransportConfig.h"
#include "transport/service/TransportFactory.h"
#include "transport/service/TransportService.h"

namespace Vantor {

void AddTransportKinds() { AddKinds<Content, TransportConfig>(); }

void AddTransportServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<TransportFactory>();
    makers.Add<TransportService>();
}

} // namespace Vantor
