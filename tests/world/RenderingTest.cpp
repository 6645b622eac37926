/*
 * Two tests: one lets a service change the global Environment::Glow and checks that destroying it
 * brings the earlier values back. The other builds a library from a function that writes a stage
 * into a copied material and a predicate that tells which materials take part, then moves
 * renderers between stages and compares the material pointers they hold.
 */
#include "platform/view/Environment.h"
#include "platform/view/Renderers.h"
#include "world/rendering/PostProcessEffectService.h"
#include "world/rendering/ShaderProperties.h"
#include "world/rendering/StagedMaterialLibrary.h"

#include <gmock/gmock.h>

namespace Vantor {

TEST(PostProcessEffectServiceTest, TheAppEndsAsItBegan) {
    // A copy, taken before OnAwake, so later changes to the global cannot reach it. The checks at
    // the end dereference it, so Glow must hold a value already.
    std::optional<Bloom> before = Environment::Glow;
    PostProcessEffectService effects;
    effects.OnAwake();
    effects.SetEffectActive(PostProcessEffectKind::Bloom, true);
    effects.SetBloomSettings({0.5f, 2, 0.1f});
    EXPECT_EQ(effects.GetBloomSettings(), BloomSettings(0.5f, 2, 0.1f));
    EXPECT_TRUE(Environment::Glow->Active);
    effects.Destroy();
    EXPECT_EQ(Environment::Glow->Active, before->Active);
    EXPECT_EQ(Environment::Glow->Intensity, before->Intensity);
}

TEST(StagedMaterialLibraryTest, RenderersWithOneMaterialShareItsStages) {
    using enum LockedMaterialStage;
    StagedMaterialLibrary<LockedMaterialStage> library(
        [](Material& copy, LockedMaterialStage stage) { copy.Set(ShaderProperties::LockedId, stage == Locked ? 1.0f : 0.0f); },
        [](const Material& material) { return material.Name != "glass"; });
    auto wall = std::make_shared<Material>(), glass = std::make_shared<Material>();
    wall->Name = "wall";
    glass->Name = "glass";
    MeshRenderer house, shed, later;
    for (MeshRenderer* renderer : {&house, &shed, &later}) renderer->SetMaterials({wall, glass, nullptr});

    for (MeshRenderer* renderer : {&house, &shed}) library.InitRendererMaterialsStage(*renderer, Locked);
    std::shared_ptr<Material> locked = house.Materials()[0];
    EXPECT_EQ(locked->Name, "wall_Locked");
    EXPECT_EQ(locked->Float(ShaderProperties::LockedId), 1);
    // Compares pointers: both houses must hold the same object, not two equal copies.
    EXPECT_EQ(shed.Materials()[0], locked);
    EXPECT_EQ(house.Materials()[1], glass);
    library.ChangeRendererMaterialsStage(house, Unlocked);
    EXPECT_EQ(house.Materials()[0]->Name, "wall_Unlocked");
    library.ChangeRendererMaterialsStage(house, Locked);
    // Coming back to a stage must find the earlier copy again.
    EXPECT_EQ(house.Materials()[0], locked);
}

} // namespace Vantor
