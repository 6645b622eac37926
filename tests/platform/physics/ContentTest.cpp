/*
 * Reads templates from text and checks the physics objects that come out of them, the messages for
 * faulty text, and when colliders enter and leave the simulation. Layer names are registered
 * before Content::Read, because the templates refer to layers by name. Most checks work on clones
 * of a template or send rays into the world, so they see what a game would see. Loading and
 * unloading a scene needs steps of Run before its colliders follow.
 */
#include "Yard.h"

#include "platform/content/Content.h"
#include "platform/content/Layers.h"
#include "platform/scene/Scenes.h"
#include "platform/view/Kinds.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;

namespace {

class PhysicsContentTest : public Yard {};

TEST_F(PhysicsContentTest, TemplatesSayWhatABodyIs) {
    Vantor::Platform::NameLayers({{Ground, "Ground"}, {Cars, "Cars"}});
    // Box takes full edge lengths, so [2, 1, 4] is checked below as a half size of (1, 0.5, 2).
    Problems problems = Content::Read("templates/test.txt", R"(
        PhysicsMaterial {Id: rubber, Friction: 1, Bounce: 0.6}
        {name: crate, layer: Cars, Collider: {Box: [2, 1, 4], Center: [0, 0.5, 0], Material: rubber},
            Body: {Mass: 300, CenterOfMass: [0, 0.2, 0], Locks: [RotationX, RotationZ], Interpolation: Blend,
                Springs: {Points: [[-1, 0, 1], [1, 0, 1], [-1, 0, -1], [1, 0, -1]]}}, children: [
                {name: horn, Collider: {Sphere: 0.2, Trigger: true}},
                {name: door, Collider: {Capsule: {Radius: 0.1, Bottom: 0, Top: 1}}, Body: {Kinematic: true}, HingeJoint: {Connected: ..}}]}
        {name: kerb, layer: Ground, box: [4, 0.5, 2]}
    )");
    // A problem in the text fails the test with its own message, which explains the failures that
    // follow from it.
    for (const std::string& text : problems.Texts()) ADD_FAILURE() << text;

    Object& crate = Clone(Content::Get<Body>("crate")).GetObject();
    auto& body = crate.Get<Body>();
    EXPECT_EQ(body.Mass(), 300);
    EXPECT_EQ(body.CenterOfMass(), Vector3(0, 0.2f, 0));
    EXPECT_EQ(body.Locks(), RotationX | RotationZ);
    EXPECT_EQ(body.GetInterpolation(), Interpolation::Blend);
    EXPECT_EQ(body.GetSprings()->Points[1], Vector3(1, 0, 1));
    auto& collider = crate.Get<Collider>();
    EXPECT_EQ(collider.LocalBox()->HalfSize, Vector3(1, 0.5f, 2));
    EXPECT_EQ(collider.LocalBox()->Center, Vector3(0, 0.5f, 0));
    EXPECT_EQ(collider.GetMaterial()->Bounce, 0.6f);
    EXPECT_TRUE(crate.FindChild("horn")->Get<Collider>().IsTrigger());
    // The horn has no body and so belongs to the crate's. The door below has one, which takes its
    // collider although the crate is its parent.
    EXPECT_EQ(crate.FindChild("horn")->Get<Collider>().AttachedBody(), &body);
    Object& door = *crate.FindChild("door");
    EXPECT_TRUE(door.Get<Body>().IsKinematic());
    // The two dots lead to the parent, and in a clone they must lead to the cloned crate and not
    // to the template.
    EXPECT_EQ(door.Get<HingeJoint>().Connected, Ref<Body>(body));
    EXPECT_EQ(door.Get<Collider>().AttachedBody(), &door.Get<Body>());

    Object& kerb = Clone(Content::Get<Collider>("kerb")).GetObject();
    kerb.SetPosition({10, 0, 0});
    // The kerb stands on its position and is 0.5 high, so a ray from 5 meets it after 4.5.
    EXPECT_NEAR(Physics::CastRay({{10, 5, 0}, {0, -1, 0}}, 10, Bits({Ground}))->Distance, 4.5f, 0.001f);
}

TEST_F(PhysicsContentTest, MistakesNameFileAndLine) {
    // The static makes this run once in a process, even when the test is repeated.
    [[maybe_unused]] static const bool isAdded = (AddViewKinds(), true); // meshes
    Vantor::Platform::NameLayers({{Ground, "Ground"}, {Cars, "Cars"}});
    Problems problems = Content::Read("broken.txt", R"(Mesh {Id: nothing, Pieces: []}
{name: a, layer: Grund, box: 1}
{name: b, Collider: {Mesh: nothing}}
{name: c, Collider: {Mesh: missing}}
{name: d, Collider: {Box: [1, 0, 1]}}
{name: e, Collider: {Sphere: 0}}
{name: f, Body: {Mass: -3}}
{name: g, Body: {Locks: [RotationW]}}
)");
    // The match is exact in number and order: one message for each faulty line, and reading goes
    // on after a mistake.
    EXPECT_THAT(
        problems.Texts(), testing::ElementsAre("broken.txt:2: there is no layer Grund; did you mean Ground?",
                              "broken.txt:3: this mesh has no surface that could be touched", "broken.txt:4: there is no Mesh missing",
                              "broken.txt:5: what can be touched is larger than 0 on each side", "broken.txt:6: this must be more than 0",
                              "broken.txt:7: this must be more than 0", "broken.txt:8: there is no RotationW; did you mean RotationX?"));
}

TEST_F(PhysicsContentTest, AScenesCollidersComeAndGoWithIt) {
    Vantor::Platform::NameLayers({{Ground, "Ground"}});
    Content::Read("scenes/part.txt", "{name: floor, layer: Ground, box: [9, 1, 9]}");
    auto isThere = [] { return Physics::CastRay({{0, 5, 0}, {0, -1, 0}}, 9, Bits({Ground})).has_value(); };
    Scenes::Load({.Path = "part.txt"});
    // Load alone puts nothing into the world yet; the steps that follow do.
    EXPECT_FALSE(isThere());
    Run(5);
    EXPECT_TRUE(isThere());
    Scenes::Unload({"part.txt"});
    Run(5);
    EXPECT_FALSE(isThere());
}

// A copy that begins inactive is all there, and joins when it is switched on.
TEST_F(PhysicsContentTest, InactiveCopies) {
    Street();
    Body& original = Item({0, 3, 0});
    original.GetObject().SetActive(false);
    // Set while the original is switched off, and still carried over to the copy.
    original.SetMass(7);
    Body& copy = Clone(original, Pose{{5, 3, 0}});
    EXPECT_EQ(copy.Mass(), 7);
    EXPECT_FALSE(Physics::CastRay({{5, 9, 0}, {0, -1, 0}}, 8, Bits({Items})));
    copy.SetActive(true);
    // Found without a step in between. The ray ends at y = 1, well above the street.
    EXPECT_TRUE(Physics::CastRay({{5, 9, 0}, {0, -1, 0}}, 8, Bits({Items})));
    Run(100);
    EXPECT_NEAR(copy.Position().y, 0.15f, 0.02f);
}

} // namespace
