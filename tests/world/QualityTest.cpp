/*
 * Tests what the game shows and how fast: quality levels and their saved choice, the benchmark
 * that picks one, bloom, shared material stages and haptics. Only the first test boots the city;
 * it goes through the saved state and reloads, to see what survives. The others build their object
 * alone, but bloom and haptics write to state that belongs to the whole program, so those tests
 * compare with what was there before.
 */
#include "app/quality/QualityService.h"
#include "app/quality/QualityTestBenchmark.h"
#include "core/persistence/StateServices.h"
#include "platform/device/Window.h"
#include "platform/view/Environment.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/SceneService.h"
#include "world/rendering/MainCameraService.h"
#include "world/rendering/PostProcessEffectService.h"
#include "world/rendering/StagedMaterialLibrary.h"
#include "world/sound/HapticManager.h"

#include "support/Stage.h"

namespace Vantor {

namespace {

class QualityTest : public Stage {
protected:
    // Reloads the city and returns once no level change is running. Services are fetched anew
    // afterwards, since a reference from before may belong to the old level.
    static void BeginAgain() {
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
        ASSERT_TRUE(RunUntil([] { return !Services::Get<SceneService>().IsChangingLevel(); }));
    }

    // A reference, so a test can write a saved value directly, even one the service would not
    // store.
    static QualityState& Saved() { return Services::Get<GameStateService>().GetGameState().QualityState; }
};

TEST_F(QualityTest, TheMachineIsMeasuredOnce) {
    Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
    ASSERT_TRUE(RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay); }));
    auto& quality = Services::Get<QualityService>();
    EXPECT_EQ(quality.GetCurrentQuality(), QualityLevel::High);
    EXPECT_EQ(App::TargetFrameRate, 60);

    // Low is set by hand so that the benchmark has something to change: it measures 60 frames a
    // second and must raise the level to High.
    quality.SetQuality(QualityLevel::Low);
    EXPECT_EQ(Environment::FogEnd, 150);
    EXPECT_EQ(Services::Get<MainCameraService>().GetRenderScale(), 0.7f);
    ASSERT_TRUE(RunUntil([] { return Saved().QualityTestCompleted; }, 60));
    EXPECT_EQ(quality.GetCurrentQuality(), QualityLevel::High) << "60 frames a second";

    quality.SetQuality(QualityLevel::Medium);
    // Index 0 stands for 30 frames a second. After the reload Medium is still there, so the saved
    // mark kept the benchmark from running again and choosing High.
    quality.SetFps(0);
    BeginAgain();
    EXPECT_EQ(Services::Get<QualityService>().GetCurrentQuality(), QualityLevel::Medium);
    EXPECT_EQ(App::TargetFrameRate, 30);

    // The target was 30 until now, so 60 shows that an index out of range falls back to the
    // default.
    Saved().TargetFpsIndex = 7; // an invalid saved value
    BeginAgain();
    EXPECT_EQ(App::TargetFrameRate, 60);
}

TEST(QualityTestBenchmarkTest, AFrameLessIsALevelLess) {
    // Each level begins at its own number: below 20 is Low, 20 to 44 is Medium, and from 45 it is
    // High.
    for (auto [fps, level] :
        {std::pair(19, QualityLevel::Low), {20, QualityLevel::Medium}, {44, QualityLevel::Medium}, {45, QualityLevel::High}})
        EXPECT_EQ(QualityTestBenchmark::LevelFor(fps), level) << fps;
}

TEST(PostProcessEffectServiceTest, TheAppEndsAsItBegan) {
    // A copy taken before OnAwake. Environment is global, so without the return to these values in
    // Destroy the changed bloom would reach whatever runs next.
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
    // The first function turns a copy into the stage, the second says which materials take part.
    // Glass does not, so it stays the very same object.
    StagedMaterialLibrary<LockedMaterialStage> library(
        [](Material& copy, LockedMaterialStage stage) { copy.Set(ShaderProperties::LockedId, stage == Locked ? 1.0f : 0.0f); },
        [](const Material& material) { return material.Name != "glass"; });
    auto wall = std::make_shared<Material>(), glass = std::make_shared<Material>();
    wall->Name = "wall";
    glass->Name = "glass";
    MeshRenderer house, shed, later;
    // The empty third slot must be passed over without harm.
    for (MeshRenderer* renderer : {&house, &shed, &later}) renderer->SetMaterials({wall, glass, nullptr});

    // One copy is made for each material and stage, so house and shed hold the same pointer and
    // not merely equal materials.
    for (MeshRenderer* renderer : {&house, &shed}) library.InitRendererMaterialsStage(*renderer, Locked);
    std::shared_ptr<Material> locked = house.Materials()[0];
    EXPECT_EQ(locked->Name, "wall_Locked");
    EXPECT_EQ(locked->Float(ShaderProperties::LockedId), 1);
    EXPECT_EQ(shed.Materials()[0], locked);
    EXPECT_EQ(house.Materials()[1], glass);
    // The new name is built from wall and not from wall_Locked, so the library still knows the
    // original. Going back to Locked finds the first copy again instead of making another.
    library.ChangeRendererMaterialsStage(house, Unlocked);
    EXPECT_EQ(house.Materials()[0]->Name, "wall_Unlocked");
    library.ChangeRendererMaterialsStage(house, Locked);
    EXPECT_EQ(house.Materials()[0], locked);
}

TEST(HapticManagerTest, ABurstOfBlowsIsOne) {
    HapticManager haptics;
    // The list of played haptics is shared by the whole program, so only its growth is checked:
    // one entry for two blows.
    size_t before = PlayedHaptics().size();
    haptics.OnUpdate();
    for (Haptic preset : {Haptic::LightImpact, Haptic::HeavyImpact}) HapticManager::ForceHaptic(preset);
    ASSERT_EQ(PlayedHaptics().size(), before + 1);
    EXPECT_EQ(PlayedHaptics().back(), Haptic::LightImpact);
    // Opens a new frame, which the blow made while switched off then spends without a sound.
    haptics.OnUpdate();
    HapticManager::SetEnabled(false);
    HapticManager::ForceHaptic(Haptic::Failure);
    HapticManager::SetEnabled(true);
    HapticManager::ForceHaptic(Haptic::Failure); // this frame has already vibrated
    EXPECT_EQ(PlayedHaptics().size(), before + 1);
}

} // namespace

} // namespace Vantor
