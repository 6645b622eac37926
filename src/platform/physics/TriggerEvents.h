#pragma once

#include "platform/physics/Simulation.h"

#include <vector>

namespace Vantor::Platform {

// Raises the events of triggers: one entry and one exit for each collider.
class TriggerEvents {
public:
    void Gather(Simulation& world); // after all bodies have moved
    void Tell(); // raises the events; handlers may change anything
    void Forget(Collider& ended); // raises its exits while it can still be passed to handlers

private:
    struct Visit {
        Ref<Collider> Trigger, Other;
        bool IsSeen = true;
    };

    enum class Kind : uint8_t { Entered, Stays, Exited };

    struct Message {
        Kind What;
        Ref<Collider> Trigger, Other;
        Collider* Leaving = nullptr; // may have been destroyed in this step; its memory lasts until the frame's end
    };

    void Note(Collider& trigger, Collider& other);

    std::vector<Visit> _visits;
    std::vector<Message> _messages;
};

} // namespace Vantor::Platform
