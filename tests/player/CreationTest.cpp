/*
 * Runs character creation from a saved game to the finished player. Each test writes a save file,
 * boots the game on it and then raises the window's events in place of clicks. Choices go straight
 * into PlayerState, where the tests read them back. The player does not exist until a name is
 * confirmed, and then appears after a while, which is why tests wait for HasPlayer. A save that
 * already has a name leads past all this.
 */
#include "core/persistence/StateServices.h"
#include "platform/device/Input.h"
#include "platform/look/Camera.h"
#include "player/creation/UICharacterSetup.h"
#include "player/creation/UIPlayerInputNamePopup.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class CreationTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
    }

    void Start(std::string_view savedGame) {
        // The stream is a temporary, so the file is written and closed at the end of this
        // statement, before Boot reads it.
        std::ofstream(Saves / "save.dat") << savedGame;
        Boot();
    }

    static GameState& Game() { return Services::Get<GameStateService>().GetGameState(); }

    static PlayerState& State() { return Game().PlayerState; }

    static UICharacterSetup& Window() { return UISystem::Get<UICharacterSetup>(); }

    static bool HasPlayer() { return Services::Get<PlayerService>().HasPlayer(); }

    static std::string CounterOf(const Component& choice) {
        return std::string(choice.GetObject().FindChild("counter")->Get<Label>().Text());
    }

    // Goes through both windows in one call without running a frame. Inactive::Include finds the
    // text field even if it is not active yet.
    static void EnterName(std::string_view name) {
        Window().ContinueClicked.Raise();
        auto& popup = UISystem::Get<UIPlayerInputNamePopup>();
        popup.GetObject().GetDown<TextField>(Inactive::Include).SetText(name);
        popup.OkClicked.Raise();
    }
};

TEST_F(CreationTest, APlayerWithANameSkipsCreation) {
    Start(R"({"PlayerState": {"PlayerName": "Ada"}})");
    EXPECT_TRUE(HasPlayer());
    EXPECT_FALSE(Window().IsActiveSelf());
}

TEST_F(CreationTest, AFaceIsChosenStepByStep) {
    Start(R"({"PlayerState": {"HairId": "hair_of_old", "SkinColorId": "skin_2"}})");
    EXPECT_TRUE(Window().IsActiveSelf());
    EXPECT_FALSE(HasPlayer());
    // The saved hair id is not kept and gives way to a default, while the saved skin color stays
    // and shows as the second of five.
    EXPECT_EQ(State().HairId, "hair_short");
    EXPECT_EQ(CounterOf(Window().SkinColor()), "2/5");

    // One step back from the first hair wraps round to the last.
    Window().Hair().Changed.Raise(-1);
    std::string last = State().HairId;
    EXPECT_NE(last, "hair_short");
    Window().Hair().Changed.Raise(1);
    EXPECT_EQ(State().HairId, "hair_short") << "the first follows the last";
    Window().Beard().Changed.Raise(1);
    std::string beard = State().BeardId;

    Window().Hair().Changed.Raise(-1); // one that only men have
    Window().GenderChanged.Raise(CharacterGender::Female);
    // The last hair is not offered to women, so the change must pick another. The beard is only
    // hidden: its id stays in the state.
    EXPECT_NE(State().HairId, last);
    EXPECT_EQ(State().SkinColorId, "skin_2");
    EXPECT_FALSE(Window().Beard().IsActiveSelf());
    EXPECT_EQ(State().BeardId, beard);
    EXPECT_EQ(UISystem::GetCharacterCamera().RotateContainer().Children().size(), 1) << "the old preview has gone";
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(CreationTest, TheBackdropReplacesTheCityOnlyWhileTheWindowIsShown) {
    auto worldCameras = [] {
        std::vector<std::string> names;
        for (const Camera* camera : Camera::Active())
            if (camera->BendsWorld) names.emplace_back(camera->GetObject().Name());
        return names;
    };
    Start("{}");
    // Exactly one camera may bend the world at a time: the backdrop's during creation, the city's
    // afterwards.
    EXPECT_THAT(worldCameras(), testing::ElementsAre("streetCamera"));
    EnterName("Ada");
    ASSERT_TRUE(RunUntil([] { return HasPlayer(); }, 5));
    Run(0.1f);
    EXPECT_THAT(worldCameras(), testing::ElementsAre("mainCamera"));
}

TEST_F(CreationTest, EverybodyGetsAName) {
    // Names are cut to ten characters, and outer spaces are kept if anything visible remains. The
    // last two cases fit a check that strips outer spaces first and zero-width spaces second, once
    // each: the former ends up empty, the latter still has its inner space and stays as typed.
    struct {
        std::string_view Typed, Name;
    } cases[] = {
        {" Ada ", " Ada "},
        {"Ada Lovelace the First", "Ada Lovela"},
        {"", "Player"},
        {"   ", "Player"},
        {" \u200B\u200B ", "Player"},
        {"\u200B \u200B", "\u200B \u200B"},
    };

    for (const auto& [typed, name] : cases) {
        Start("{}");
        EnterName(typed);
        // Only the beginning is compared, so a name may go on after the expected part.
        EXPECT_TRUE(std::string_view(State().PlayerName).starts_with(name)) << State().PlayerName;
        EXPECT_EQ(Game().InventoryState.EquippedClothes.size(), 2);
        ASSERT_TRUE(RunUntil([] { return HasPlayer(); }, 5));
        // The save must have been completely written before it is read back.
        Files::FinishReplacing();
        std::ifstream saved(Saves / "save.dat");
        std::string text{std::istreambuf_iterator<char>(saved), {}};
        EXPECT_THAT(text, testing::HasSubstr(State().PlayerName));
        EXPECT_FALSE(Window().IsActiveSelf());
        App::Quit();
        // Clears the mark left by Quit so that the next case can boot again in the same process.
        App::HasEnded = false;
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(CreationTest, ANameIsShownAsItWasTypedAndEscapeClosesItsWindow) {
    Start("{}");
    Window().ContinueClicked.Raise();
    Run(0.5f);
    auto& popup = UISystem::Get<UIPlayerInputNamePopup>();
    Input::PutText("<b>É\u6F22\t"); // the font has no Chinese letters
    Run(0.1f);
    // The letter without a glyph and the tab are dropped, and the rest stays as typed.
    EXPECT_EQ(popup.NameInput(), "<b>É");
    // The tag must appear as plain text and not act as markup. The bar at the end is shown by the
    // field and is not part of the name.
    EXPECT_EQ(popup.GetObject().GetDown<TextField>(Inactive::Skip).GetObject().GetDown<Label>(Inactive::Skip).Plain(), "<b>É|");
    // Escape is pressed and then let go, with time after each for the popup to close.
    for (bool isHeld : {true, false}) {
        Input::Put(Key::Escape, isHeld);
        Run(0.5f);
    }
    EXPECT_FALSE(popup.IsActiveSelf());
}

} // namespace
