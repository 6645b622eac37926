#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"

#include <optional>

namespace Vantor {

// The contact events of an object's body, or of its collider if it has no body.
struct ContactEvents {
    Event<const Contact&>&Began, &Stay, &Ended;
};

std::optional<ContactEvents> ContactsOf(const Object& object);

// Forwards the trigger and collision events of its object to subscribers elsewhere. Not used in this city.
class PhysicsEventsTransmitter final : public Component {
public:
    bool ForCarOnly = false;
    Event<Collider&> TriggerEntered, TriggerStay, TriggerExited;
    Event<const Contact&> CollisionEntered, CollisionStay, CollisionExited;

    void OnCreated() override;

    static void Describe(Describer<PhysicsEventsTransmitter>& type) { type.Fields<&PhysicsEventsTransmitter::ForCarOnly>(); }
};

} // namespace Vantor
