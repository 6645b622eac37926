#pragma once

#include "platform/physics/Body.h"
#include "platform/physics/Library.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace Vantor::Platform {

struct Piece;

// A body's state while it is in the physics world.
struct Rigid {
    explicit Rigid(Body& owner);
    ~Rigid();
    Rigid(const Rigid&) = delete;

    static Rigid* Of(const Body& body) { return body._rigid.get(); } // null outside the physics world

    void Add(Piece& piece);
    void Remove(Piece& piece);
    void ReleasePieces(); // takes its colliders out of the physics world too
    void MarkStale(bool hasNewShape = false); // mass, layers and family are recomputed before their next use
    void Renew();

    btTransform Place() const; // of its object, in the world
    btVector3 Middle() const; // of its colliders, in the world; a vehicle's lies above its center of mass
    void SetPlace(const btTransform& place);
    void FinishMove(); // updates its bounds for queries, and moves its triggers
    void TakePlace(uint8_t what); // call it when game code has set its object's pose
    void FollowObject(); // call it when a body above has moved its object
    void WriteObject(const Pose& pose);

    bool IsKinematic() const { return Owner._isKinematic; }

    bool IsAwake() const { return Library.isActive(); }

    bool HasFeetOn() const; // whether it is a person walking under physics

    const std::vector<Piece*>& Solids() const { return _solids; }

    const Piece* PieceAt(int index) const; // by the library's child shape index

    // What the step needs of the owner's settings.
    const std::optional<Feet>& GetFeet() const { return Owner._feet; }

    const std::optional<Springs>& GetSprings() const { return Owner._springs; }

    BodyGuide* Guide() const { return Owner._guide; }

    LayerMask IgnoredLayers() const { return Owner._ignoredLayers; }

    Body& Owner;
    btRigidBody Library;
    btVector3 Center{0, 0, 0}; // of mass, in the object's frame
    uint64_t Family = 0; // bodies of one family, such as a car and its doors, never collide

    // The object's last two poses, between which frames interpolate.
    Pose Before, Now;
    bool MustWrite = false; // set when a parent has moved its object

    btVector3 VelocityBefore{0, 0, 0}; // before the solver ran
    btVector3 Carried{0, 0, 0}; // moved by an agent or by Move in this step, on top of its own velocity
    Vector3 PendingMove;
    btVector3 GuardedFrom{0, 0, 0}; // the last middle known not to have passed through anything
    float Thickness = 0; // half of its smallest extent
    bool IsRound = false; // its inertia is the same about every axis
    bool IsOnGround = false;

private:
    void FindFamily();
    void RenewShape();
    void RenewMass();
    void RenewLayers();

    btVector3 _middle{0, 0, 0}; // from the center of mass, in its own frame
    std::vector<Piece*> _solids, _triggers;
    std::unique_ptr<btCompoundShape> _compound; // used when it has several pieces
    std::vector<std::unique_ptr<btCollisionShape>> _retired;
    bool _isStale = false, _hasNewShape = true;
};

} // namespace Vantor::Platform
