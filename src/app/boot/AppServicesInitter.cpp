#include "app/boot/AppServicesInitter.h"

#include "app/boot/AppServiceOrder.h"
#include "core/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

void AppServicesInitter::OnAwake() {
    ServiceMakers makers;
    AddCoreAppServices(makers, *this);
    makers.Register(AppServiceOrder, ServiceLifetime::App);
    Services::Awake(ServiceLifetime::App);
}

void AppServicesRunner::OnCreated() {
    std::vector<AppServicesInitter*> initters;
    Scenes::FindAll(initters, Inactive::Skip);
    if (initters.empty() || std::ranges::any_of(initters, &AppServicesInitter::IsRunning)) return;
    initters.front()->GetObject().SurviveSceneChanges();
    initters.front()->Run();
}

} // namespace Vantor
