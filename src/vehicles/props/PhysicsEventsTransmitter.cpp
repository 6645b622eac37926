/*
 * Passes on the trigger and contact events of one object through events of the component itself,
 * so a subscriber needs no hold on the colliders. OnCreated makes the subscriptions, and a filter
 * is asked again at each event. Trigger events come from every collider among the object's
 * components, contact events from the one source that ContactsOf picks.
 */
#include "vehicles/props/PhysicsEventsTransmitter.h"

#include "vehicles/body/Car.h"

namespace Vantor {

// The result holds references into the body or collider, so it must not outlive that component.
std::optional<ContactEvents> ContactsOf(const Object& object) {
    if (auto* body = object.Find<Body>()) return ContactEvents{body->ContactBegan, body->ContactStays, body->ContactEnded};
    if (auto* collider = object.Find<Collider>())
        return ContactEvents{collider->ContactBegan, collider->ContactStays, collider->ContactEnded};
    return {};
}

void PhysicsEventsTransmitter::OnCreated() {
    // ForCarOnly is read at each event, so it can be changed after creation. When it is set, an
    // event without a known other object is dropped.
    auto isHeard = [this](const Object* other) { return !ForCarOnly || (other && other->FindUp<Car>(Inactive::Include)); };

    auto passOnVisits = [&](Event<Collider&>& from, Event<Collider&>& to) {
        // The filter is copied because the local one is gone when OnCreated returns, while the
        // target event is a member and can be held by reference.
        from.Subscribe(*this, [&to, isHeard](Collider& other) {
            if (isHeard(&other.GetObject())) to.Raise(other);
        });
    };
    for (Component* part : GetObject().Components()) {
        auto* collider = dynamic_cast<Collider*>(part);
        if (!collider) continue;
        passOnVisits(collider->TriggerEntered, TriggerEntered);
        passOnVisits(collider->TriggerStays, TriggerStay);
        passOnVisits(collider->TriggerExited, TriggerExited);
    }

    auto passOnContacts = [&](Event<const Contact&>& from, Event<const Contact&>& to) {
        from.Subscribe(*this, [&to, isHeard](const Contact& contact) {
            if (isHeard(contact.OtherObject.Get())) to.Raise(contact);
        });
    };
    if (auto contacts = ContactsOf(GetObject())) {
        passOnContacts(contacts->Began, CollisionEntered);
        passOnContacts(contacts->Stay, CollisionStay);
        passOnContacts(contacts->Ended, CollisionExited);
    }
}

} // namespace Vantor
