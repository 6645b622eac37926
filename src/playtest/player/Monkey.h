#pragma once

#include "core/Core.h"

namespace Vantor {

// Plays the whole game at random, by the stick, taps and keys only: it follows one whim after another (wander, drive, fight, climb, fumble
// in a window...), while a stray finger taps anywhere at any moment. Every few whims it must get back to free movement on a street; if it
// can't, the routine throws.
Routine PlayAsMonkey(float seconds);

// One of the things that people do in place of their task, for up to half a minute: they stray, leave a fight, press any button, take their
// own car, or begin what comes later. Returns its name, or null if none is possible now.
RoutineOf<const char*> FollowHabit();

// Closes windows, leaves the car and walks to a street, by input only. Throws if that takes minutes: the player is stuck.
Routine GetBackToStreet();

Routine MeetRival(); // walks up to the nearest rival player, and taps the figure

void AddMonkeyFacts(); // roam.rides, roam.deaths...: how often each thing has happened in this run

} // namespace Vantor
