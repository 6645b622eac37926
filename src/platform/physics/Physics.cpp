/*
 * Keeps the shared physics settings and the pairs of colliders that ignore each other.
 */
#include "platform/physics/Physics.h"

#include "platform/physics/Piece.h"
#include "platform/physics/World.h"

namespace Vantor::Platform {

static PhysicsSettings settings;

void Physics::SetUp(const PhysicsSettings& wanted) { settings = wanted; }

const PhysicsSettings& Physics::Settings() { return settings; }

void Physics::IgnorePair(Collider& a, Collider& b, bool ignored) {
    // Both lists change together, so asking one side is enough, and repeated calls add no
    // duplicates.
    if (a.Ignores(b) == ignored) return;
    auto apply = [&](Collider& mine, Collider& other) {
        if (ignored)
            mine._ignored.push_back(other);
        else
            std::erase(mine._ignored, Ref<Collider>(other));
    };
    apply(a, b);
    apply(b, a);
    if (!a._piece || !b._piece) return;
    btCollisionObject &first = a._piece->InWorld(), &second = b._piece->InWorld();
    // Contacts found earlier would outlast the change, and sleeping bodies would not react to it.
    World::Get().Library().ForgetContacts(first, second);
    first.activate(true);
    second.activate(true);
}

} // namespace Vantor::Platform
