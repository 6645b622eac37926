/*
 * Clones the skip button, the menu panel and the golden bat from their templates and checks how
 * each answers to time and calls. Show supplies the object, Run moves the animation on, and the
 * tests then read clicks, heights or label state.
 */
#include "hud/buttons/SmallButtons.h"
#include "hud/buttons/UIGameMenuPanel.h"
#include "hud/buttons/UIInventoryBat.h"
#include "support/GameUiStage.h"

using namespace Vantor;

namespace {

using HudButtons = GameUiStage;

TEST_F(HudButtons, TheSkipButtonWorksOnlyOnceItHasFadedIn) {
    auto& skip = Show("{name: shown, from: skip_button}", "shown").Get<UISkipButton>();
    // This comes before Init, so that nothing Init hooks up to the button is cleared with the
    // sound.
    skip.GetObject().GetDown<UIButton>(Inactive::Include).Clicked.Clear(); // without its sound
    int skips = 0;
    skip.SkipClicked.Subscribe(skip, [&] { ++skips; });
    skip.Init();
    skip.Appear();
    // The clicks fall at 0.9, 1.4, 1.6 and 3.6 seconds: the third is the first to count, and the
    // fourth adds nothing.
    for (auto [seconds, expected] : {std::pair{0.9f, 0}, {0.5f, 0}, {0.2f, 1}, {2, 1}}) {
        Run(seconds);
        skip.GetObject().GetDown<UIButton>(Inactive::Include).Click();
        EXPECT_EQ(skips, expected);
    }
}

TEST_F(HudButtons, TheMenuRaisesTheChosenButtonWhileTimeStandsStill) {
    Clock::SetScale(0);
    auto& panel = Show("{name: shown, from: game_menu_panel}", "shown").Get<UIGameMenuPanel>();
    panel.Appear();
    auto heightOf = [&](std::string_view name) {
        return panel.GetObject().FindChild(name)->Get<UIPanelButton>().ButtonTransform().LocalPosition().y;
    };
    panel.SetState(PanelButtonType::Crew, false);
    // Map rises by 24 and sinks again when another is chosen. Crew, set to false above, and Close
    // stay down even when chosen.
    for (auto [chosen, map] : {std::pair{PanelButtonType::Map, 24.0f}, {PanelButtonType::Crew, 0}, {PanelButtonType::Close, 0}}) {
        panel.Activate(chosen);
        Run(0.4f);
        EXPECT_NEAR(heightOf("map"), map, 0.01f);
        EXPECT_NEAR(heightOf("crew") + heightOf("close"), 0, 0.01f);
    }
}

TEST_F(HudButtons, TheGoldenBatsTimerBlinksAndComesBack) {
    auto& bat = Show("{name: shown, from: inventory_bat}", "shown").Get<UIInventoryBat>();
    auto& timer = bat.GetObject().FindChild("badge/goldenTimer")->Get<Label>();
    bat.EnableGoldenBat(true);
    // Seconds are cut, not rounded: 69.9 gives 01:09.
    bat.SetGoldenBatTimer(69.9f, 120);
    EXPECT_EQ(timer.Text(), "01:09");
    bat.StartGoldenBatBlinking();
    Run(0.1f);
    EXPECT_FALSE(timer.IsEnabled());
    // Stopping in the dark half of a blink must switch the label on again.
    bat.StopGoldenBatBlinking();
    EXPECT_TRUE(timer.IsEnabled());
}

} // namespace
