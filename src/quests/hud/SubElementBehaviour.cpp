#include "quests/hud/SubElementBehaviour.h"

#include "core/persistence/ConstructStates.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/rewards/ResourceAssets.h"
#include "economy/rewards/ResourceService.h"

namespace Vantor {

int SubElementResourceTracker::GetCurrentValue() const {
    ResourceType type = _resourceAmount.Type;
    return Services::Get<ResourceService>().Get(type) + Services::Get<CollectablesService>().GetAllFarmFlying(type);
}

int SubElementResourceTracker::GetTargetValue() const {
    const ResourceAmount* entered = _state ? FindBy(_state->ResourcesEntered, _resourceAmount.Type, &ResourceAmount::Type) : nullptr;
    return _resourceAmount.Amount - (entered ? entered->Amount : 0);
}

void SubElementResourceTracker::UpdateModel() const {
    const auto& icon = Content::Only<ResourceAssets>().TypeBindings.Get(_resourceAmount.Type).BlackOutlineSprite;
    _subElement->SetModel(ProgressRow(icon, GetCurrentValue(), GetTargetValue()));
}

} // namespace Vantor
