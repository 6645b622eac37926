/*
 * Ties the life of the guidance layer to the navigation, which can be switched apart from the
 * line's routine; repeated starts or stops of the navigation do nothing.
 */
#include "quests/resource_lines/ResourceSubElementBehaviour.h"

#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "platform/time/Routine.h"

#include <utility>

namespace Vantor {

void ResourceSubElementBehaviour::Start() {
    StartNavigation();
    StartRoutine(Run());
}

void ResourceSubElementBehaviour::Stop() {
    // Run ends first, so it cannot touch guidance that is being removed.
    StopRoutines();
    StopNavigation();
}

void ResourceSubElementBehaviour::StartNavigation() {
    if (std::exchange(_isNavigationActive, true)) return;
    _navigationLayer =
        Services::Get<NavigationLayerSwitcher>().CreateLayer(Format("Resource_{0}", NameOf(_resourceAmount.Type)), QuestKind::Line, false);
    OnNavigationStarted();
}

void ResourceSubElementBehaviour::StopNavigation() {
    if (!std::exchange(_isNavigationActive, false)) return;
    // The subclass takes its marks down while their layer still exists.
    OnNavigationStopping();
    Services::Get<NavigationLayerSwitcher>().RemoveLayer(_navigationLayer);
}

} // namespace Vantor
