/*
 * Registers the types of app/ by kind and names the services that a level is built with.
 * AddAppKinds is one of the functions that AddGameKinds runs through, and it does not depend on a
 * level. AddAppServices fills the makers for one level, where IsDungeon decides which flows and
 * which revive logic it gets.
 */
#include "app/Kinds.h"

#include "app/boot/AppServicesInitter.h"
#include "app/cinematics/PresentationCommands.h"
#include "app/cinematics/TimelineCinematicSequence.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "app/dungeon/DungeonService.h"
#include "app/escape/PoliceChaseSimulationCar.h"
#include "app/escape/PrisonEscapePathUpdater.h"
#include "app/flow/GameplayFlow.h"
#include "app/flow/GameplayServicesInitter.h"
#include "app/flow/LevelFlows.h"
#include "app/flow/TeleportService.h"
#include "app/life/PlayerLifeLoop.h"
#include "app/quality/QualityConfig.h"
#include "app/quality/QualityService.h"
#include "app/settings/SettingsPresenter.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

// The first argument is the base, so a new component or content type has to join a list of its own
// base.
void AddAppKinds() {
    AddKinds<Component, AppServicesInitter, AppServicesRunner, GameplayServicesInitter, PoliceChaseSimulationCar, UIRevivePopup>();
    AddKinds<Content, PoliceChaseSimulationConfig, PrisonEscapePathConfig>();
    AddKinds<Component, ArrowListWidget, UISettingsView>();
    AddKinds<Component, AnnouncerController, ChangeDayTime, CinematicActor, CinematicLodGroupController, CinematicLodGroupMarker,
        CinematicMusic, CinematicPlayerSkin, CrewCinematicActivator, LoadingScreenController, PresentationCommandsPlayer, ShakeObject,
        TimelineCinematic, TimelineCinematicPart, TimelineCinematicSequence, UICinematicDialogs>();
    AddKinds<Content, DialogAsset>();
    AddPresentationCommandKinds();
    Described<TimelineCinematicService>(); // so that scripts can read its facts
    AddKinds<Component, DungeonEntranceSpawnPoint, DungeonEntranceView>();
    AddKinds<Content, DungeonConfig>();
    AddKinds<Content, QualityServiceConfig>();
    Described<QualityService>();
    Described<PlayerLifeLoop>(); // so that scripts can read its facts
}

void AddAppServices(ServiceMakers& makers, const LevelSetup& level) {
    // Both branches fill the same three interfaces, so code that asks for one of them need not
    // know the sort of level. An interface added to one branch needs its counterpart in the other.
    if (level.IsDungeon) {
        makers.Add<IEnterFlow, DungeonEnterFlow>();
        makers.Add<IExitFlow, DungeonExitFlow>();
        makers.Add<IReviveLogicProvider, DungeonReviveLogicProvider>();
    } else {
        makers.Add<IEnterFlow, CityEnterFlow>();
        makers.Add<IExitFlow, CityExitFlow>();
        makers.Add<IReviveLogicProvider, CityReviveLogicProvider>();
    }
    makers.Add<CinematicLodGroupService>();
    makers.Add<TimelineCinematicService>();
    // This service needs an argument, so it brings its own maker. The flag is copied into the
    // lambda, which therefore does not depend on level still existing when it runs.
    makers.Add<DungeonService>([isInside = level.IsDungeon] { return Make<DungeonService>(isInside); });
    makers.Add<GameplayFlow>();
    makers.Add<PlayerLifeLoop>();
    makers.Add<QualityService>();
    makers.Add<SettingsPresenter>();
    makers.Add<TeleportService>();
}

} // namespace Vantor
