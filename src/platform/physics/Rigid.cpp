#include "platform/physics/Rigid.h"

#include "platform/physics/Joints.h"
#include "platform/physics/Piece.h"
#include "platform/physics/World.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace Vantor::Platform {

namespace {

// A body that stays slower than this (m/s, rad/s) for two seconds falls asleep.
constexpr float StillSpeed = 0.1f, StillSpin = 0.2f;

btCollisionShape& NoShape() {
    static btEmptyShape shape;
    return shape;
}

btRigidBody::btRigidBodyConstructionInfo Begin() {
    btRigidBody::btRigidBodyConstructionInfo info(1, nullptr, &NoShape(), {1, 1, 1});
    info.m_linearSleepingThreshold = StillSpeed;
    info.m_angularSleepingThreshold = StillSpin;
    return info;
}

btVector3 Free(uint8_t locks, Lock x, Lock y, Lock z) {
    return {locks & x ? 0.0f : 1.0f, locks & y ? 0.0f : 1.0f, locks & z ? 0.0f : 1.0f};
}

bool IsAt(const btTransform& place, const btVector3& center) { // and not turned
    return (place.getOrigin() - center).length2() < 1e-10f && place.getRotation().getAngleShortestPath() < 1e-3f;
}

// New bounds cost a search of the tree, which is slow in a dense burst of items. So a ball gets bounds with room for the next part of its
// flight, and keeps them while it stays inside.
void UpdateBoundsOfBall(Simulation& world, btRigidBody& ball) {
    constexpr float LookAhead = 0.2f; // s
    btBroadphaseProxy& proxy = *ball.getBroadphaseHandle();
    btVector3 least, most, reach = btVector3(1, 1, 1) * gContactBreakingThreshold;
    ball.getAabb(least, most);
    auto needed = btDbvtVolume::FromMM(least - reach, most + reach), bounds = btDbvtVolume::FromMM(proxy.m_aabbMin, proxy.m_aabbMax);
    if (!bounds.Contain(needed)) {
        bounds = needed;
        bounds.Expand(reach);
        bounds.SignedExpand(ball.getLinearVelocity() * LookAhead);
    }
    // Also when they are unchanged, or the tree would file the ball with the things that stand still.
    world.getBroadphase()->setAabb(&proxy, bounds.Mins(), bounds.Maxs(), world.getDispatcher());
}

} // namespace

Rigid::Rigid(Body& owner) : Owner(owner), Library(Begin()) {
    Library.setUserIndex(1);
    Library.setUserPointer(this);
    Now = Before = Owner.GetObject().GetPose();
    Library.setWorldTransform(To(Now));
    World::Get().Add(*this);
    Renew();
}

Rigid::~Rigid() { World::Get().Remove(*this); }

void Rigid::Add(Piece& piece) {
    (piece.IsTrigger ? _triggers : _solids).push_back(&piece);
    if (piece.IsTrigger) return;
    _retired.reserve(_solids.capacity()); // hundreds of things may lose their colliders in one frame
    MarkStale(true);
}

void Rigid::Remove(Piece& piece) {
    std::erase(piece.IsTrigger ? _triggers : _solids, &piece);
    if (piece.IsTrigger) return;
    World::Get().WakeAround(Library);
    // The library may look at the shape until the body has another one.
    if (Library.getCollisionShape() != &NoShape()) _retired.push_back(std::move(piece.Shape));
    MarkStale(true);
}

void Rigid::ReleasePieces() {
    Library.setCollisionShape(&NoShape()); // the body is about to leave the world, so no shape has to outlive its piece
    while (!_solids.empty()) _solids.back()->Owner.Leave();
    while (!_triggers.empty()) _triggers.back()->Owner.Leave();
}

void Rigid::MarkStale(bool hasNewShape) {
    if (!std::exchange(_isStale, true)) World::Get().NoteStale(*this);
    _hasNewShape |= hasNewShape;
}

void Rigid::Renew() {
    _isStale = false;
    if (std::exchange(_hasNewShape, false)) {
        btTransform place = Place();
        RenewShape();
        SetPlace(place);
        Library.setInterpolationWorldTransform(Library.getWorldTransform());
        GuardedFrom = Middle();
    }
    FindFamily();
    RenewMass();
    RenewLayers();
    FinishMove();
}

void Rigid::RenewShape() {
    btVector3 middle{0, 0, 0};
    float whole = 0;
    Thickness = std::numeric_limits<float>::infinity();
    for (const Piece* piece : _solids) {
        Vector3 half = piece->Form.LocalBounds().HalfSize;
        float volume = half.x * half.y * half.z;
        middle += piece->InCarrier * To(piece->Form.LocalBounds().Center) * volume;
        whole += volume;
        Thickness = std::min({Thickness, half.x, half.y, half.z});
    }
    Vector3 scale = Owner.GetObject().LossyScale();
    if (whole > 0) middle /= whole;
    Center = Owner._centerOfMass ? To(*Owner._centerOfMass * scale) : middle;
    _middle = middle - Center;

    // One piece around the center needs no compound: people, and most of what lies about.
    World::Get().Library().ForgetContacts(Library);
    std::unique_ptr<btCompoundShape> compound;
    btTransform toCenter(btQuaternion::getIdentity(), -Center);
    if (_solids.empty()) {
        Library.setCollisionShape(&NoShape());
    } else if (_solids.size() == 1 && IsAt(_solids[0]->InCarrier, Center)) {
        Library.setCollisionShape(_solids[0]->Shape.get());
    } else {
        compound = std::make_unique<btCompoundShape>(true, static_cast<int>(_solids.size()));
        for (Piece* piece : _solids) compound->addChildShape(toCenter * piece->InCarrier, piece->Shape.get());
        Library.setCollisionShape(compound.get());
    }
    _compound = std::move(compound);
    _retired.clear();
}

void Rigid::RenewMass() {
    int flags = btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;
    if (IsKinematic()) {
        Library.setMassProps(0, {0, 0, 0});
        flags |= btCollisionObject::CF_KINEMATIC_OBJECT;
    } else {
        btVector3 inertia(0.4f, 0.4f, 0.4f); // without a shape: that of a ball
        inertia *= Owner._mass;
        if (!_solids.empty()) Library.getCollisionShape()->calculateLocalInertia(Owner._mass, inertia);
        Library.setMassProps(Owner._mass, inertia);
        IsRound = inertia.x() == inertia.y() && inertia.y() == inertia.z(); // a ball needs no gyroscopic forces
        Library.setFlags(IsRound ? 0 : BT_ENABLE_GYROSCOPIC_FORCE_IMPLICIT_BODY);
    }
    Library.setCollisionFlags(flags);
    uint8_t locks = Owner._locks;
    if (Owner._feet) locks |= RotationX | RotationZ;
    Library.setLinearFactor(Free(locks, PositionX, PositionY, PositionZ));
    Library.setAngularFactor(Free(locks, RotationX, RotationY, RotationZ));
}

void Rigid::RenewLayers() {
    LayerMask layers = 0, meets = 0;
    for (const Piece* piece : _solids) {
        layers |= piece->LayerBit;
        meets |= Physics::Settings().Meets[piece->Layer];
    }
    if (!Owner._collides) layers = 0;
    World::Get().Library().SetLayers(Library, layers, layers ? meets & ~Owner._ignoredLayers : 0);
}

// The family is the topmost body above this one, following joints to the bodies that they connect to.
void Rigid::FindFamily() {
    const Body* top = &Owner;
    for (int i = 0; i < 8; ++i) {
        for (const Object* above = &top->GetObject(); above; above = above->Parent()) {
            if (const Body* body = above->Find<Body>()) top = body;
        }
        const Joint* joint = top->GetObject().Find<Joint>();
        const Body* partner = joint && joint->KeepsApart() ? joint->Connected.Get() : nullptr;
        if (!partner || partner == top) break;
        top = partner;
    }
    Family = top->Identity();
}

const Piece* Rigid::PieceAt(int index) const {
    if (_solids.size() == 1) return _solids[0];
    return index >= 0 && static_cast<size_t>(index) < _solids.size() ? _solids[static_cast<size_t>(index)] : nullptr;
}

bool Rigid::HasFeetOn() const {
    return Owner._feet && !IsKinematic() && !Owner._guide && !_solids.empty() && Owner._collides && !(Owner._locks & PositionY);
}

btTransform Rigid::Place() const {
    const btTransform& center = Library.getWorldTransform();
    return btTransform(center.getBasis(), center.getOrigin() - center.getBasis() * Center);
}

btVector3 Rigid::Middle() const { return Library.getWorldTransform() * _middle; }

void Rigid::SetPlace(const btTransform& place) { Library.setWorldTransform(btTransform(place.getBasis(), place * Center)); }

void Rigid::FinishMove() {
    Library.updateInertiaTensor();
    // A body without a layer cannot be hit. Its bounds are renewed when it gets a layer again.
    if (Library.getBroadphaseHandle()->m_collisionFilterGroup) {
        Simulation& world = World::Get().Library();
        bool isBall = Library.getCollisionShape()->getShapeType() == SPHERE_SHAPE_PROXYTYPE;
        isBall ? UpdateBoundsOfBall(world, Library) : world.UpdateBounds(Library);
    }
    for (Piece* trigger : _triggers) trigger->FollowCarrier();
}

// A write by game code is a teleport, without interpolation. Only what was written is taken over, because the rest of the object's pose may
// be an interpolated one.
void Rigid::TakePlace(uint8_t what) {
    if (World::Get().Writes() == World::Writer::Game) {
        Pose written = Owner.GetObject().GetPose();
        bool turnsOnTheSpot = what == Component::Turned && GetFeet(); // a person's capsule stays where it is
        if (!turnsOnTheSpot) World::Get().WakeAround(Library);
        if (what & Component::Moved) Now.Position = Before.Position = written.Position;
        if (what & Component::Turned) Now.Rotation = Before.Rotation = written.Rotation;
        if (what & Component::Scaled) MarkStale(true);
        SetPlace(To(Now));
        FinishMove();
        Library.setInterpolationWorldTransform(Library.getWorldTransform()); // a teleport must not produce a velocity
        GuardedFrom = Middle();
        Library.activate(true);
    } else if (!IsKinematic()) {
        if (!std::exchange(MustWrite, true)) World::Get().NoteDisplaced(*this);
    } else if (World::Get().Writes() == World::Writer::Step)
        FollowObject();
}

void Rigid::FollowObject() {
    Now = Before = Owner.GetObject().GetPose();
    SetPlace(To(Now)); // the library derives a velocity from the move, and pushes others with it
    FinishMove();
    Library.activate(true);
}

void Rigid::WriteObject(const Pose& pose) {
    MustWrite = false;
    Owner.GetObject().Follow(pose, Owner);
}

} // namespace Vantor::Platform
