/*
 * Answers questions about the ground and obstacles with raycasts, and works out directions for
 * steering and recoil. The ground and water queries share one downward ray, which starts slightly
 * above the given point.
 */
#include "core/utility/GameplayUtility.h"

#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/RecoilData.h"

namespace Vantor {

namespace {

constexpr float Raise = 0.1f; // m; feet may have sunk in a little

std::optional<Hit> LookDown(Vector3 position, LayerMask layers) {
    // The reach counts from the raised start, so it ends 4.9 m below the position.
    return DDraw::Raycast(position + WorldUp * Raise, -WorldUp, BigEnoughToGroundDistance, layers);
}

} // namespace

bool HasObstacleOrCar(Vector3 from, Vector3 to) {
    constexpr float tested = 0.9f;
    return DDraw::Raycast(from, to - from, Distance(from, to) * tested, LayerMasks::Obstacles | LayerMasks::Cars).has_value();
}

Vector3 ProjectToGround(Vector3 positionInAir) {
    bool hitted;
    return ProjectToGround(positionInAir, hitted);
}

Vector3 ProjectToGround(Vector3 positionInAir, bool& hitted) {
    std::optional<Hit> ground = LookDown(positionInAir, LayerMasks::Obstacles);
    hitted = ground.has_value();
    return ground ? ground->Point : positionInAir + WorldUp * Raise;
}

bool IsAtWater(Vector3 position) {
    // Obstacles are in the mask so that solid ground above the water is hit first and gives false.
    std::optional<Hit> surface = LookDown(position, LayerMasks::Water | LayerMasks::Obstacles);
    return surface && surface->What->GetObject().Layer() == std::to_underlying(Layer::Water);
}

void GoAround(Vector3 targetPosition, Vector3 myPosition, Vector3 myForward, Vector2& direction, float&) {
    constexpr float aside = 60; // degrees
    Vector2 way = ToXZ(targetPosition - myPosition), forward = ToXZ(myForward);
    bool isOnTheLeft = Cross(forward, way) >= 0;
    direction = Rotate(direction, isOnTheLeft ? -aside : aside);
}

float GetRecoil(const RecoilData& recoilData) {
    int last = recoilData.MaxRecoilAtShotNumber;
    // Without a positive shot number to grow to, the maximum applies at once, which also avoids a
    // division by zero. From 2 to 6 over 4 shots, shot 2 gives 4, halved to 2 at deviation 1.
    float grown = last > 0 ? Clamp01(static_cast<float>(recoilData.ShotNumber) / static_cast<float>(last)) : 1;
    return recoilData.RecoilNormalizedDeviation * Lerp(recoilData.FirstShotRecoil, recoilData.MaxRecoil, grown) / 2;
}

Vector3 GetRecoiledDirection(Vector3 initialDirection, const RecoilData& recoilData) {
    return ToXZ(Rotate(ToXZ(initialDirection), GetRecoil(recoilData)), initialDirection.y);
}

} // namespace Vantor
