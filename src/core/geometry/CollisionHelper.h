#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"

namespace Vantor {

// Forwards its object's contacts as events, for the kinds that are switched on. Not used in this city.
class CollisionHelper final : public Component {
public:
    bool IsEnterCheck = false, IsStayCheck = false, IsExitCheck = false;
    Event<Component&, const Contact&> CollisionEnter, CollisionStay, CollisionExit;

    void OnCreated() override;
    static void Describe(Describer<CollisionHelper>& type);
};

} // namespace Vantor
