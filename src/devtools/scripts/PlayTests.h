#pragma once

namespace Vantor {

// What a tester does and watches for: "roam 3600" runs about at random, "cross 100" goes over the borders of the city's parts, "unlock
// market" opens a district. After every frame of a scripted run it is seen to that all is well with the player, his limbs and the camera.
void AddPlayTests();

} // namespace Vantor
