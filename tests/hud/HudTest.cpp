/*
 * Checks when parts of the HUD are visible and touchable, with the settings button standing in for
 * the rest, and how the minimap is blocked. HudVisibilitySwitcher keeps the wanted state of an
 * element apart from what is on screen, so fades, temporary hiding and films can overlap and still
 * end on the right picture. The tests read the wish from IsVisible and the picture from the view's
 * alpha. Each test calls Boot itself, because the first has to write a save before it.
 */
#include "cameras/rig/CameraConfig.h"
#include "hud/buttons/UISettingsButton.h"
#include "hud/minimap/MinimapService.h"
#include "hud/minimap/UIMinimap.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "ui/root/UISystem.h"
#include "world/rendering/CameraSceneSetup.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class HudTest : public Stage {
protected:
    static constexpr HudElementType Type = HudElementType::SettingsButton;
    // A copy of the fade time the switcher uses; the waits below are worked out from it, so both
    // must change together.
    static constexpr float Fade = 0.3f; // s

    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
    }

    static HudVisibilitySwitcher& Hud() { return Services::Get<HudVisibilitySwitcher>(); }

    static UISettingsButton& View() { return UISystem::Get<UISettingsButton>(); }

    static bool IsTouchable() { return View().GetObject().Get<AlphaGroup>().IsInteractable(); }
};

TEST_F(HudTest, TheQuestLineSaysWhatIsThere) {
    for (bool isFirstQuestDone : {false, true}) {
        // The stream is a temporary and closes at the end of the statement, so the save is on disk
        // before Boot reads it. QuestIndex becomes 0 or 1.
        std::ofstream(Saves / "save.dat") << Format(
            R"({"PlayerState": {"PlayerName": "Ada"}, "QuestLineState": {"StatesByCityIndex": {"1": {"QuestIndex": {0}}}}})",
            int(isFirstQuestDone));
        Boot();
        EXPECT_EQ(Hud().IsVisible(Type), isFirstQuestDone);
        EXPECT_EQ(Hud().IsVisible(HudElementType::Minimap), isFirstQuestDone);
        EXPECT_FALSE(Hud().IsVisible(HudElementType::TalentsButton));
        EXPECT_EQ(View().Alpha(), isFirstQuestDone);
        EXPECT_EQ(IsTouchable(), isFirstQuestDone);
        App::Quit();
        // Cleared by hand, so that the second round can boot in the same process.
        App::HasEnded = false;
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(HudTest, TheLastCallWins) {
    Boot();
    Hud().SetVisible(Type, false, false);
    EXPECT_EQ(View().Alpha(), 0);
    Clock::SetScale(0); // a window has stopped the game
    Hud().SetVisible(Type, true, true);
    Run(Fade / 2);
    float half = View().Alpha();
    EXPECT_GT(half, 0);
    EXPECT_FALSE(IsTouchable()) << "not before it is all there";

    Hud().SetVisible(Type, false, true);
    // Turned round half way, the fade still takes its full 0.3 seconds: something is left after
    // 0.25, nothing after 0.35.
    Run(Fade - 0.05f);
    EXPECT_GT(View().Alpha(), 0) << "the way back takes as long";
    Run(0.1f);
    EXPECT_EQ(View().Alpha(), 0);
    EXPECT_FALSE(IsTouchable());

    Hud().SetVisible(Type, true, true);
    // A call without animation ends the running fade at once, for alpha and touch alike.
    Hud().SetVisible(Type, true, false);
    EXPECT_EQ(View().Alpha(), 1);
    EXPECT_TRUE(IsTouchable());
    EXPECT_THROW(Hud().SetVisible(HudElementType(6), true, false), KeyNotFound);
    Clock::SetScale(1);
}

TEST_F(HudTest, TheMapComesBackWhenItsLastBlockIsReleased) {
    Boot();
    auto& map = UISystem::Get<UIMinimap>();
    auto& service = Services::Get<MinimapService>();
    const Camera& camera = Services::Get<CameraSceneSetup>().MinimapCamera();
    Owner first, second;
    // Releasing a block that was never taken must change nothing.
    service.ReleaseBlock(first);
    // Blocks count by owner, not by call: first asks twice, yet one release frees its share and
    // leaves second's.
    for (Owner* blocker : {&first, &first, &second}) service.RetainBlock(*blocker);
    Run(0.1f);
    EXPECT_FALSE(map.IsActiveSelf());
    EXPECT_FALSE(camera.IsActiveSelf()) << "a hidden map must not be drawn";
    service.ReleaseBlock(first);
    EXPECT_FALSE(map.IsActiveSelf());
    service.ReleaseBlock(second);
    Run(0.1f);
    EXPECT_TRUE(map.IsActiveSelf());
    EXPECT_TRUE(camera.IsActiveSelf());

    const auto& config = Content::Only<CameraConfig>().CityMinimapCamera;
    Vector3 base = Services::Get<CameraSceneSetup>().NormalCameraBase().Position();
    const Object& eye = camera.GetObject();
    // The camera stands behind the base along its own view and is then raised along its own up
    // axis.
    EXPECT_LT(Distance(eye.Position(), base - eye.Forward() * config.BackDistance + eye.Up() * config.UpDistance), 0.1f);
    EXPECT_NEAR(Angle(eye.Forward(), Flat(eye.Forward())), config.HorizontalAngle, 0.1f);
}

TEST_F(HudTest, WhatIsHiddenForAWhileComesBack) {
    Boot();
    Hud().SetVisible(Type, true, false);
    // Hides the other elements but leaves this one alone.
    Hud().StartTemporaryInvisibilityExclude<UISettingsButton>(false);
    EXPECT_EQ(View().Alpha(), 1);
    Hud().StartTemporaryInvisibility(false);
    EXPECT_EQ(View().Alpha(), 0);
    // IsVisible answers with the wanted state, which temporary hiding leaves untouched.
    EXPECT_TRUE(Hud().IsVisible(Type));
    Hud().StopTemporaryInvisibility(true);
    Run(Fade + 0.05f);
    EXPECT_EQ(View().Alpha(), 1);

    Hud().StartTemporaryInvisibility(false);
    Hud().SetVisible(View(), false, false); // switched off while the HUD is hidden
    Hud().StopTemporaryInvisibility(false);
    EXPECT_EQ(View().Alpha(), 0);

    Hud().SetVisible(Type, true, false);
    // The film holds its own block, so ending the temporary hiding does not show the button until
    // the film is undone.
    Undo film = Hud().HideForFilm();
    Hud().StopTemporaryInvisibility(false); // a message ends during the film
    EXPECT_EQ(View().Alpha(), 0);
    film.Now();
    EXPECT_EQ(View().Alpha(), 1);
    Hud().SetVisible(Type, false, false);

    bool isOver = false;
    Owner host;
    host.StartRoutine([&]() -> Routine {
        // The await lasts for the whole fade: it is still waiting after 0.15 seconds and done by
        // 0.45. The state set by type just before stays false.
        co_await Hud().SetVisibleRoutine(View(), true);
        isOver = true;
    });
    Run(Fade / 2);
    EXPECT_FALSE(isOver);
    Run(Fade);
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(Hud().IsVisible(Type));
}

} // namespace
