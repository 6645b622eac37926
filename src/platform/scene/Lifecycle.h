#pragma once

#include "platform/scene/Object.h"

#include <vector>

namespace Vantor::Platform {

// Calls the hooks of components: on creation, in every frame, and on destruction.
class Lifecycle {
public:
    static void Begin(std::span<Object* const> tops); // these objects and their children have just entered a scene

    static void Begin(Object& top) {
        Object* tops[] = {&top};
        Begin(tops);
    }

    static void Begin(Component& part); // a component was added to an object in a scene
    static void Switch(Object& top); // its own or a parent's active flag may have changed
    static void Switch(Component& part);

    // Switches it off, and references read as null at once; OnDestroyed and the memory wait for the end of the frame.
    static void End(Object& top);
    static void End(Component& part);
    static void EndAfter(Object& object, float seconds);
    static void FinishNow(Object& top); // runs the destruction hooks now; the memory is freed later
    static void FinishNow(Component& part);

    // Destroys whole scenes. Components with a rank go first, while all others still exist.
    static void EndRanked(std::span<struct SceneState* const> scenes);
    static void EndAll(std::span<Object* const> roots);

    static void StartNew();
    static void Run(Hook pass, bool isPaused = false);
    static void FinishEnded(); // runs the destruction hooks that are due in this frame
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
    static void GatherObjects(Object& top);
    static bool IsBelow(const Object* object, const Object& top);
    static void Finish(size_t from);
};

} // namespace Vantor::Platform
