#pragma once

#include "platform/physics/Simulation.h"

#include <vector>

namespace Vantor::Platform {

// Tells triggers which colliders are inside them: one entry and one exit for each.
class TriggerEvents {
public:
    void Gather(Simulation& world); // with everything at its new place
    void Tell(); // handlers may do anything
    void Forget(Collider& ended); // the last moment at which an exit can name it

private:
    struct Visit {
        Ref<Collider> Trigger, Other;
        bool IsSeen = true;
    };

    enum class Kind : uint8_t { Entered, Stays, Exited };

    struct Message {
        Kind What;
        Ref<Collider> Trigger, Other;
        Collider* Leaving = nullptr; // may have ended in this very step: its memory stays until the frame's end
    };

    void Note(Collider& trigger, Collider& other);

    std::vector<Visit> _visits;
    std::vector<Message> _messages;
};

} // namespace Vantor::Platform
