/*
 * Clones small objects out of content text, or builds them in code, runs whole frames and compares
 * positions, scales, materials and meshes with the values expected. The fixture turns text into an
 * object with Make and seconds into frames with Run, at 60 frames to the second. Everything made
 * from text bears the same name, so a test that needs a second object resets the platform before
 * it reads the next text. The mesh and outline tests need no content and call the core classes
 * directly.
 */
#include "core/Kinds.h"
#include "core/geometry/CircleSegmentDrawer.h"
#include "core/geometry/MeshUtility.h"
#include "core/utility/OutlineActivator.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/base/Reset.h"
#include "platform/content/Content.h"
#include "platform/frame/Frame.h"

#include <gmock/gmock.h>

using namespace Vantor;
using testing::ElementsAre;

namespace {

class SceneComponentsTest : public testing::Test {
protected:
    // The fixture is built anew for each test, but the static is initialised only once, so the
    // kinds are added a single time per process.
    SceneComponentsTest() { [[maybe_unused]] static bool isAdded = (AddCoreKinds(), true); }

    // Problems found while reading fail the test without ending it, and the clone is still
    // attempted.
    static Object& Make(std::string_view keys, Vector3 position = {}) {
        Problems problems = Content::Read("a.txt", "{name: thing, " + std::string(keys) + "}");
        EXPECT_THAT(problems.Texts(), testing::IsEmpty());
        return Clone(Content::Get<Object>("thing"), Pose{position, {}});
    }

    // The product is cut to a whole number: 1.5 seconds run 90 frames.
    static void Run(float seconds) {
        for (int i = 0; i < int(seconds * 60); ++i) App::RunFrame();
    }
};

// At 1.5 seconds PingPong is halfway back from 1 to 0, Repeat is halfway through its second round
// from 2 to 3, and Once stays at its end after 3 seconds. Unbound runs on past its end point, to
// 2.5. The relative case is back at its starting height of 5 after half its duration.
TEST_F(SceneComponentsTest, SimpleAnimationsRunByTheirCycle) {
    struct {
        std::string_view Generator;
        float Seconds, Height;
    } cases[] = {
        {"cycleType: Once, startPoint: 0, endPoint: 1, duration: 2", 1, 0.5f},
        {"cycleType: Once, startPoint: 0, endPoint: 1, duration: 2", 3, 1},
        {"cycleType: PingPong, startPoint: 0, endPoint: 1, duration: 1", 1.5f, 0.5f},
        {"cycleType: Repeat, startPoint: 2, endPoint: 3, duration: 1", 1.5f, 2.5f},
        {"cycleType: Unbound, startPoint: 0, endPoint: 1, duration: 1", 2.5f, 2.5f},
        {"relative: true, amplitude: 4, duration: 2, cycleType: Once", 1, 5},
    };

    for (const auto& [generator, seconds, height] : cases) {
        Object& thing = Make("SimpleAnimation: {elements: [{generator: {" + std::string(generator) + "}, placer: {axis: Y}}]}", {1, 5, 2});
        Run(seconds);
        // At one unit per second a frame moves the object by about 0.017, so the tolerance
        // forgives an offset of a few frames.
        EXPECT_NEAR(thing.Position().y, height, 0.06f) << generator;
        EXPECT_EQ(thing.Position().x, 1);
        // The next case reads its own "thing", and its frames stand for seconds only while each
        // has the same length, so the fixed step is set again after the reset.
        ResetPlatform();
        Clock::UseFixedDelta();
    }
}

TEST_F(SceneComponentsTest, WavesSwingAroundWhereTheyBegan) {
    Object& thing =
        Make("SimpleAnimation: {delay: 1, elements: [{generator: {relative: true, changeType: Wave, amplitude: 2, duration: 60, "
             "cycleType: Unbound}, placer: {axis: Y}}, {generator: {startPoint: 2, endPoint: 2}, placer: {place: Scale, axis: All}}]}",
            {0, 5, 0});
    // The delay of one second is not over yet. The height must still be 5, while the constant
    // scale of the second element must already show.
    Run(0.9f);
    EXPECT_EQ(thing.Position().y, 5);
    EXPECT_EQ(thing.LocalScale(), Vector3(2));
    float lowest = 5, highest = 5;
    // These 300 frames are five seconds, enough for the wave to touch both extremes. The amplitude
    // of 2 is the whole swing, so the height goes from 4 to 6 around the 5 it began at.
    for (int i = 0; i < 300; ++i) {
        App::RunFrame();
        lowest = std::min(lowest, thing.Position().y);
        highest = std::max(highest, thing.Position().y);
    }
    EXPECT_NEAR(lowest, 4, 0.01f);
    EXPECT_NEAR(highest, 6, 0.01f);
}

TEST_F(SceneComponentsTest, SpinningAndLooking) {
    Object& spinning = Make("Rotator: {rotationSpeed: 90}");
    Run(1);
    EXPECT_NEAR(Yaw(spinning.Forward()), 90, 0.1f);

    ResetPlatform();
    // The target's path is taken from the eye, so ".." leads to the common parent and from there
    // to the goal on the x axis.
    Object& looking = Make("children: [{name: eye, LookAtTarget: {target: ../goal}}, {name: goal, at: [5, 0, 0]}]");
    App::RunFrame();
    EXPECT_LT(Distance(looking.FindChild("eye")->Forward(), {1, 0, 0}), 1e-4f);
}

TEST_F(SceneComponentsTest, OneOutlineAtATime) {
    auto& renderer = Object::Create("house").Add<MeshRenderer>();
    auto& lost = Object::Create("lost").Add<MeshRenderer>();
    auto wall = std::make_shared<Material>(), white = std::make_shared<Material>(), red = std::make_shared<Material>();
    renderer.SetMaterials({wall});
    OutlineActivator outline({renderer, lost}, white);
    // The outline already knows this renderer, so all calls below must get by with one that is
    // gone.
    lost.GetObject().Destroy();

    outline.SetEnabledDefault(true);
    // Enabling twice must not append the outline material a second time.
    outline.SetEnabledDefault(true);
    EXPECT_THAT(renderer.Materials(), ElementsAre(wall, white));
    outline.EnableOverride(red);
    EXPECT_THAT(renderer.Materials(), ElementsAre(wall, red));
    // While the override shows, switching the default off changes only what will come back after
    // it.
    outline.SetEnabledDefault(false);
    EXPECT_THAT(renderer.Materials(), ElementsAre(wall, red));
    outline.DisableOverride();
    outline.DisableOverride();
    EXPECT_THAT(renderer.Materials(), ElementsAre(wall));
}

TEST_F(SceneComponentsTest, RingsLieOnTheGround) {
    Mesh ring;
    MeshUtility::FillSimpleRingMesh(0.925f, 1, 4, ring);
    // Four segments need five pairs of corners, because the first pair is repeated to close the
    // ring. Even indices are on the inner radius and odd ones on the outer, so vertex 2 is the
    // inner corner after a quarter turn.
    ASSERT_EQ(ring.Vertices.size(), 10);
    EXPECT_EQ(ring.Parts[0].size(), 8 * 3);
    EXPECT_EQ(ring.Vertices[1], Vector3(0, 0, 1));
    EXPECT_LT(Distance(ring.Vertices[2], {0.925f, 0, 0}), 1e-6f);
    for (Vector3 normal : ring.Normals) EXPECT_GT(normal.y, 0.99f);

    MeshUtility::FillProjectedMeshRing(1, 2, 8, 10, 0.05f, ~0u, {0, 3, 0}, ring);
    ASSERT_EQ(ring.Vertices.size(), 18);
    for (Vector3 corner : ring.Vertices) EXPECT_EQ(corner.y, 0.05f); // nothing is below
    // With nothing to hit, the result is 100 below the start: 2 - 100 = -98.
    EXPECT_EQ(MeshUtility::GetProjectedVector({1, 2, 3}), Vector3(1, -98, 3));

    EXPECT_EQ(MeshUtility::GetRingMesh(1, 2, 5)->Vertices.size(), 16);
    auto disc = MeshUtility::GetCircleMesh(2, 6);
    // A polygon of six corners is filled by 6 - 2 = 4 triangles.
    EXPECT_EQ(disc->Parts[0].size(), 4 * 3);
}

TEST_F(SceneComponentsTest, SectorsGrow) {
    Object& object = Object::Create("zone");
    auto& renderer = object.Add<MeshRenderer>();
    auto red = std::make_shared<Material>();
    renderer.SetMaterials({red});
    auto& zone = object.Add<CircleSegmentDrawer>();
    EXPECT_FALSE(renderer.IsEnabled());
    zone.Initialize(90, 3);
    ASSERT_EQ(renderer.GetMesh()->Vertices.size(), 4);
    // The mesh has radius 1 and its middle corner points straight ahead; the real size comes from
    // the object's scale, as checked below.
    EXPECT_LT(Distance(renderer.GetMesh()->Vertices[2], {0, 0, 1}), 1e-6f);
    EXPECT_GT(renderer.GetMesh()->Normals[0].y, 0.99f);

    // Growth begins at 0, so half of the two seconds gives a radius of 2. The two seconds after
    // that run past the end and must stop at exactly 4, with the height left at 1.
    zone.LerpToRadius(4, 2);
    Run(1);
    EXPECT_NEAR(zone.Radius(), 2, 0.1f);
    Run(2);
    EXPECT_EQ(object.LocalScale(), Vector3(4, 1, 4));
    // A duration of zero must reach its goal with the next frame.
    zone.LerpToRadius(3, 0);
    App::RunFrame();
    EXPECT_EQ(zone.Radius(), 3);

    zone.EnableMaterial();
    EXPECT_THAT(renderer.Materials(), ElementsAre(red));
    // Disabling takes the material off the renderer, so the drawer has to remember it for the next
    // enabling.
    zone.DisableMaterial();
    EXPECT_THAT(renderer.Materials(), testing::IsEmpty());
    zone.EnableMaterial();
    EXPECT_THAT(renderer.Materials(), ElementsAre(red));
}

} // namespace
