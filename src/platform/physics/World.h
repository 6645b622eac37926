#pragma once

#include "platform/physics/Contacts.h"
#include "platform/physics/Simulation.h"
#include "platform/physics/TriggerEvents.h"

#include <memory>
#include <vector>

namespace Vantor::Platform {

class Joint;

// Holds all bodies and colliders of the levels in play, and runs the physics step.
class World {
public:
    static World& Get();

    // Called by the frame loop:
    void ShowPhysicsPoses(); // before the steps: puts objects at their exact physics poses
    void Step();
    void ShowFramePoses(); // after the steps: puts objects at their interpolated poses

    // What is moving objects right now. Bodies must tell writes by game code from our own.
    enum class Writer : uint8_t { Game, Step, Frame };

    Writer Writes() const { return _writer; }

    void Add(Piece& alone);
    void Remove(Piece& alone);
    void Add(Rigid& rigid);
    void Remove(Rigid& rigid);

    void Add(Joint& joint) {
        _joints.push_back(&joint);
        _simulation->MakeRoomFor(_joints.size());
    }

    void Remove(Joint& joint) { std::erase(_joints, &joint); }

    void NoteStale(Rigid& rigid) { _stale.push_back(&rigid); }

    void NoteDisplaced(Rigid& rigid) { _displaced.push_back(&rigid); } // a parent of its object was moved

    void WakeAround(const btCollisionObject& object); // so that bodies resting on it can fall

    Simulation& Current(); // for queries: first applies all changes since the last step

    Simulation& Library() { return *_simulation; }

    TriggerEvents& Triggers() { return _triggers; }

private:
    void Prepare(Rigid& rigid);
    void PrepareKinematic(Rigid& rigid);
    void MoveOn(Rigid& rigid);
    static void FallAsleep(Rigid& rigid);
    void WriteObjects(Writer writer, float fraction);
    void RestartIfEmpty();

    std::unique_ptr<Simulation> _simulation = std::make_unique<Simulation>();
    std::vector<Rigid*> _rigids, _stale, _displaced;
    std::vector<Rigid*> _awake, _moved; // awake at the start of the last step; moved during it
    std::vector<Joint*> _joints;
    size_t _standing = 0;
    Contacts _contacts;
    TriggerEvents _triggers;
    Writer _writer = Writer::Game;
};

} // namespace Vantor::Platform
