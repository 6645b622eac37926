/*
 * Answers a request for a resource behaviour with ThrowNotBuilt; none of the arguments is used.
 */
#include "core/services/NotYet.h"
#include "quests/hud/SubElementsController.h"

namespace Vantor {

Own<ISubElementBehaviour> SubElementFactory::CreateResourceBehaviour(ResourceAmount, int, const ConstructionState*) const {
    ThrowNotBuilt("FarmResourceSubElementBehaviour");
}

} // namespace Vantor
