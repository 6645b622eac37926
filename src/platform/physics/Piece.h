#pragma once

#include "platform/physics/Collider.h"
#include "platform/physics/Solid.h"

#include <memory>

namespace Vantor::Platform {

struct Rigid;

// A collider's state while it is in the physics world. A solid collider is part of its body's shape; triggers and static colliders are
// separate objects in the library's world.
struct Piece {
    Piece(Collider& owner, Rigid* carrier);
    ~Piece();
    Piece(const Piece&) = delete;

    static Piece* Of(const Collider& collider) { return collider._piece.get(); } // null outside the physics world

    btTransform Place() const; // of its solid, in the world
    void TakePlace(); // call it when game code has moved its object
    void FollowCarrier(); // moves a trigger along with its body

    btCollisionObject& InWorld() const; // its own library object, or its body's

    const PhysicsMaterial& Material() const;

    Collider& Owner;
    Rigid* const Carrier; // null if it is static
    const int Layer;
    const LayerMask LayerBit;
    const bool IsTrigger;
    const Solid Form;
    std::unique_ptr<btCollisionShape> Shape;
    btTransform InCarrier; // in the frame of the body's object
    std::unique_ptr<btCollisionObject> Alone; // null if it is part of its body

private:
    btTransform FindPlace() const; // computed from the objects' poses
};

// Whether two pieces may collide, going by their layers and ignore lists.
bool MayMeet(const Piece& a, const Piece& b);

} // namespace Vantor::Platform
