/*
 * Runs the contact finding and constraint solving of one step in the library's world, and decides
 * which pairs of objects take part. A pair of overlapping bounds first passes the layer filter.
 * The dispatcher then either hands it to the library for contacts or, if one side has no contact
 * response, notes it as a trigger pair. Solve drives these stages in a fixed order and leaves the
 * trigger pairs readable until its next call. Objects without a Rigid live only in the broadphase
 * tree, so adding and removing branch on the same test.
 */
#include "platform/physics/Simulation.h"

#include "platform/physics/CapsuleOnBox.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btSimulationIslandManager.h>

#include <algorithm>
#include <bit>
#include <cmath>

namespace Vantor::Platform {

namespace {

// The pairs that fit into the library's own pools. Further ones come from the heap.
constexpr int PairsAtOnce = 512;

btDefaultCollisionConstructionInfo Sizes() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = PairsAtOnce;
    return info;
}

bool MayShapesMeet(const btCollisionShape* a, const btCollisionShape* b) {
    auto* first = static_cast<const Piece*>(a->getUserPointer());
    auto* second = static_cast<const Piece*>(b->getUserPointer());
    return !first || !second || MayMeet(*first, *second); // a compound shape is asked again for each of its pieces
}

// The index matters only for a rigid body. A separate object is a single piece, so its index is
// ignored.
const Piece* PieceAt(const btCollisionObject& object, int index) {
    Rigid* rigid = RigidOf(object);
    return rigid ? rigid->PieceAt(index) : AloneOf(object);
}

bool IsPerson(const btCollisionObject& object) {
    Rigid* rigid = RigidOf(object);
    return rigid && rigid->GetFeet();
}

// Friction is the geometric mean, so a frictionless material slides on anything. Bounce is the larger of the two.
bool MixMaterials(
    btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int indexA, const btCollisionObjectWrapper* b, int, int indexB) {
    const btCollisionObject &first = *a->getCollisionObject(), &second = *b->getCollisionObject();
    const Piece *mine = PieceAt(first, indexA), *other = PieceAt(second, indexB);
    // Missing pieces count as smooth, so the two lines below dereference the pieces only when both
    // exist. A walking person gets neither friction nor bounce from contacts.
    bool isSmooth = IsPerson(first) || IsPerson(second) || !mine || !other;
    // Frictions of 0.4 and 0.9 give the root of 0.36, which is 0.6.
    point.m_combinedFriction = isSmooth ? 0 : std::sqrt(mine->Material().Friction * other->Material().Friction);
    point.m_combinedRestitution = isSmooth ? 0 : std::max(mine->Material().Bounce, other->Material().Bounce);
    return true;
}

} // namespace

bool OverlapFilter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
    // Both sides must accept each other. With group 1 and mask 6 against group 2 and mask 1 the
    // pair passes; if the second mask were 4, 1 & 4 would be 0 and the pair would be dropped.
    if (!(a->m_collisionFilterGroup & b->m_collisionFilterMask) || !(b->m_collisionFilterGroup & a->m_collisionFilterMask)) return false;
    // At least one side must belong to a rigid body, be it the body itself or a separate piece
    // that it carries. Two pieces without a carrier never form a pair.
    return CarrierOf(*static_cast<btCollisionObject*>(a->m_clientObject)) || CarrierOf(*static_cast<btCollisionObject*>(b->m_clientObject));
}

Dispatcher::Dispatcher(btCollisionConfiguration& configuration) : btCollisionDispatcher(&configuration) {
    setNearCallback(&Dispatcher::Meet);
    CapsuleOnBox::UseIn(*this);
    // These callbacks are globals of the library, so they hold for every world in the process.
    // This one runs only for contacts where an object has the custom material flag.
    gContactAddedCallback = MixMaterials;
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = MayShapesMeet;
}

bool Dispatcher::needsCollision(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->isActive() || b->isActive()) && needsResponse(a, b) && MayShapesMeet(a->getCollisionShape(), b->getCollisionShape());
}

// The library also calls this for existing contacts.
bool Dispatcher::needsResponse(const btCollisionObject* a, const btCollisionObject* b) {
    // The solver can push neither of them, so a contact would have no effect.
    if (a->isStaticOrKinematicObject() && b->isStaticOrKinematicObject()) return false;
    Rigid *first = RigidOf(*a), *second = RigidOf(*b);
    return !first || !second || first->Family != second->Family;
}

void Dispatcher::Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const auto& a = *static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    const auto& b = *static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    // The default callback goes on to ask needsCollision. Pairs with a trigger never get that far,
    // so they produce no contacts.
    if (a.hasContactResponse() && b.hasContactResponse()) return defaultNearCallback(pair, dispatcher, info);
    static_cast<Dispatcher&>(dispatcher).NoteTrigger(a, b);
    // Asked in both directions, because two triggers that overlap may each have listeners.
    static_cast<Dispatcher&>(dispatcher).NoteTrigger(b, a);
}

void Dispatcher::NoteTrigger(const btCollisionObject& trigger, const btCollisionObject& other) {
    if (trigger.hasContactResponse()) return;
    // An object without contact response must be a separate piece: for a rigid body AloneOf gives
    // null, and the next line dereferences it.
    Piece* piece = AloneOf(trigger);
    const Collider& owner = piece->Owner;
    if (owner.TriggerEntered.HasListeners() || owner.TriggerStays.HasListeners() || owner.TriggerExited.HasListeners())
        NearTriggers.push_back({piece, &other});
}

TreeRay::TreeRay(Vector3 from, Vector3 direction, float length) : _from(To(from)), _least(_from), _most(_from), _length(length) {
    constexpr float thin = 2; // m
    btVector3 to = To(from + direction * length);
    _least.setMin(to);
    _most.setMax(to);
    int longSides = 0;
    for (int axis = 0; axis < 3; ++axis) {
        float slope = To(direction)[axis];
        // An axis the ray doesn't move along gets a huge inverse in place of a division by zero.
        _inverse[axis] = slope == 0 ? BT_LARGE_FLOAT : 1 / slope;
        _signs[axis] = _inverse[axis] < 0;
        longSides += _most[axis] - _least[axis] > thin;
    }
    // A ray 50 m straight down has one long side and is thin. A level ray of 10 m at 45 degrees
    // has two sides of about 7 m, so its box is mostly empty and the exact test is needed as well.
    _isThin = longSides < 2;
}

bool TreeRay::MeetsExactly(const btDbvtNode& node) const {
    btVector3 bounds[] = {node.volume.Mins(), node.volume.Maxs()};
    btScalar entry = 0;
    return btRayAabb2(_from, _inverse, _signs, bounds, entry, 0, _length);
}

Solver::Solver() {
    m_tmpSolverBodyPool.reserve(256);
    m_tmpSolverContactConstraintPool.reserve(512);
    m_tmpSolverContactFrictionConstraintPool.reserve(512);
}

void Solver::MakeRoomFor(size_t joints) {
    constexpr int mostRows = 6; // that a joint can have: it may hold three directions and three turns
    // Rounding up to a power of two keeps the list from growing with each new joint: 5 to 8 joints
    // all reserve 48 rows.
    m_tmpSolverNonContactConstraintPool.reserve(mostRows * static_cast<int>(std::bit_ceil(joints)));
}

SimulationParts::SimulationParts() : Configuration(Sizes()), Meetings(Configuration) {
    Tree.getOverlappingPairCache()->setOverlapFilterCallback(&Filter);
}

Simulation::Simulation() : btDiscreteDynamicsWorld(&Meetings, &Tree, &Impulses, &Configuration) {
    getSimulationIslandManager()->getUnionFind().allocate(512);
    setForceUpdateAllAabbs(false);
    getDispatchInfo().m_useContinuous = false; // GuardWay does this job
    getSolverInfo().m_splitImpulsePenetrationThreshold = 0; // overlapping bodies are moved apart, not thrown apart
}

// Static objects go only into the broadphase tree, not into the lists that the library walks in each step.
void Simulation::Add(btCollisionObject& object, LayerMask layer, LayerMask meets) {
    if (RigidOf(object)) return addCollisionObject(&object, static_cast<int>(layer), static_cast<int>(meets));
    btVector3 least, most;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), least, most);
    object.setBroadphaseHandle(Tree.createProxy(least, most, object.getCollisionShape()->getShapeType(), &object, static_cast<int>(layer),
        static_cast<int>(meets), getDispatcher()));
}

void Simulation::Remove(btCollisionObject& object) {
    // Names the base version because Add used addCollisionObject, not addRigidBody. The dynamics
    // world's override would treat the object as a rigid body added the other way.
    if (RigidOf(object)) return btCollisionWorld::removeCollisionObject(&object);
    Tree.destroyProxy(object.getBroadphaseHandle(), getDispatcher());
    object.setBroadphaseHandle(nullptr);
}

void Simulation::SetLayers(btCollisionObject& object, LayerMask layer, LayerMask meets) {
    btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
    // Recreating the proxy discards its pairs and their contacts, so unchanged layers must not get
    // that far.
    if (proxy.m_collisionFilterGroup == static_cast<int>(layer) && proxy.m_collisionFilterMask == static_cast<int>(meets)) return;
    proxy.m_collisionFilterGroup = static_cast<int>(layer);
    proxy.m_collisionFilterMask = static_cast<int>(meets);
    // The new proxy copies its group and mask from the old one, so they are written first. The
    // reference above is invalid after this call.
    refreshBroadphaseProxy(&object); // the library renews pairs only when the proxy is recreated
}

void Simulation::ForgetContacts(btCollisionObject& object) {
    // This frees the contacts but keeps the pairs themselves, so the next detection can fill them
    // again without the bounds having to move.
    Tree.getOverlappingPairCache()->cleanProxyFromPairs(object.getBroadphaseHandle(), getDispatcher());
}

void Simulation::ForgetContacts(btCollisionObject& a, btCollisionObject& b) {
    btOverlappingPairCache& pairs = *Tree.getOverlappingPairCache();
    btBroadphasePair* pair = pairs.findPair(a.getBroadphaseHandle(), b.getBroadphaseHandle());
    if (pair) pairs.cleanOverlappingPair(*pair, getDispatcher());
}

void Simulation::Solve(float seconds) {
    // Detection appends to this list through Meet, so it must be emptied first. Islands are then
    // built from the current pairs, and the solver works island by island.
    Meetings.NearTriggers.clear();
    getDispatchInfo().m_timeStep = seconds;
    performDiscreteCollisionDetection();
    calculateSimulationIslands();
    getSolverInfo().m_timeStep = seconds;
    solveConstraints(getSolverInfo());
}

} // namespace Vantor::Platform
