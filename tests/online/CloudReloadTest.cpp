/*
 * Checks that a game taken from the cloud arrives whole when the level changes around it. Both
 * tests boot the stage, hand a copy to OverrideLocalState and run frames until SceneService
 * reports no level change. Only then do they compare the game state, the copy or the active scene.
 */
#include "support/Stage.h"

#include "online/cloud/CloudService.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/SceneService.h"

using namespace Vantor;

namespace {

struct CloudReloadTest : Stage {};

TEST_F(CloudReloadTest, TheCloudsGameStartsUntouchedInACityThatExists) {
    AddCity(1, 0);
    Boot();
    auto saved = [] -> GameState& { return Services::Get<GameStateService>().GetGameState(); };
    // Only city 1 was added, so 55 and -3 are indexes above and below what exists; both must end
    // at 1.
    for (int city : {55, -3}) {
        auto copy = std::make_shared<GameState>(saved());
        copy->CityLoadState.ActiveCityIndex = city;
        copy->PlayerState.PlayerName = "Cloud";
        Services::Get<CloudService>().OverrideLocalState({TaskResult::Success, copy, std::make_shared<AnalyticsState>()}, false);
        Run(0.1f);
        // Written after the override: the game that the new level starts with must not carry this
        // name.
        saved().PlayerState.PlayerName = "Old level";
        ASSERT_TRUE(RunUntil([] { return !Services::Get<SceneService>().IsChangingLevel(); }));
        EXPECT_EQ(saved().CityLoadState.ActiveCityIndex, 1);
        EXPECT_TRUE(saved().PlayerState.PlayerName == "Cloud");
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(CloudReloadTest, ALevelChangeUnderWayDoesNotMoveTheCloudsGame) {
    AddCity(1, 0);
    AddCity(2, 0);
    Boot();
    std::string firstCity = Scenes::Active().Path();
    auto copy = std::make_shared<GameState>(Services::Get<GameStateService>().GetGameState());
    // No frame runs between this call and the override, so the change to city 2 is still under
    // way.
    Services::Get<CityLoadService>().ChangeAndRunCity(2);
    Services::Get<CloudService>().OverrideLocalState({TaskResult::Success, copy, std::make_shared<AnalyticsState>()}, false);
    // Two rounds, as one change may follow the other: the 0.1 s after each wait lets the next one
    // begin.
    for (int change = 0; change < 2; ++change) {
        ASSERT_TRUE(RunUntil([] { return !Services::Get<SceneService>().IsChangingLevel(); }));
        Run(0.1f);
    }
    EXPECT_EQ(copy->CityLoadState.ActiveCityIndex, 1);
    EXPECT_EQ(Scenes::Active().Path(), firstCity);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
