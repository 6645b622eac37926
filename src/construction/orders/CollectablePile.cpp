/*
 * Shows a workbench's products as motionless items and sends them to the player one at a time,
 * last added first. Both ways of giving end in Give, which credits the reward and then starts the
 * flight. The position in _shown is also the slot number, so items are added and taken only at the
 * end.
 */
#include "construction/orders/CollectablePile.h"

#include "core/services/CoroutineHost.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectablesService.h"
#include "platform/physics/Body.h"

namespace Vantor {

// Zero speeds, no collider, no gravity and a kinematic body keep the item in its slot until its
// flight. If the service returns no item, at(0) throws.
static CollectableRewardItem CreatePileItem(const Pose& slot, const Reward& reward) {
    CollectableRewardRequest request{
        .Reward = reward, .Position = slot.Position, .Rotation = slot.Rotation, .ItemSpreadSpeed = 0, .ItemAngularSpeed = 0};
    CollectableRewardItem made = Services::Get<CollectablesService>().CreateManualFlightReward(request).at(0);
    made.Item->DisableCollider();
    made.Item->DisableGravity();
    made.Item->GetObject().Get<Body>().SetKinematic(true);
    return made;
}

int CollectablePile::CountOf(ResourceType type) const {
    return std::ranges::count(_shown, type, [](const CollectableRewardItem& item) { return item.Reward.ResourceType; });
}

void CollectablePile::Add(const WorkbenchView& view, const Reward& reward) {
    // Count is read before the item is stored, so an empty pile fills slot 0.
    _shown.push_back(CreatePileItem(view.PileSlot(Count()), reward));
}

// The pile must not be empty. Give gets a copy, which leaves top valid for the return.
ResourceType CollectablePile::GiveTop() {
    CollectableRewardItem top = std::move(_shown.back());
    _shown.pop_back();
    Give(top);
    return top.Reward.ResourceType;
}

void CollectablePile::GiveExtra(const WorkbenchView& view, const Reward& reward) {
    // Starts from the topmost filled slot, which is slot 2 when three items lie there, and leaves
    // _shown unchanged.
    Give(CreatePileItem(view.PileSlot(Count() - 1), reward));
}

void CollectablePile::Give(CollectableRewardItem item) {
    // Credited before the flight starts, and the result travels with the item into the routine.
    item.Credit = CollectablesService::TryCredit(item.Reward);
    Services::Get<CoroutineHost>().StartRoutine(Services::Get<CollectablesService>().ManualFlightCollectRoutine(item, 0, false));
}

// Empties the pile while handing its items over for removal; nothing is credited.
void CollectablePile::Clear() { Services::Get<CollectablesService>().RemoveItems(std::exchange(_shown, {})); }

} // namespace Vantor
