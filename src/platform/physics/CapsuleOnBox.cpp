#include "platform/physics/CapsuleOnBox.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

namespace {

btVector3 Clamped(btVector3 point, const btVector3& half) {
    point.setMax(-half);
    point.setMin(half);
    return point;
}

// The line inside a capsule, seen from the box: from its middle by the arm to both sides.
struct Line {
    btVector3 Middle, Arm;

    btVector3 At(float part) const { return Middle + Arm * part; }

    // The distance to the box has no dents along the line, so its lowest point lies where the slope changes sign.
    float Nearest(const btVector3& half) const {
        auto slope = [&](float part) { return (At(part) - Clamped(At(part), half)).dot(Arm); };
        if (slope(-1) >= 0) return -1;
        if (slope(1) <= 0) return 1;
        float low = -1, high = 1;
        for (int i = 0; i < 20; ++i) {
            float part = (low + high) / 2;
            (slope(part) < 0 ? low : high) = part;
        }
        return high;
    }
};

struct Touch {
    float Gap; // to the line; below 0: how deep it is inside
    btVector3 Normal, Point; // on the box
};

Touch TouchAt(const btVector3& point, const btVector3& half) {
    btVector3 closest = Clamped(point, half), apart = point - closest;
    float distance = apart.length();
    if (distance > 1e-6f) return {distance, apart / distance, closest};
    int axis = (half - point.absolute()).minAxis(); // the shortest way out
    btVector3 normal(0, 0, 0);
    normal[axis] = std::copysign(1.0f, point[axis]);
    float depth = half[axis] - std::abs(point[axis]);
    return {-depth, normal, point + normal * depth};
}

template <bool IsSwapped> struct Maker final : btCollisionAlgorithmCreateFunc {
    btCollisionAlgorithm* CreateCollisionAlgorithm(btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* first,
        const btCollisionObjectWrapper* second) override {
        void* memory = info.m_dispatcher1->allocateCollisionAlgorithm(sizeof(CapsuleOnBox));
        return new (memory) CapsuleOnBox(info, first, second, IsSwapped);
    }
};

} // namespace

void CapsuleOnBox::UseIn(btCollisionDispatcher& dispatcher) {
    static Maker<false> capsuleFirst;
    static Maker<true> boxFirst;
    dispatcher.registerCollisionCreateFunc(CAPSULE_SHAPE_PROXYTYPE, BOX_SHAPE_PROXYTYPE, &capsuleFirst);
    dispatcher.registerCollisionCreateFunc(BOX_SHAPE_PROXYTYPE, CAPSULE_SHAPE_PROXYTYPE, &boxFirst);
}

CapsuleOnBox::CapsuleOnBox(const btCollisionAlgorithmConstructionInfo& info, const btCollisionObjectWrapper* first,
    const btCollisionObjectWrapper* second, bool isSwapped)
    : btActivatingCollisionAlgorithm(info, first, second), _isSwapped(isSwapped) {
    const btCollisionObject *a = first->getCollisionObject(), *b = second->getCollisionObject();
    if (m_dispatcher->needsCollision(a, b)) _contacts = m_dispatcher->getNewManifold(a, b);
}

CapsuleOnBox::~CapsuleOnBox() {
    if (_contacts) m_dispatcher->releaseManifold(_contacts);
}

// At both ends of the capsule, so that it can lie; and in between where it rests on an edge.
void CapsuleOnBox::processCollision(
    const btCollisionObjectWrapper* first, const btCollisionObjectWrapper* second, const btDispatcherInfo&, btManifoldResult* result) {
    if (!_contacts) return;
    const btCollisionObjectWrapper &capsule = _isSwapped ? *second : *first, &box = _isSwapped ? *first : *second;
    auto& form = static_cast<const btCapsuleShape&>(*capsule.getCollisionShape());
    btVector3 half = static_cast<const btBoxShape&>(*box.getCollisionShape()).getHalfExtentsWithMargin();
    btTransform seen = box.getWorldTransform().inverseTimes(capsule.getWorldTransform());
    Line line{seen.getOrigin(), seen.getBasis().getColumn(form.getUpAxis()) * form.getHalfHeight()};
    float radius = form.getRadius(), reach = _contacts->getContactBreakingThreshold();
    result->setPersistentManifold(_contacts);

    auto add = [&](float part) {
        Touch touch = TouchAt(line.At(part), half);
        float gap = touch.Gap - radius;
        if (gap > reach) return;
        btVector3 normal = box.getWorldTransform().getBasis() * touch.Normal, point = box.getWorldTransform() * touch.Point;
        if (_isSwapped) // both are those of the second
            result->addContactPoint(-normal, point + normal * gap, gap);
        else
            result->addContactPoint(normal, point, gap);
    };
    add(-1);
    add(1);
    float nearest = line.Nearest(half);
    if (std::abs(nearest) < 1) add(nearest);
    result->refreshContactPoints();
}

} // namespace Vantor::Platform
