#pragma once

#include "platform/physics/Library.h"
#include "platform/physics/Piece.h"
#include "platform/physics/Rigid.h"

#include <vector>

namespace Vantor::Platform {

// The library's world, with our collision filters.

// Each library object is either a Rigid or a separate Piece.
inline Rigid* RigidOf(const btCollisionObject& object) {
    return object.getUserIndex() == 1 ? static_cast<Rigid*>(object.getUserPointer()) : nullptr;
}

inline Piece* AloneOf(const btCollisionObject& object) {
    return object.getUserIndex() == 0 ? static_cast<Piece*>(object.getUserPointer()) : nullptr;
}

inline Rigid* CarrierOf(const btCollisionObject& object) {
    Piece* alone = AloneOf(object);
    return alone ? alone->Carrier : RigidOf(object);
}

template <class F> void EachPiece(const btCollisionObject& object, F&& visit) {
    if (Piece* alone = AloneOf(object)) return visit(*alone);
    for (Piece* piece : RigidOf(object)->Solids()) visit(*piece);
}

struct TriggerPair {
    Piece* Trigger;
    const btCollisionObject* Other;
};

// Decides which pairs collide, and collects the pairs with a trigger.
class Dispatcher final : public btCollisionDispatcher {
public:
    explicit Dispatcher(btCollisionConfiguration& configuration);
    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override;
    bool needsResponse(const btCollisionObject* a, const btCollisionObject* b) override;

    std::vector<TriggerPair> NearTriggers; // the pairs whose bounds overlap in this step; we test them ourselves

private:
    static void Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info);
    void NoteTrigger(const btCollisionObject& trigger, const btCollisionObject& other);
};

struct OverlapFilter final : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
};

// Tests a ray against the nodes of the tree of bounds. Most rays are short or point straight down, so the box around the ray rules out
// nearly every node, at a fraction of the cost of the library's exact test.
class TreeRay {
public:
    TreeRay(Vector3 from, Vector3 direction, float length);

    bool Meets(const btDbvtNode& node) const {
        const btVector3 &least = node.volume.Mins(), &most = node.volume.Maxs();
        bool isApart = false; // without branches, which would be mispredicted
        for (int axis = 0; axis < 3; ++axis) isApart |= int(least[axis] > _most[axis]) | int(most[axis] < _least[axis]);
        return !isApart && (_isThin || MeetsExactly(node));
    }

private:
    bool MeetsExactly(const btDbvtNode& node) const;

    btVector3 _from, _inverse, _least, _most;
    unsigned _signs[3];
    float _length;
    bool _isThin; // its box is hardly larger than the ray
};

// Its lists have room for a crowded street from the start. By itself the library makes some of them longer by one entry at a time.
struct Solver final : btSequentialImpulseConstraintSolver {
    Solver();
    void MakeRoomFor(size_t joints);
};

struct SimulationParts { // a base class, so that the parts are built before the library's world, which does not own them
    SimulationParts();

    btDefaultCollisionConfiguration Configuration;
    Dispatcher Meetings;
    btDbvtBroadphase Tree;
    Solver Impulses;
    OverlapFilter Filter;
};

class Simulation final : private SimulationParts, public btDiscreteDynamicsWorld {
public:
    Simulation();

    void Add(btCollisionObject& object, LayerMask layer, LayerMask meets);
    void Remove(btCollisionObject& object);
    void SetLayers(btCollisionObject& object, LayerMask layer, LayerMask meets);

    void UpdateBounds(btCollisionObject& object) { updateSingleAabb(&object); }

    void MakeRoomFor(size_t joints) { Impulses.MakeRoomFor(joints); }

    void ForgetContacts(btCollisionObject& object); // the next step finds them again
    void ForgetContacts(btCollisionObject& a, btCollisionObject& b);

    void updateAabbs() override {} // bounds are updated at once whenever an object moves

    void Solve(float seconds); // finds contacts and computes velocities, but moves nothing

    const std::vector<TriggerPair>& NearTriggers() const { return Meetings.NearTriggers; }

    template <class F> void EachNear(Vector3 least, Vector3 most, F&& visit) {
        Visitor<btBroadphaseAabbCallback, F> visitor(visit);
        Tree.aabbTest(To(least), To(most), visitor);
    }

    template <class F> void EachOnRay(Vector3 from, Vector3 direction, float length, F&& visit) {
        TreeRay ray(from, direction, length);
        for (const btDbvt& set : Tree.m_sets)
            if (set.m_root && ray.Meets(*set.m_root)) EachOnRay(*set.m_root, ray, visit);
    }

private:
    template <class F> static void EachOnRay(const btDbvtNode& node, const TreeRay& ray, F& visit) {
        if (node.isleaf()) return visit(*static_cast<btCollisionObject*>(static_cast<btBroadphaseProxy*>(node.data)->m_clientObject));
        for (const btDbvtNode* child : {node.childs[1], node.childs[0]})
            if (ray.Meets(*child)) EachOnRay(*child, ray, visit);
    }

    template <class Callback, class F> struct Visitor final : Callback {
        explicit Visitor(F& visit) : Visit(visit) {}

        bool process(const btBroadphaseProxy* proxy) override {
            Visit(*static_cast<btCollisionObject*>(proxy->m_clientObject));
            return true;
        }

        F& Visit;
    };
};

} // namespace Vantor::Platform
