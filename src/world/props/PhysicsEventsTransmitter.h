#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"

#include <optional>

namespace Vantor {

// Of whoever hears what runs into an object: its body, or its collider if it has none.
struct ContactEvents {
    Event<const Contact&>&Began, &Stay, &Ended;
};

std::optional<ContactEvents> ContactsOf(const Object& object);

// Tells whoever stands elsewhere what touches its object: enters its triggers, or runs into it.
class PhysicsEventsTransmitter final : public Component {
public:
    bool ForCarOnly = false;
    Event<Collider&> TriggerEntered, TriggerStay, TriggerExited;
    Event<const Contact&> CollisionEntered, CollisionStay, CollisionExited;

    void OnCreated() override;

    static void Describe(Describer<PhysicsEventsTransmitter>& type) { type.Fields<&PhysicsEventsTransmitter::ForCarOnly>(); }
};

} // namespace Vantor
