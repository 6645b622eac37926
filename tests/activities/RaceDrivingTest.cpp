#include "activities/races/RaceCarControlBehaviour.h"
#include "core/geometry/VectorExtensions.h"

#include <gmock/gmock.h>

namespace Vantor {

TEST(RaceDrivingTest, ARivalSteersBackOntoItsPath) {
    const Vector3 northwards[] = {{0, 0, 0}, {0, 0, 29}};
    // Metres to the right of the path, and degrees to the left of its direction.
    for (auto [aside, angle] : {std::pair(0.f, 1.f), {5, 45.25f}, {10, 60}, {25, 60}, {-10, -60}}) {
        Vector2 direction = MoveByPathState::GetPolylineDirection(northwards, {aside, 0, 10});
        EXPECT_LT(Distance(direction, Rotate({0, 1}, angle)), 1e-3f) << aside;
    }
    EXPECT_EQ(MoveByPathState::GetPolylineDirection(northwards, {101, 0, 10}), Vector2());
}

} // namespace Vantor
