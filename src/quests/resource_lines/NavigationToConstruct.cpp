/*
 * Keeps a wish and its fulfilment apart: Start records the wish, Update builds the mark once the
 * workbench exists and is started, and Stop drops both, so Start may be repeated at will.
 */
#include "quests/resource_lines/NavigationToConstruct.h"

#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/constructs/Workbench.h"

namespace Vantor {

void NavigationToConstruct::Start() {
    _isWanted = true;
    Update();
}

void NavigationToConstruct::Update() {
    constexpr float pointerHeight = 1.8f; // metres: clear of the bench
    // Once built, the mark keeps its position until Stop.
    if (!_isWanted || _isShown) return;
    const Workbench* workbench = Services::Get<ConstructService>().GetById(_constructId);
    if (!workbench || !workbench->IsStarted()) return;
    _mark = GuidanceMark(_layer, "Construct_target", (_isToPile ? workbench->PilePivot() : workbench->SpawnPoint().GetObject()).Position());
    _mark.StartGuiding(_type);
    _mark.ShowPointer(_type, pointerHeight);
    _isShown = true;
}

void NavigationToConstruct::Stop() {
    _isWanted = _isShown = false;
    _mark.Remove();
}

} // namespace Vantor
