/*
 * Checks in the loaded city which places can be reached on foot or by road, and which ones the
 * culling service counts as near or in view; the last test needs no city and puts frustum queries
 * to a lone camera. The city tests call Start first, because they measure from the player's
 * position or the live camera, and both exist only once the level is up. Many limits are tested in
 * pairs, one place just inside and one just outside, so a changed tolerance shows up here.
 */
#include "core/utility/NavMeshAreas.h"
#include "platform/navigation/Navigation.h"
#include "world/culling/UpdatesCullingService.h"
#include "world/districts/DistrictService.h"
#include "world/streaming/CameraFrustumQueries.h"

#include "support/Stage.h"

namespace Vantor {

namespace {

class CullingTest : public Stage {
protected:
    void Start() {
        Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        // The services are asked for first, so the director is fetched only once gameplay services
        // are there.
        ASSERT_TRUE(RunUntil(
            [] { return Services::HasAny(ServiceLifetime::Gameplay) && Services::Get<LevelStreamingDirector>().PlayerPosition(); }));
    }
};

// Also where no part is active.
TEST_F(CullingTest, EveryDistrictAndEveryStreetIsReached) {
    Start();
    for (const char* district : {"market", "harbor"}) Services::Get<DistrictService>().SetState(district, DistrictLockState::Captured);
    Run(5); // until the walls of light before them are gone
    std::vector<Vector3> corners;
    Vector3 home = *Services::Get<LevelStreamingDirector>().PlayerPosition();
    for (const auto& point : Services::Get<LevelPreprocessConfig>().PlayerRespawnPointSpecifications)
        EXPECT_EQ(Navigation::FindPath(home, point.Placement.Position, {}, corners), PathStatus::Complete) << point.Id;
    NavFilter roads{.Areas = NavMeshAreaMasks::Roads};
    for (Vector3 street : {Vector3(84, 0, 30), {84, 0, -60}, {0, 0, 84}, {0, 0, 0}, {0, 0, -84}})
        EXPECT_EQ(Navigation::FindPath({-84, 0, 40}, street, roads, corners), PathStatus::Complete) << street.x << " " << street.z;
    // Same start and same filter as for the streets above, so the Invalid comes from the goal,
    // which lies off the road areas.
    EXPECT_EQ(Navigation::FindPath({-84, 0, 40}, {0, 0, 40}, roads, corners), PathStatus::Invalid);
}

// In the real city: the player stands at its default point, in a district whose part is on.
TEST_F(CullingTest, TheCityLivesAroundThePlayer) {
    Start();
    const auto& culling = Services::Get<UpdatesCullingService>();
    Vector3 player = *Services::Get<LevelStreamingDirector>().PlayerPosition();
    float range = culling.VisionRange();
    // Both axes are nearly at the range, which makes about 1.41 times the range in a straight
    // line; a round reach would refuse this point.
    EXPECT_TRUE(culling.IsInPlayerRange(player + Vector3(range - 0.1f, 50, range - 0.1f), range)) << "a square, at any height";
    EXPECT_FALSE(culling.IsInPlayerRange(player + Vector3(range + 0.1f, 0, 0), range));

    EXPECT_TRUE(culling.ShouldBeUpdated(player));
    EXPECT_FALSE(culling.ShouldBeUpdated(player + Vector3(0, 0, 60)));

    const GameplayCameraWrapper& view = Services::Get<MainCameraService>().GameplayCamera();
    const Object& camera = view.CameraTransform();
    float half = view.FieldOfView() / 2;
    // Gives a point 20 units from the camera, tilted up by the angle. The limit lies between 1.25
    // and 1.35 times the half angle: with a field of view of 60, between 37.5 and 40.5 degrees.
    auto above = [&](float angle) { return camera.Position() + camera.Rotation() * FromEuler({-angle, 0, 0}) * Vector3(0, 0, 20); };
    EXPECT_TRUE(culling.IsVisibleToCameraByAngle(above(half * 1.25f)));
    EXPECT_FALSE(culling.IsVisibleToCameraByAngle(above(half * 1.35f)));
    EXPECT_TRUE(culling.IsVisibleToCameraByAngle(camera.Position()));
    // The viewport runs from 0 to 1, so 5 % past an edge or corner still counts, while half a
    // screen past it, or a place behind the camera, does not.
    for (Vector3 place : {Vector3(-0.05f, 0.5f, 20), {1.05f, 0.5f, 20}, {-0.05f, -0.05f, 20}, {1.05f, 1.05f, 20}})
        EXPECT_TRUE(culling.IsVisibleToCameraByAngle(view.ViewportToWorldPoint(place))) << place.x << " " << place.y;
    for (Vector3 place : {Vector3(-0.5f, 0.5f, 20), {1.5f, 0.5f, 20}, {0.5f, 0.5f, -20}})
        EXPECT_FALSE(culling.IsVisibleToCameraByAngle(view.ViewportToWorldPoint(place))) << place.x << " " << place.y;
}

TEST_F(CullingTest, AViewCanBeAskedForAndBeyond) {
    auto& camera = Object::Create("camera").Add<Camera>();
    camera.FieldOfView = 60;
    camera.FarPlane = 100;
    CameraFrustumQueries queries(camera);
    auto sees = [&](Vector3 place, FrustumOffsets offsets = {}) { return queries.TestPlanesAABB({place, Vector3(0.1f)}, offsets); };
    // At depth 50 the upper edge is 50 * tan(30°) = 28.87. Ten degrees more make it 50 * tan(35°)
    // = 35.01, which takes in the 29.87 refused before. An aspect offset of 0.5 moves the side
    // edge by 14.4, outwards or inwards.
    float edge = 50 * std::tan(30 * ToRadians), side = edge * camera.Aspect();
    for (float sign : {-1.0f, 1.0f}) {
        EXPECT_TRUE(sees({0, sign * (edge - 1), 50}));
        EXPECT_FALSE(sees({0, sign * (edge + 1), 50}));
        EXPECT_TRUE(sees({0, sign * (edge + 1), 50}, {.FieldOfView = 10}));
        EXPECT_TRUE(sees({sign * (side - 1), 0, 50}));
        EXPECT_FALSE(sees({sign * (side + 1), 0, 50}));
        EXPECT_TRUE(sees({sign * (side + 1), 0, 50}, {.FieldOfView = 10}));
        EXPECT_TRUE(sees({sign * (side + 1), 0, 50}, {.Aspect = 0.5f}));
        EXPECT_FALSE(sees({sign * (side - 1), 0, 50}, {.Aspect = -0.5f}));
    }
    EXPECT_TRUE(sees({0, 0, 99}));
    // Offsets are added to the camera's own values: -30 pulls the far plane from 100 to 70, short
    // of 99, and 10 pushes it to 110, past 109.
    EXPECT_FALSE(sees({0, 0, 99}, {.FarPlane = -30}));
    EXPECT_TRUE(sees({0, 0, 109}, {.FarPlane = 10}));
    EXPECT_FALSE(sees({0, 0, -1}));
}

} // namespace

} // namespace Vantor
