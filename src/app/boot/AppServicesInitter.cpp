/*
 * Builds and wakes the services that live as long as the app. AppServicesRunner looks for an
 * initter in the scene, makes it survive scene changes and runs it. The initter's OnAwake collects
 * the makers of each module and registers them by AppServiceOrder. An exception on the way is
 * shown on the loading view and then thrown on.
 */
#include "app/boot/AppServicesInitter.h"

#include "app/boot/AppBootService.h"
#include "app/boot/AppServiceOrder.h"
#include "app/boot/SaveRepairService.h"
#include "core/Kinds.h"
#include "core/services/ServiceMakers.h"
#include "online/Kinds.h"
#include "platform/scene/Scenes.h"
#include "ui/developer/DebugConsoleVisualiserService.h"
#include "world/Kinds.h"

namespace Vantor {

void AppServicesInitter::OnAwake() {
    ServiceMakers makers;
    AddCoreAppServices(makers, *this);
    AddOnlineAppServices(makers);
    AddWorldAppServices(makers);
    AddServices(makers);
    // The order of the Add calls above does not matter, because this list decides in which order
    // the services are registered.
    makers.Register(AppServiceOrder, ServiceLifetime::App);
    Services::Awake(ServiceLifetime::App);
}

void AppServicesInitter::AddServices(ServiceMakers& makers) {
    makers.Add<DebugConsoleVisualiserService>([this] { return Make<DebugConsoleVisualiserService>(*_debugConsole); });
    makers.Add<LoadingViewService>([this] { return Make<LoadingViewService>(*_blackScreen, *_cinematicStripes, *_loadingView); });
    makers.Add<SaveRepairService>();
    makers.Add<AppSessionService>();
    makers.Add<SceneService>();
    makers.Add<SceneRootsActivatorFactory>();
    makers.Add<CityLoadService>();
    makers.Add<DungeonLoadService>();
    makers.Add<AppBootService>();
}

// For an error that leaves no service to show it.
void AppServicesInitter::ShowError(std::string_view reason) {
    _loadingView->ShowLoading();
    _loadingView->ShowErrorMessage(reason);
}

void AppServicesRunner::OnCreated() {
    std::vector<AppServicesInitter*> initters;
    Scenes::FindAll(initters, Inactive::Skip);
    // When the boot scene is loaded again, the surviving initter is already running, so no second
    // set of services is built.
    if (initters.empty() || std::ranges::any_of(initters, &AppServicesInitter::IsRunning)) return;
    // The initter hosts the services' routines, so it must outlive the boot scene.
    initters.front()->GetObject().SurviveSceneChanges();
    try {
        initters.front()->Run();
    } catch (const NeedsUpdate&) {
        initters.front()->ShowNeedsUpdate();
        throw;
    } catch (const std::exception& error) {
        initters.front()->ShowError(Format("Exception\n{0}", error.what()));
        throw;
    }
}

} // namespace Vantor
