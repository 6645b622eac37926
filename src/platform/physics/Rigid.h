#pragma once

#include "platform/physics/Body.h"
#include "platform/physics/Library.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace Vantor::Platform {

struct Piece;

// A body as the physics world knows it, while it is there.
struct Rigid {
    explicit Rigid(Body& owner);
    ~Rigid();
    Rigid(const Rigid&) = delete;

    static Rigid* Of(const Body& body) { return body._rigid.get(); } // none: it is out of the physics world

    void Add(Piece& piece);
    void Remove(Piece& piece);
    void ReleasePieces(); // its colliders go with it
    void MarkStale(bool hasNewShape = false); // mass, layers and family are made anew before they are next asked for
    void Renew();

    btTransform Place() const; // of its object, in the world
    void SetPlace(const btTransform& place);
    void FinishMove(); // queries find it there, and its triggers
    void TakePlace(uint8_t what); // its object has been written
    void FollowObject(); // it rides on the one that moved its object
    void WriteObject(const Pose& pose);

    bool IsKinematic() const { return Owner._isKinematic; }

    bool IsAwake() const { return Library.isActive(); }

    bool HasFeetOn() const; // a person who walks by himself

    const std::vector<Piece*>& Solids() const { return _solids; }

    const Piece* PieceAt(int index) const; // as the library numbers the parts of a shape

    // What the step needs of the owner's settings.
    const std::optional<Feet>& GetFeet() const { return Owner._feet; }

    const std::optional<Springs>& GetSprings() const { return Owner._springs; }

    BodyGuide* Guide() const { return Owner._guide; }

    LayerMask IgnoredLayers() const { return Owner._ignoredLayers; }

    Body& Owner;
    btRigidBody Library;
    btVector3 Center{0, 0, 0}; // of mass, in the object's frame
    uint64_t Family = 0; // bodies of one thing, such as a car and its doors, never touch one another

    // The last two poses of the object: frames see something in between.
    Pose Before, Now;
    bool MustWrite = false; // something above it has moved its object

    btVector3 VelocityBefore{0, 0, 0}; // the solver
    btVector3 Carried{0, 0, 0}; // moved by an agent or by Move in this step, on top of its own velocity
    Vector3 PendingMove;
    btVector3 GuardedFrom{0, 0, 0}; // up to here nothing has been passed
    float Thickness = 0; // half of the thinnest way through
    bool IsRound = false; // its inertia is the same about every axis
    bool IsOnGround = false;

private:
    void FindFamily();
    void RenewShape();
    void RenewMass();
    void RenewLayers();

    std::vector<Piece*> _solids, _triggers;
    std::unique_ptr<btCompoundShape> _compound; // of several pieces
    std::vector<std::unique_ptr<btCollisionShape>> _retired;
    bool _isStale = false, _hasNewShape = true;
};

} // namespace Vantor::Platform
