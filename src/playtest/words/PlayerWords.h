#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Player;
class TestPlayer;

// What other script words need of the player.
Player& ThePlayer();
bool HasPlayer(); // not between two levels
void PutPlayer(Vector2 place);
Vector2 StickTowards(Vector2 way); // on foot, wherever the camera looks: x is east, y north
Routine TapControl(std::string name); // as soon as it can be touched; fails if it can't
Routine TapAt(Vector2 place); // pixels; by a finger other than the stick's
Routine TapAt(const Object& widget); // where it can be touched now
Routine GoTo(Vector2 place); // steers with the stick along a path around obstacles
std::string Stuck(const TestPlayer& tester); // for the message of a run without progress

} // namespace Vantor
