#include "app/Kinds.h"

#include "app/boot/AppServicesInitter.h"
#include "app/escape/PoliceChaseSimulationCar.h"
#include "app/escape/PrisonEscapePathUpdater.h"
#include "app/flow/GameplayFlow.h"
#include "app/flow/GameplayServicesInitter.h"
#include "app/flow/LevelFlows.h"
#include "app/flow/TeleportService.h"
#include "app/life/PlayerLifeLoop.h"
#include "app/settings/SettingsPresenter.h"
#include "app/settings/UISettingsButton.h"
#include "core/services/ServiceMakers.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"

namespace Vantor {

static Routine UntilLevelStands() {
    while (Services::Get<SceneService>().IsChangingLevel()) co_await NextFrame();
}

void AddAppKinds() {
    AddAssetKinds();
    AddKinds<Component, AppServicesInitter, AppServicesRunner, GameplayServicesInitter, GameplayFlowSceneSetup, PoliceChaseSimulationCar,
        UIRevivePopup>();
    AddKinds<Content, PoliceChaseSimulationConfig, PrisonEscapePathConfig>();
    AddKinds<Component, ArrowListWidget, UISettingsButton, UISettingsView>();
    Described<PlayerLifeLoop>(); // for scripts
    GameFacts::Add("screen.isBlack", [] { return Services::Get<LoadingViewService>().IsBlackScreenActive(); });
    ScriptRunner::AddCommand("city", [](std::string index) {
        Services::Get<CityLoadService>().ChangeAndRunCity(std::stoi(index));
        return UntilLevelStands();
    });
    ScriptRunner::AddCommand("reload", [](std::string) {
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
        return UntilLevelStands();
    });
}

void AddAppServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon()) {
        makers.Add<IEnterFlow, DungeonEnterFlow>([] { return Make<DungeonEnterFlow>(); });
        makers.Omit<IExitFlow>();
        makers.Add<IReviveLogicProvider, DungeonReviveLogicProvider>([] { return Make<DungeonReviveLogicProvider>(); });
    } else {
        makers.Add<IEnterFlow, CityEnterFlow>([] { return Make<CityEnterFlow>(); });
        makers.Add<IExitFlow, CityExitFlow>([] { return Make<CityExitFlow>(); });
        makers.Add<IReviveLogicProvider, CityReviveLogicProvider>([] { return Make<CityReviveLogicProvider>(); });
    }
    makers.Add<GameplayFlow>([] { return Make<GameplayFlow>(); });
    makers.Add<PlayerLifeLoop>([] { return Make<PlayerLifeLoop>(); });
    makers.Add<SettingsPresenter>([] { return Make<SettingsPresenter>(); });
    makers.Add<TeleportService>([] { return Make<TeleportService>(); });
}

} // namespace Vantor
