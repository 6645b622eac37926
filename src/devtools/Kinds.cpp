#include "devtools/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "devtools/diagnostics/DebugStateService.h"
#include "devtools/menu/DebugMenuService.h"
#include "devtools/menu/UIDebugMenu.h"
#include "devtools/panel/DiagnosticService.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddDevtoolsKinds() {
    AddKinds<Component, UIDebugAsyncButtonWidget, UIDebugButtonWidget, UIDebugCollectionSelectWidget, UIDebugEnumButtonWidget, UIDebugGroup,
        UIDebugImageWidget, UIDebugLabelWidget, UIDebugLabelWithBGWidget, UIDebugMenu, UIDebugNumberWidget, UIDebugToggleWidget,
        UISceneNameSetter>();
    AddKinds<Content, UIDebugWidgetPrefabs>();
    Described<DebugMenuService>(); // for scripts
}

void AddDevtoolsServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<DebugMenuService>();
    makers.Add<DebugStateService>();
    makers.Add<DiagnosticService>();
}

} // namespace Vantor
