/*
 * Builds a behaviour for each resource, chosen by how the resource is obtained, and hands them all
 * to the controller. The caller gets references in the order of the amounts.
 */
#include "quests/resource_lines/ResourceLines.h"

#include "construction/constructs/ConstructService.h"
#include "quests/hud/SubElementsController.h"
#include "quests/resource_lines/FarmResourceSubElementBehaviour.h"
#include "quests/resource_lines/ProduceResourceSubElementBehaviours.h"

namespace Vantor {

Own<ISubElementBehaviour> SubElementFactory::CreateResourceBehaviour(
    ResourceAmount resourceAmount, int index, const ConstructionState* state) const {
    UISubElement& line = _view->GetSubElement(index);
    // The order of the checks matters: a farmable resource gets the farming line even if it is
    // also hauled, and what is neither gets the wallet line.
    if (Services::Get<FarmService>().IsFarmable(resourceAmount.Type))
        return Make<FarmResourceSubElementBehaviour>(resourceAmount, line, state);
    if (ConstructService::IsHauling(resourceAmount.Type)) return Make<ProduceHaulResourceSubElementBehaviour>(resourceAmount, line, state);
    return Make<ProduceCollectableResourceSubElementBehaviour>(resourceAmount, line, state);
}

std::vector<Ref<ISubElementBehaviour>> ShowResourceLines(std::span<const ResourceAmount> amounts, const ConstructionState* state) {
    auto& controller = Services::Get<SubElementsController>();
    controller.Clear(); // the new lines count from 0
    SubElementBehaviours behaviours;
    std::vector<Ref<ISubElementBehaviour>> shown;
    for (ResourceAmount amount : amounts) {
        behaviours.push_back(controller.Factory().CreateResourceBehaviour(amount, int(shown.size()), state));
        // Taken before the move below gives the list away.
        shown.emplace_back(*behaviours.back());
    }
    controller.Add(std::move(behaviours));
    return shown;
}

} // namespace Vantor
