/*
 * Lets the heist warning, the defeat window and the police lights run through time and checks what
 * is left on screen. Each test takes its view from UISystem, starts it, passes seconds with Run
 * and reads active state, alpha or text, so the Boot in SetUp has to come first.
 */
#include "hud/banners/ScreenFrames.h"
#include "hud/banners/UIDefeatView.h"
#include "hud/banners/UIHeistWarning.h"
#include "ui/root/UISystem.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class BannerTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
        Boot();
    }
};

TEST_F(BannerTest, TheAlarmLeavesByItself) {
    auto& warning = UISystem::Get<UIHeistWarning>();
    Object& shown = warning.GetObject();
    EXPECT_FALSE(shown.IsActiveSelf());
    // Hiding a warning that is already hidden must not spoil the Appear that follows.
    warning.Disappear();
    warning.Appear();
    Run(2.9f);
    EXPECT_EQ(shown.Get<AlphaGroup>().Alpha(), 1);
    EXPECT_EQ(shown.LocalScale().x, 1);
    Run(0.4f);
    warning.Appear(); // it is still fading
    Run(0.5f);
    EXPECT_FALSE(shown.IsActiveSelf());

    warning.Appear();
    Run(1);
    warning.Disappear();
    Run(0.6f);
    EXPECT_FALSE(shown.IsActiveSelf());
    // At the last check 4.1 seconds have passed since the previous Appear but 2.5 since this one,
    // so a timer left over from the showing that was cut short would be caught.
    warning.Appear();
    Run(2.5f); // the three seconds of the time before are over
    EXPECT_EQ(shown.Get<AlphaGroup>().Alpha(), 1);
}

TEST_F(BannerTest, ADefeatIsShownUntilThePlayerGoesOn) {
    Object& shown = UISystem::Get<UIDefeatView>().GetObject();
    auto& button = shown.FindChild("panel/goButton")->Get<Button>();
    Owner host;
    RoutineHandle showing = host.StartRoutine(shown.Get<UIDefeatView>().ShowRoutine(1250));
    Run(0.1f);
    button.Click(); // too soon: the window is still opening
    Run(1);
    EXPECT_TRUE(showing.IsRunning());
    EXPECT_EQ(shown.FindChild("panel/combatPowerText")->Get<Label>().Text(), "1250");
    button.Click();
    Run(1);
    EXPECT_FALSE(showing.IsRunning());
    EXPECT_FALSE(shown.IsActiveSelf());
}

TEST_F(BannerTest, PoliceLightsTakeTurns) {
    Object& shown = UISystem::Get<UIScreenspacePoliceChase>().GetObject();
    EXPECT_FALSE(shown.IsActiveSelf());
    shown.SetActive(true);
    auto alpha = [&](const char* name) { return shown.FindChild(name)->Get<Image>().Alpha(); };
    // The lights swap about every 0.4 seconds: blue is bright at 0.4, red at 0.8.
    Run(0.4f);
    EXPECT_LT(alpha("red"), 0.1f);
    EXPECT_GT(alpha("blue"), 0.9f);
    Run(0.4f);
    EXPECT_GT(alpha("red"), 0.9f);
}

} // namespace
