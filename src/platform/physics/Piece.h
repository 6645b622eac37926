#pragma once

#include "platform/physics/Collider.h"
#include "platform/physics/Solid.h"

#include <memory>

namespace Vantor::Platform {

struct Rigid;

// A collider as the physics world knows it, while it is there. Solid ones are parts of their body; triggers, and what has no body, stand
// in the library's world by themselves.
struct Piece {
    Piece(Collider& owner, Rigid* carrier);
    ~Piece();
    Piece(const Piece&) = delete;

    static Piece* Of(const Collider& collider) { return collider._piece.get(); } // none: it is out of the physics world

    btTransform Place() const; // of its solid, in the world
    void TakePlace(); // its object has been moved by the game
    void FollowCarrier(); // a trigger

    btCollisionObject& InWorld() const; // its own, or its body's

    const PhysicsMaterial& Material() const;

    Collider& Owner;
    Rigid* const Carrier; // none: it stands still
    const int Layer;
    const LayerMask LayerBit;
    const bool IsTrigger;
    const Solid Form;
    std::unique_ptr<btCollisionShape> Shape;
    btTransform InCarrier; // in the frame of the body's object
    std::unique_ptr<btCollisionObject> Alone; // unless it is part of its body

private:
    btTransform FindPlace() const; // by the objects' poses
};

// By the layers and what either side was told to ignore.
bool MayMeet(const Piece& a, const Piece& b);

} // namespace Vantor::Platform
