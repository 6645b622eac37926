/*
 * Finds the contacts between a capsule and a box by measuring points on the capsule's axis against
 * the box, in the box's own frame. UseIn registers one factory for each order of the pair, and
 * every instance remembers its order, since Bullet may pass either shape first. An instance takes
 * a manifold from the dispatcher when it is made and gives it back when it is destroyed. In
 * between, processCollision adds to that same manifold on each call.
 */
#include "platform/physics/CapsuleOnBox.h"

#include "platform/physics/Solids.h"

#include <cmath>

namespace Vantor::Platform {

namespace {

// All of it is in the box's frame. The normal has length one and leads out of the box.
struct Touch {
    float Gap; // to the capsule's axis; negative: its depth in the box
    Vector3 Normal, Point; // on the box
};

// Outside the box, the normal leads from the closest point to the given one. Inside, it leads
// through the nearest face: with a half size of (1, 2, 3) and the point (0.8, 0, 0), the room is
// (0.2, 2, 3), so the result is a gap of -0.2, the normal +x and the point (1, 0, 0).
Touch TouchAt(Vector3 point, const BoxSolid& box) {
    Vector3 closest = box.Closest(point), apart = point - closest;
    float distance = apart.Length();
    // A point on the surface has no usable direction to divide out, so it is handled like one
    // inside.
    if (distance > 1e-6f) return {distance, apart / distance, closest};
    btVector3 room = To(box.HalfSize) - To(point).absolute(), normal(0, 0, 0);
    int axis = room.minAxis(); // the shortest way out
    // copysign gives 1 or -1 even for a zero coordinate, so a point at the very center still gets
    // a full normal.
    normal[axis] = std::copysign(1.0f, To(point)[axis]);
    return {-room[axis], From(normal), point + From(normal) * room[axis]};
}

template <bool IsSwapped> struct Maker final : btCollisionAlgorithmCreateFunc {
    btCollisionAlgorithm* CreateCollisionAlgorithm(btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* first,
        const btCollisionObjectWrapper* second) override {
        // Bullet destroys algorithms in place and returns their memory to the dispatcher, so they
        // must come from its allocator and not from plain new.
        void* memory = info.m_dispatcher1->allocateCollisionAlgorithm(sizeof(CapsuleOnBox));
        return new (memory) CapsuleOnBox(info, first, second, IsSwapped);
    }
};

} // namespace

void CapsuleOnBox::UseIn(btCollisionDispatcher& dispatcher) {
    // The dispatcher keeps only pointers to the factories, so these must outlive it.
    static Maker<false> capsuleFirst;
    static Maker<true> boxFirst;
    dispatcher.registerCollisionCreateFunc(CAPSULE_SHAPE_PROXYTYPE, BOX_SHAPE_PROXYTYPE, &capsuleFirst);
    dispatcher.registerCollisionCreateFunc(BOX_SHAPE_PROXYTYPE, CAPSULE_SHAPE_PROXYTYPE, &boxFirst);
}

CapsuleOnBox::CapsuleOnBox(const btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* first,
    const btCollisionObjectWrapper* second, bool isSwapped)
    : btActivatingCollisionAlgorithm(info, first, second), _isSwapped(isSwapped) {
    const btCollisionObject *a = first->getCollisionObject(), *b = second->getCollisionObject();
    // For a pair that must not collide the manifold stays null, and processCollision then does
    // nothing.
    if (m_dispatcher->needsCollision(a, b)) _contacts = m_dispatcher->getNewManifold(a, b);
}

CapsuleOnBox::~CapsuleOnBox() {
    if (_contacts) m_dispatcher->releaseManifold(_contacts);
}

// Adds contacts at both ends of the capsule, so that it can lie flat, and one in between where it rests on an edge.
void CapsuleOnBox::processCollision(
    const btCollisionObjectWrapper* first, const btCollisionObjectWrapper* second, const btDispatcherInfo&, btManifoldResult* result) {
    if (!_contacts) return;
    const btCollisionObjectWrapper &capsule = _isSwapped ? *second : *first, &box = _isSwapped ? *first : *second;
    auto& form = static_cast<const btCapsuleShape&>(*capsule.getCollisionShape());
    BoxSolid solid{From(static_cast<const btBoxShape&>(*box.getCollisionShape()).getHalfExtentsWithMargin())};
    const btTransform& place = box.getWorldTransform();
    btTransform seen = place.inverseTimes(capsule.getWorldTransform());
    // The arm leads from the middle to one end of the inner segment. The half height leaves out
    // the round caps, which the radius adds later.
    Vector3 middle = From(seen.getOrigin()), arm = From(seen.getBasis().getColumn(form.getUpAxis())) * form.getHalfHeight();
    float radius = form.getRadius(), reach = _contacts->getContactBreakingThreshold();
    result->setPersistentManifold(_contacts);

    // Part runs from 0 to 1 along the axis: 0 is middle - arm, 0.5 the middle, 1 is middle + arm.
    auto add = [&](float part) {
        Touch touch = TouchAt(middle + arm * (2 * part - 1), solid);
        float gap = touch.Gap - radius;
        // Points slightly apart are kept with a positive gap. With a radius of 0.25, an axis 0.26
        // from the box gives a gap of 0.01.
        if (gap > reach) return;
        btVector3 normal = place.getBasis() * To(touch.Normal), point = place * To(touch.Point);
        if (_isSwapped) // the library wants the normal and point on the second object
            result->addContactPoint(-normal, point + normal * gap, gap);
        else
            result->addContactPoint(normal, point, gap);
    };
    add(0);
    add(1);
    float nearest = solid.NearestPart(middle - arm, middle + arm);
    // At 0 or 1 the nearest place is an end that already has its contact.
    if (nearest > 0 && nearest < 1) add(nearest);
    result->refreshContactPoints();
}

} // namespace Vantor::Platform
