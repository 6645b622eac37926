/*
 * Keeps a set of blockers and switches the minimap on only while that set is empty, refreshing it
 * when the set changes.
 */
#include "hud/minimap/MinimapService.h"

#include "hud/minimap/UIMinimap.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void MinimapService::RetainBlock(Owner& blocker) {
    if (_blockers.Add(blocker)) Refresh();
}

void MinimapService::ReleaseBlock(Owner& blocker) {
    if (_blockers.Remove(blocker)) Refresh();
}

void MinimapService::Refresh() const { UISystem::Get<UIMinimap>().SetActive(_blockers.empty()); }

} // namespace Vantor
