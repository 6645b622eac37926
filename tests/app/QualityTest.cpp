/*
 * Checks how the quality level and the frame rate are chosen, applied and kept. The first test
 * boots the game, lets the benchmark measure once, then changes the settings and reloads the city
 * to see what survives. The second checks the benchmark's limits without a stage.
 */
#include "app/quality/QualityService.h"
#include "app/quality/QualityTestBenchmark.h"
#include "core/persistence/StateServices.h"
#include "platform/view/Environment.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/SceneService.h"
#include "world/rendering/MainCameraService.h"

#include "support/Stage.h"

namespace Vantor {

namespace {

class QualityTest : public Stage {
protected:
    static void BeginAgain() {
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_TRUE(RunUntil([] { return !Services::Get<SceneService>().IsChangingLevel(); }));
    }

    static QualityState& Saved() { return Services::Get<GameStateService>().GetGameState().QualityState; }
};

TEST_F(QualityTest, TheMachineIsMeasuredOnce) {
    Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
    ASSERT_TRUE(RunUntil([] { return Services::HasAny(ServiceLifetime::Gameplay); }));
    auto& quality = Services::Get<QualityService>();
    EXPECT_EQ(quality.GetCurrentQuality(), QualityLevel::High);
    EXPECT_EQ(App::TargetFrameRate, 60);

    // Low differs from the level before, so the High that the benchmark sets afterwards shows as a
    // change.
    quality.SetQuality(QualityLevel::Low);
    EXPECT_EQ(Environment::FogEnd, 150);
    EXPECT_EQ(Services::Get<MainCameraService>().GetRenderScale(), 0.7f);
    ASSERT_TRUE(RunUntil([] { return Saved().QualityTestCompleted; }, 60));
    EXPECT_EQ(quality.GetCurrentQuality(), QualityLevel::High) << "60 frames a second";

    quality.SetQuality(QualityLevel::Medium);
    quality.SetFps(0);
    BeginAgain();
    // The service is looked up again because the reload may have replaced the one behind the
    // reference.
    EXPECT_EQ(Services::Get<QualityService>().GetCurrentQuality(), QualityLevel::Medium);
    EXPECT_EQ(App::TargetFrameRate, 30);

    // Index 0 gave 30 frames; an index outside the list must fall back to 60.
    Saved().TargetFpsIndex = 7; // an invalid saved value
    BeginAgain();
    EXPECT_EQ(App::TargetFrameRate, 60);
}

TEST(QualityTestBenchmarkTest, AFrameLessIsALevelLess) {
    // The pairs sit on both sides of each limit: Medium begins at 20 frames and High at 45.
    for (auto [fps, level] :
        {std::pair(19, QualityLevel::Low), {20, QualityLevel::Medium}, {44, QualityLevel::Medium}, {45, QualityLevel::High}})
        EXPECT_EQ(QualityTestBenchmark::LevelFor(fps), level) << fps;
}

} // namespace

} // namespace Vantor
