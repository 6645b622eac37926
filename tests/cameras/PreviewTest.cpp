/*
 * Checks two things about how objects are shown: which way billboards turn towards the main camera
 * in a loaded level, and which renderers SpawnPointRenderersCache lists for a template that was
 * never cloned.
 */
#include "cameras/rig/BillboardSprite.h"
#include "core/utility/SpawnPointRenderersCache.h"
#include "world/rendering/MainCameraService.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class PreviewTest : public Stage {};

TEST_F(PreviewTest, BillboardsFaceTheirCamera) {
    AddCity(1, 0);
    Problems problems = Content::Read("a.txt", R"(
        {name: plain, BillboardSprite: {forGame: true}}
        {name: looking, BillboardSprite: {forGame: true, alignNotLook: false}}
        {name: along, BillboardSprite: {forGame: true, lookAlong: true}})");
    ASSERT_THAT(problems.Texts(), testing::IsEmpty());
    Object& early = Clone(Content::Get<Object>("plain")); // before there is a level
    App::RunFrame();
    // The load below ends other scenes, and early has to outlive that to be compared with the
    // level's camera.
    early.SurviveSceneChanges();
    SceneOperation boot = Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
    ASSERT_TRUE(RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay); }));

    Object& looking = Clone(Content::Get<Object>("looking"), Pose{{3, 0, 5}, {}});
    Object& along = Clone(Content::Get<Object>("along"), Pose{{3, 0, 5}, {}});
    App::RunFrame();
    const Object& camera = Services::Get<MainCameraService>().CameraTransform();
    Vector3 toCamera = Normalize(camera.Position() - Vector3(3, 0, 5));
    // With its default flags a billboard takes over the camera's direction; the other two point
    // from 3, 0, 5 at the camera's position.
    EXPECT_LT(Distance(early.Forward(), camera.Forward()), 1e-4f);
    EXPECT_LT(Distance(looking.Forward(), toCamera), 1e-4f);
    EXPECT_LT(Distance(along.Forward(), toCamera), 1e-4f);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(PreviewTest, ATemplateIsSeenAsItsCopiesWillBe) {
    Problems problems = Content::Read("a.txt", R"({name: guard, box: 1, children: [
        {name: hat, box: 0.2}, {name: gun, active: false, box: 0.3}, {name: voice}]})");
    ASSERT_THAT(problems.Texts(), testing::IsEmpty());
    const Object& guard = Content::Get<Object>("guard");
    SpawnPointRenderersCache cache;
    std::vector<SpawnPointRendererContext> contexts;
    // The second round must give guard and hat again, not add to the list and make it 4. Gun is
    // inactive and voice has no box, so neither counts.
    for (int i = 0; i < 2; ++i) {
        cache.Get(guard, contexts);
        ASSERT_EQ(contexts.size(), 2);
        EXPECT_EQ(&contexts[1].Renderer->GetObject(), guard.FindChild("hat"));
    }
    cache.Invalidate(guard);
    // The list still holds two entries here, so Get has to empty it even when it finds no
    // renderer.
    cache.Get(*guard.FindChild("voice"), contexts);
    EXPECT_THAT(contexts, testing::IsEmpty());
}

} // namespace
