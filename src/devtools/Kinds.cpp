/*
 * Registers the developer tools with the rest of the game. One function adds the component and
 * content types, the other adds the makers of the level's services. Those makers are added whether
 * or not the developer switch is on; the switch only decides which bandit spawner stands behind
 * the interface.
 */
#include "devtools/Kinds.h"

#include "cameras/scripted/DirectionArea.h"
#include "core/services/ServiceMakers.h"
#include "core/utility/DeveloperSwitch.h"
#include "devtools/diagnostics/KillSwitch.h"
#include "devtools/pages/DebugHotkeys.h"
#include "devtools/test_scene/DebugBanditSpawnerService.h"
#include "devtools/test_scene/DebugSpawnPoints.h"
#include "devtools/test_scene/UIDebugSpawnWindow.h"
#include "platform/animation/Clip.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/DebugStateService.h"
#include "ui/developer/DiagnosticService.h"
#include "world/buildings/DoorEntrance.h"
#include "world/props/LootChestView.h"

namespace Vantor {

void AddDevtoolsKinds() {
    AddKinds<Component, DebugHotkeys, KillSwitch>();
    AddKinds<Component, UIDebugBanditPage, UIDebugGridWidget, UIDebugSelectButtonWidget, UIDebugSpawnAreaPage, UIDebugSpawnWindow,
        UIDebugWeaponPage>();
    AddKinds<Component, DebugBanditSpawnLayoutPoint, DebugBanditSpawnPoint, DebugRemoveBanditsPoint, DebugRemoveLayoutPoint,
        DebugWeaponSpawnPoint, TestSceneBattleAreaActivator>();
    // Registered under Content, not Component, as it is a record and not part of an object.
    AddKinds<Content, BanditSpawnList>();
}

void AddDevtoolsServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<DebugMenuService>();
    makers.Add<DebugStateService>();
    makers.Add<DiagnosticService>();
    // Both branches register the same interface, so code that asks for IDebugBanditSpawnerService
    // gets an answer either way. The switch is read here, once per call, so changing it later does
    // not swap a maker already added.
    if (DeveloperSwitch::IsOn())
        makers.Add<IDebugBanditSpawnerService, DebugBanditSpawnerService>();
    else
        makers.Add<IDebugBanditSpawnerService, StubDebugBanditSpawnerService>();
}

} // namespace Vantor
