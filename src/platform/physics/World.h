#pragma once

#include "platform/physics/Contacts.h"
#include "platform/physics/Simulation.h"
#include "platform/physics/TriggerEvents.h"

#include <memory>
#include <vector>

namespace Vantor::Platform {

class Joint;

// All bodies and colliders of the levels that are in play, and what a physics step does with them.
class World {
public:
    static World& Get();

    // The frame's work.
    void ShowPhysicsPoses(); // steps see things where they are,
    void Step();
    void ShowFramePoses(); // and frames on their way there

    // Who moves objects just now: bodies must tell the game's writes from ours.
    enum class Writer : uint8_t { Game, Step, Frame };

    Writer Writes() const { return _writer; }

    void Add(Piece& alone);
    void Remove(Piece& alone);
    void Add(Rigid& rigid);
    void Remove(Rigid& rigid);

    void Add(Joint& joint) { _joints.push_back(&joint); }

    void Remove(Joint& joint) { std::erase(_joints, &joint); }

    void NoteStale(Rigid& rigid) { _stale.push_back(&rigid); }

    void NoteDisplaced(Rigid& rigid) { _displaced.push_back(&rigid); } // the object of something above it was moved

    void WakeAround(const btCollisionObject& object); // what rests on it may fall

    Simulation& Current(); // for queries: with all that changed since the step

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
    std::vector<Rigid*> _awake, _moved; // at the beginning and in the course of the last step
    std::vector<Joint*> _joints;
    size_t _standing = 0;
    Contacts _contacts;
    TriggerEvents _triggers;
    Writer _writer = Writer::Game;
};

} // namespace Vantor::Platform
