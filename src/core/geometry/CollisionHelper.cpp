/*
 * Subscribes once, on creation, to the contacts of the object's body, or of its collider if it has
 * no body, and raises them again with this component as sender.
 */
#include "core/geometry/CollisionHelper.h"

#include "platform/data/Describe.h"

namespace Vantor {

void CollisionHelper::OnCreated() {
    auto passOn = [this](Event<const Contact&>& from, const bool& isChecked, Event<Component&, const Contact&>& to) {
        // The flag is captured by reference and read at each contact, so switching it later takes
        // effect without a new subscription.
        from.Subscribe(*this, [&, this](const Contact& contact) {
            if (isChecked) to.Raise(*this, contact);
        });
    };
    auto listen = [&](auto& source) {
        passOn(source.ContactBegan, IsEnterCheck, CollisionEnter);
        passOn(source.ContactStays, IsStayCheck, CollisionStay);
        passOn(source.ContactEnded, IsExitCheck, CollisionExit);
    };
    if (auto* body = GetObject().Find<Body>())
        listen(*body);
    else
        listen(GetObject().Get<Collider>());
}

void CollisionHelper::Describe(Describer<CollisionHelper>& type) {
    type.Fields<&CollisionHelper::IsEnterCheck, &CollisionHelper::IsStayCheck, &CollisionHelper::IsExitCheck>();
}

} // namespace Vantor
