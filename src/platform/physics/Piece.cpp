/*
 * Puts a collider into the physics world and keeps its place in step with its object's pose. A
 * solid on a body lends its shape to that body, while a static collider or a trigger gets a
 * collision object of its own. Whether Alone is null tells these cases apart, and Place, InWorld
 * and the destructor go by it.
 */
#include "platform/physics/Piece.h"

#include "platform/physics/World.h"

namespace Vantor::Platform {

Piece::Piece(Collider& owner, Rigid* carrier)
    : Owner(owner),
      Carrier(carrier),
      Layer(owner.GetObject().Layer()),
      LayerBit(1u << Layer),
      IsTrigger(owner._isTrigger),
      Form(owner.MakeSolid()),
      Shape(Form.MakeShape()) {
    Shape->setUserPointer(this);
    btTransform place = FindPlace();
    if (Carrier) {
        InCarrier = To(Carrier->Owner.GetObject().GetPose()).inverse() * place;
        Carrier->Add(*this);
        // A solid on a body needs no object of its own: Add has marked the body stale, and its
        // Renew builds the shape from Shape and InCarrier.
        if (!IsTrigger) return;
        place = Carrier->Place() * InCarrier;
    }
    Alone = std::make_unique<btCollisionObject>();
    Alone->setCollisionShape(Shape.get());
    Alone->setWorldTransform(place);
    Alone->setUserIndex(0);
    Alone->setUserPointer(this);
    Alone->setCollisionFlags(btCollisionObject::CF_STATIC_OBJECT | (IsTrigger ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0));
    Alone->forceActivationState(ISLAND_SLEEPING);
    World::Get().Add(*this);
}

Piece::~Piece() {
    if (Carrier) Carrier->Remove(*this);
    if (Alone) World::Get().Remove(*this);
}

btTransform Piece::FindPlace() const { return To(Owner.GetObject().GetPose()) * Form.Frame(); }

btTransform Piece::Place() const { return Alone ? Alone->getWorldTransform() : Carrier->Place() * InCarrier; }

void Piece::TakePlace() {
    World& world = World::Get();
    if (!Carrier) {
        // Woken at the old place and again at the new one, for bodies that rested on it and for
        // those it now reaches.
        if (!IsTrigger) world.WakeAround(*Alone);
        Alone->setWorldTransform(FindPlace());
        world.Library().UpdateBounds(*Alone);
        if (!IsTrigger) world.WakeAround(*Alone);
        return;
    }
    // If it only moved along with its body, the relative pose differs by rounding alone.
    btTransform inCarrier = To(Carrier->Owner.GetObject().GetPose()).inverse() * FindPlace();
    float difference = (inCarrier.getOrigin() - InCarrier.getOrigin()).length2();
    for (int row = 0; row < 3; ++row) difference += (inCarrier.getBasis()[row] - InCarrier.getBasis()[row]).length2();
    // A sum of squares: a shift of 1 mm gives 1e-6 and passes. InCarrier stays unchanged on
    // return, so slow drift adds up until it counts.
    if (difference < 1e-8f) return;
    InCarrier = inCarrier;
    if (IsTrigger)
        FollowCarrier();
    else
        Carrier->MarkStale(true);
}

void Piece::FollowCarrier() {
    Alone->setWorldTransform(Carrier->Place() * InCarrier);
    World::Get().Library().UpdateBounds(*Alone);
}

btCollisionObject& Piece::InWorld() const { return Alone ? *Alone : Carrier->Library; }

const PhysicsMaterial& Piece::Material() const {
    static const PhysicsMaterial usual;
    return Owner._material ? *Owner._material : usual;
}

bool MayMeet(const Piece& a, const Piece& b) {
    if (!(Physics::Settings().Meets[a.Layer] & b.LayerBit)) return false;
    if (a.Carrier && a.Carrier->IgnoredLayers() & b.LayerBit) return false;
    if (b.Carrier && b.Carrier->IgnoredLayers() & a.LayerBit) return false;
    return !a.Owner.Ignores(b.Owner);
}

} // namespace Vantor::Platform
