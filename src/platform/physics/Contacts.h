#pragma once

#include "platform/physics/Body.h"
#include "platform/physics/Simulation.h"

#include <vector>

namespace Vantor::Platform {

// Raises the contact events of bodies and static colliders: one begin and one end for each other object, however many colliders touch.
class Contacts {
public:
    Contacts();

    void Gather(Simulation& world); // after the solver
    void Tell(); // raises the events; handlers may change anything

private:
    struct Touch {
        Ref<Component> Receiver; // body or collider
        Contact About;
        uint64_t Other = 0; // the other object's identity
        bool HasBegun = false, IsSeen = false;
    };

    enum class Kind : uint8_t { Began, Stays, Ended };

    struct Message {
        Kind What;
        Ref<Component> Receiver;
        Contact About;
        size_t Touch; // the index of the touch that holds its points
    };

    struct FoundPoint {
        size_t Touch, Number;
        ContactPoint Point;
    };

    void Note(const btPersistentManifold& manifold, bool isFirst);
    static bool IsResting(const Touch& touch);
    void SortPoints();

    std::vector<Touch> _touches;
    std::vector<FoundPoint> _found;
    std::vector<ContactPoint> _points;
    std::vector<Message> _messages;
};

} // namespace Vantor::Platform
