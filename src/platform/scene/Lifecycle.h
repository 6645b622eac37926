#pragma once

#include "platform/scene/Object.h"

namespace Vantor::Platform {

// Calls the hooks of components: at their beginning, in every frame, and at their end.
class Lifecycle {
public:
    static void Begin(std::span<Object* const> tops); // all that stands there and below has just come into the world

    static void Begin(Object& top) {
        Object* tops[] = {&top};
        Begin(tops);
    }

    static void Begin(Component& part); // added to an object that stands in the world
    static void Switch(Object& top); // its own switch, or a parent's, may have turned
    static void Switch(Component& part);

    // Gone at once; hooks and memory wait for the end of the frame.
    static void End(Object& top);
    static void End(Component& part);
    static void EndAfter(Object& object, float seconds);
    static void FinishNow(Object& top); // the hooks of what has ended; the memory still waits
    static void FinishNow(Component& part);

    // The end of whole scenes: first come those with a rank, while all the others still stand.
    static void EndRanked(std::span<struct SceneState* const> scenes);
    static void EndAll(std::span<Object* const> roots);

    static void StartNew();
    static void Run(Hook pass, bool isPaused = false);
    static void FinishEnded(); // the hooks of all that ended in this frame, or is due now
    static void FreeEnded();
    static void Free(Object& top); // without hooks
    static void Reset();

private:
    static void Gather(const Object& top);
    static void TurnOn(Component& part);
    static void TurnOff(Component& part);
    static void Prepare(size_t from);
    static void Activate(size_t from, size_t to);
    static bool ApplySwitches(Object& object, bool isParentActive);

    // Each pass has a list of those that override its hook: by rank, then by the order of activation.
    static std::vector<Component*>& SeatsOf(Hook pass);
    static void TakeSeat(Component& part);
    static void SeatReturned();
    static void SweepSeats();
    static void Call(Component& part, Hook pass, bool isPaused);

    static void EndTree(Object& top);
    static void EndOne(Component& part);
    static void GatherObjects(Object& top);
    static bool IsBelow(const Object* object, const Object& top);
    static void Finish(size_t from);
};

} // namespace Vantor::Platform
