#include "devtools/Kinds.h"

#include "cameras/buildings/DoorEntrance.h"
#include "cameras/scripted/DirectionArea.h"
#include "core/services/ServiceMakers.h"
#include "core/utility/DeveloperSwitch.h"
#include "devtools/console/DebugConsoleVisualiserService.h"
#include "devtools/diagnostics/DebugStateService.h"
#include "devtools/diagnostics/KillSwitch.h"
#include "devtools/diagnostics/RewardsTester.h"
#include "devtools/diagnostics/UIFpsCounter.h"
#include "devtools/menu/DebugMenuService.h"
#include "devtools/menu/UIDebugMenu.h"
#include "devtools/pages/DebugHotkeys.h"
#include "devtools/panel/DiagnosticService.h"
#include "devtools/test_scene/DebugBanditSpawnerService.h"
#include "devtools/test_scene/DebugSpawnPoints.h"
#include "devtools/test_scene/UIDebugSpawnWindow.h"
#include "economy/loot_chests/LootChestView.h"
#include "platform/animation/Clip.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddDevtoolsKinds() {
    AddKinds<Component, UIDebugAsyncButtonWidget, UIDebugButtonWidget, UIDebugCollectionSelectWidget, UIDebugEnumButtonWidget, UIDebugGroup,
        UIDebugImageWidget, UIDebugLabelWidget, UIDebugLabelWithBGWidget, UIDebugMenu, UIDebugNumberWidget, UIDebugToggleWidget,
        UISceneNameSetter>();
    AddKinds<Component, DebugHotkeys, KillSwitch, UIConsoleLogElement, UIDebugConsoleVisualiser, UIFpsCounter>();
    AddKinds<Component, UIDebugBanditPage, UIDebugGridWidget, UIDebugSelectButtonWidget, UIDebugSpawnAreaPage, UIDebugSpawnWindow,
        UIDebugWeaponPage>();
    AddKinds<Component, DebugBanditSpawnLayoutPoint, DebugBanditSpawnPoint, DebugRemoveBanditsPoint, DebugRemoveLayoutPoint,
        DebugWeaponSpawnPoint, TestSceneBattleAreaActivator>();
    AddKinds<Content, BanditSpawnList, UIDebugWidgetPrefabs>();
    Described<DebugConsoleVisualiserService>();
    Described<DebugMenuService>(); // for scripts
}

void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<DebugMenuService>();
    makers.Add<DebugStateService>();
    makers.Add<DiagnosticService>();
    makers.Add<RewardsTester>();
    if (DeveloperSwitch::IsOn())
        makers.Add<IDebugBanditSpawnerService, DebugBanditSpawnerService>();
    else
        makers.Add<IDebugBanditSpawnerService, StubDebugBanditSpawnerService>();
}

} // namespace Vantor
