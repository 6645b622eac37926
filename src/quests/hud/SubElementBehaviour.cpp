/*
 * Compares the player's stock of a resource with the amount still needed and writes both into the
 * line as a counter.
 */
#include "quests/hud/SubElementBehaviour.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "core/persistence/ConstructStates.h"
#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"

namespace Vantor {

int SubElementResourceTracker::GetCurrentValue() const { return Services::Get<ResourceService>().Get(_resourceAmount.Type); }

int SubElementResourceTracker::GetTargetValue() const {
    // If 50 are required and 20 are paid in, the target is 30; a stock of 10 then shows as 10 of
    // 30.
    return _resourceAmount.Amount - (_state ? GetEnteredAmount(*_state, _resourceAmount.Type) : 0);
}

void SubElementResourceTracker::UpdateModel() const {
    const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(_resourceAmount.Type).BlackOutlineSprite;
    _subElement->SetModel(ProgressRow(icon, GetCurrentValue(), GetTargetValue()));
}

} // namespace Vantor
