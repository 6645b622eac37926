#pragma once

namespace Vantor {

// How far an AI driver looks. Distances in metres, angles in degrees.
struct CarObstacleCasterConfig {
    float CarMinDistance = 0; // for a car right in front
    float CarMaxDistance = 0, CarMaxSideDistance = 0; // beyond the braking distance: ahead, and to the sides
    float SideAngle = 0;
    float SideCastCenterOffset = 0; // the side casts begin this far behind the front
    float WallDistance = 0; // beyond the braking distance
    float CharacterDistance = 0;
    float IgnoreSideAngle = 0; // the side casts ignore cars that drive this close to parallel
};

} // namespace Vantor
