#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class UIHackOverhead;

// What the player does alike at every lock: of a chest, a house or a car, and at a captive's ties.

Undo WorkOnLock(Vector3 place); // the player's hands move, and are heard from there, until the Undo

bool IsWorkingOnLock();

// The ring over the player's head that fills during the work. It disappears with this object.
class LockRing {
public:
    explicit LockRing(bool isShown = true);
    LockRing(const LockRing&) = delete;

    // Calls `work` with the progress in each frame, for so many seconds. False as soon as `work` gives up by returning false.
    RoutineOf<bool> Fill(float seconds, Function<bool(float progress)> work) const;
    Routine Open() const; // the lock in the ring breaks; without a ring, a short pause

    void Hide(); // fades it out

    void Remove() { _shown.Now(); } // at once

private:
    Ref<UIHackOverhead> _widget;
    Undo _shown;
};

} // namespace Vantor
