#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor {

// Plays one random mishap of those that can happen now, to show that the story has no dead end. The test player is paused meanwhile.
// Unlike the test player, a mishap may change the game directly.
Routine PlayMishap(uint32_t seed);

// Sees when the player steps into a fight, a house or a car, or out of it, and knows the way back.
class Threshold final : public Owner {
public:
    bool IsCrossed(); // since the last call; ask several times a second

    Routine TurnBack(uint32_t seed); // for a moment, as people do who change their mind; some then turn round again

private:
    std::string _side;
    std::vector<Vector3> _way; // the places of the last calls
};

} // namespace Vantor
