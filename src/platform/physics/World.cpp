/*
 * Runs the fixed physics step and carries its results to the scene's objects. Step turns wanted
 * motion into velocities, lets the simulation solve them, moves the awake bodies itself and writes
 * the objects, and only then tells contacts and triggers. Each body keeps its last two poses,
 * Before and Now, from which the frames between steps are blended. The lists hold plain pointers,
 * so a body must be removed before it ends.
 */
#include "platform/physics/World.h"

#include "platform/physics/Footing.h"
#include "platform/physics/Joints.h"
#include "platform/time/Clock.h"
#include "platform/time/TimeWork.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

constexpr float MostSpin = 60; // rad/s; faster things dig themselves into the ground
constexpr float LeastDragOfWalkers = 5; // so that a push on an agent's body fades

Pose Between(const Pose& from, const Pose& to, float fraction) {
    return {Lerp(from.Position, to.Position, fraction), Blend(from.Rotation, to.Rotation, fraction)};
}

// Removes the carried motion from the velocity again, except for the part that a wall has already absorbed.
void TakeBackCarried(Rigid& rigid) {
    float walk = rigid.Carried.length();
    if (walk == 0) return;
    btVector3 direction = rigid.Carried / walk, velocity = rigid.Library.getLinearVelocity();
    // A walk of 3 m/s that a wall stops dead has lost 3, so nothing is subtracted and the body
    // does not bounce back at 3. One slowed to 2 has lost 1, and the other 2 are removed.
    float lost = std::clamp((rigid.VelocityBefore - velocity).dot(direction), 0.0f, walk);
    rigid.Library.setLinearVelocity(velocity - direction * (walk - lost));
}

// With steps of 0.02 s, a drag of 5 keeps 0.9 of the velocity. The floor of 0 stops strong drag
// from reversing the motion.
btVector3 Slowed(const btVector3& velocity, float drag) { return velocity * std::max(0.0f, 1 - drag * Clock::FixedStep()); }

} // namespace

World& World::Get() {
    static World& world = *new World; // components may end after this file's own statics
    return world;
}

// An empty world is recreated, so that the same level played twice gives the same game.
void World::RestartIfEmpty() {
    if (_rigids.empty() && !_standing) _simulation = std::make_unique<Simulation>();
}

void World::Add(Piece& alone) {
    RestartIfEmpty();
    ++_standing;
    LayerMask meets = Physics::Settings().Meets[alone.Layer];
    if (alone.Carrier) meets &= ~alone.Carrier->IgnoredLayers();
    _simulation->Add(*alone.Alone, alone.LayerBit, meets);
    if (!alone.IsTrigger) WakeAround(*alone.Alone);
}

void World::Remove(Piece& alone) {
    --_standing;
    // The search reads the object's broadphase box, so it must run while the object is still in
    // the simulation.
    if (!alone.IsTrigger) WakeAround(*alone.Alone);
    _simulation->Remove(*alone.Alone);
}

void World::Add(Rigid& rigid) {
    RestartIfEmpty();
    _rigids.push_back(&rigid);
    _simulation->Add(rigid.Library, 0, 0);
}

void World::Remove(Rigid& rigid) {
    WakeAround(rigid.Library);
    for (Joint* joint : _joints) {
        if (joint->Holds(rigid)) joint->LetGo();
    }
    _simulation->Remove(rigid.Library);
    for (auto* list : {&_rigids, &_stale, &_displaced, &_awake, &_moved}) std::erase(*list, &rigid);
}

void World::WakeAround(const btCollisionObject& object) {
    constexpr float reach = 0.1f, aboveFeet = 0.5f; // the shapes of people and cars begin above the ground
    btVector3 least, most;
    _simulation->getBroadphase()->getAabb(const_cast<btBroadphaseProxy*>(object.getBroadphaseHandle()), least, most);
    // For a box from 0 to 1 in height this searches from -0.1 to 1.5, so shapes that begin above
    // what carries them are found.
    Vector3 lowest = From(least) - Vector3(reach), highest = From(most) + Vector3(reach, aboveFeet, reach);
    _simulation->EachNear(lowest, highest, [](const btCollisionObject& other) {
        if (Rigid* rigid = RigidOf(other)) rigid->Library.activate(true);
    });
}

Simulation& World::Current() {
    for (Rigid* rigid : _stale) rigid->Renew();
    _stale.clear();
    return *_simulation;
}

void World::Step() {
    Current();
    for (Joint* joint : _joints) joint->Renew();
    _awake.clear();
    for (Rigid* rigid : _rigids) {
        if (rigid->IsAwake()) _awake.push_back(rigid);
    }
    for (Rigid* rigid : _awake) Prepare(*rigid);

    _simulation->Solve(Clock::FixedStep());
    LimitPushes(*_simulation);
    _contacts.Gather(*_simulation);

    for (Rigid* rigid : _awake) {
        if (!rigid->IsAwake()) FallAsleep(*rigid);
    }
    _moved.clear();
    for (Rigid* rigid : _rigids) { // not _awake, because collisions have woken more
        if (rigid->IsAwake()) MoveOn(*rigid);
    }
    // Objects get their new poses before any handler runs, and triggers are gathered before
    // contact handlers can change the world.
    WriteObjects(Writer::Step, 1);
    _triggers.Gather(*_simulation);

    _contacts.Tell();
    _triggers.Tell();
}

void World::Prepare(Rigid& rigid) {
    if (rigid.IsKinematic()) return PrepareKinematic(rigid);
    btRigidBody& body = rigid.Library;
    const Body& owner = rigid.Owner;
    BodyGuide* guide = rigid.Guide();

    // A move wanted within one step becomes a velocity, so that walls can stop it: 0.1 m in 0.02 s
    // is 5 m/s. MoveOn takes it back out after the step.
    rigid.Carried = To(rigid.PendingMove / Clock::FixedStep());
    rigid.PendingMove = {};
    if (guide) rigid.Carried += To(guide->WalkingVelocity());
    float drag = guide ? std::max(owner.Drag(), LeastDragOfWalkers) : owner.Drag();
    // Drag and locked axes act only on the body's own velocity; the carried motion is added after
    // them and keeps its full speed.
    rigid.VelocityBefore = Slowed(body.getLinearVelocity(), drag) * body.getLinearFactor() + rigid.Carried;
    body.setLinearVelocity(rigid.VelocityBefore);
    body.setAngularVelocity(Slowed(body.getAngularVelocity(), owner.SpinDrag()) * body.getAngularFactor());

    bool stands = rigid.IsOnGround && rigid.HasFeetOn();
    if (owner.UsesGravity() && !guide && !stands) body.applyCentralForce(To(Physics::Settings().Gravity * owner.Mass()));
    if (rigid.GetSprings()) PressSprings(*_simulation, rigid);
}

// The library derives a kinematic body's velocity from its move since the last step, and pushes others with it.
void World::PrepareKinematic(Rigid& rigid) {
    rigid.Before = rigid.Now;
    if (BodyGuide* guide = rigid.Guide()) {
        Vector3 place = rigid.Now.Position + rigid.PendingMove + guide->WalkingVelocity() * Clock::FixedStep();
        rigid.PendingMove = guide->GroundAt(place) - rigid.Now.Position;
    }
    if (rigid.PendingMove != Vector3()) {
        rigid.Now.Position += rigid.PendingMove;
        rigid.PendingMove = {};
        rigid.SetPlace(To(rigid.Now));
        rigid.FinishMove();
    }
    // Comes after SetPlace, so that the velocity covers this move, and runs for an unmoved body
    // too, whose velocity thus returns to zero.
    rigid.Library.saveKinematicState(Clock::FixedStep());
    rigid.VelocityBefore = rigid.Library.getLinearVelocity();
}

void World::MoveOn(Rigid& rigid) {
    btRigidBody& body = rigid.Library;
    if (!rigid.IsKinematic()) {
        btVector3 spin = body.getAngularVelocity();
        if (spin.length2() > MostSpin * MostSpin) body.setAngularVelocity(spin * (MostSpin / spin.length()));
        btTransform next;
        body.predictIntegratedTransform(Clock::FixedStep(), next);
        body.setWorldTransform(next);
        GuardWay(*_simulation, rigid);

        rigid.Before = rigid.Now;
        if (rigid.HasFeetOn())
            PlaceFeet(*_simulation, rigid, rigid.Before.Position);
        else if (!rigid.GetSprings())
            rigid.IsOnGround = false;
        // Read back only now, because the steps above may have moved the body from where its
        // velocity took it.
        rigid.Now = From(rigid.Place());
        if (BodyGuide* guide = rigid.Guide()) {
            rigid.Now.Position = guide->GroundAt(rigid.Now.Position);
            rigid.SetPlace(To(rigid.Now));
        }
        rigid.FinishMove();
        // By now the carried motion has moved the body. If it remained in the velocity, it would
        // add up from step to step.
        TakeBackCarried(rigid);
        body.clearForces();
    }

    body.updateDeactivation(Clock::FixedStep());
    if (!body.wantsSleeping() || rigid.Guide()) // a guided body may set off at any time
        body.setActivationState(ACTIVE_TAG);
    else if (rigid.IsKinematic())
        body.setActivationState(ISLAND_SLEEPING);
    else if (body.getActivationState() == ACTIVE_TAG)
        body.setActivationState(WANTS_DEACTIVATION); // it sleeps as soon as all that it touches do
    if (rigid.Now.Position != rigid.Before.Position || rigid.Now.Rotation != rigid.Before.Rotation) _moved.push_back(&rigid);
}

void World::FallAsleep(Rigid& rigid) {
    rigid.Library.clearForces();
    rigid.Library.setLinearVelocity({0, 0, 0});
    rigid.Library.setAngularVelocity({0, 0, 0});
    rigid.VelocityBefore = rigid.Carried = {0, 0, 0};
    rigid.Before = rigid.Now;
}

// With a fraction of 1, blended bodies go to Now. Step clears _moved, so this must come first, or
// a body that then falls asleep would be left at a blended pose.
void World::ShowPhysicsPoses() { WriteObjects(Writer::Frame, 1); }

void World::ShowFramePoses() { WriteObjects(Writer::Frame, TimeWork::StepFraction()); }

// With nested bodies, a parent's write displaces the child's object, so displaced bodies write theirs again.
void World::WriteObjects(Writer writer, float fraction) {
    auto write = [&](Rigid& rigid) {
        bool isBetween = rigid.Owner.GetInterpolation() == Interpolation::Blend && fraction < 1;
        rigid.WriteObject(isBetween ? Between(rigid.Before, rigid.Now, fraction) : rigid.Now);
    };
    _writer = writer;
    for (Rigid* rigid : _moved) {
        // The step writes every moved body; a frame needs only the blended ones, since the others
        // already stand at Now.
        if (writer == Writer::Step || rigid->Owner.GetInterpolation() == Interpolation::Blend) write(*rigid);
    }
    // Counts by index, because a write can displace nested bodies and so lengthen the list.
    for (size_t i = 0; i < _displaced.size(); ++i) {
        if (_displaced[i]->MustWrite) write(*_displaced[i]);
    }
    _displaced.clear();
    _writer = Writer::Game;
}

} // namespace Vantor::Platform
