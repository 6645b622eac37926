/*
 * Checks that tutorial hints appear, wait for the right action and leave the game as they found
 * it. Hints run as routines on Driver or are switched by hand, while the tests use the stick,
 * raise a click or stop the routine early. What a hint borrows, such as game speed, the joystick,
 * a text's alpha or a button's place in the drawing order, must come back however the hint ends.
 */
#include "core/time/GameTimeService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/StickFinger.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "hud/tutorials/TapTutorial.h"
#include "inventory/InventoryService.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class TutorialHints : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
        Boot();
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        Stage::TearDown();
    }

    template <class T> static bool Shows() { return UISystem::Get<T>().IsActiveSelf(); }

    // Reads the template and clones it onto the game's canvas, so that a hint can lift it like a
    // real control.
    static Button& AddButton() {
        EXPECT_THAT(Content::Read("templates/asked.txt", "{name: asked, size: 100, Image: {}, Button: {}}").Texts(), testing::IsEmpty());
        return Clone(Content::Get<Object>("asked"), &UISystem::GetCanvas().GetObject()).Get<Button>();
    }

    // Hosts the hint routines, so a test can stop one through its handle.
    Owner Driver;
};

TEST_F(TutorialHints, TheMovementHintStaysUntilTheStickIsUsedAndCanBeShownAgain) {
    StickFinger finger;
    // The second round fails if the first left something behind that keeps the hint from showing
    // again.
    for (int round = 0; round < 2; ++round) {
        RoutineHandle hint = Driver.StartRoutine(UILoopedTutorialPresenter::PresentLoopedTutorial<UIPlayerMovementTutorial>());
        Run(4);
        EXPECT_TRUE(Shows<UIPlayerMovementTutorial>());
        EXPECT_FLOAT_EQ(UISystem::Get<UIPlayerMovementTutorial>().GetObject().Get<AlphaGroup>().Alpha(), 1);
        finger.Hold({0, 1});
        EXPECT_TRUE(RunUntil([&] { return !hint.IsRunning(); }, 0.6f));
        EXPECT_FALSE(Shows<UIPlayerMovementTutorial>());
        // The stick must be let go, or the next hint would count it as used and end at once.
        finger.Hold({});
        Run(0.2f);
    }
}

TEST_F(TutorialHints, ASlowedHintAlwaysGivesTheSpeedBack) {
    auto& time = Services::Get<GameTimeService>();
    // Six seconds let the hint end by itself; 0.4 and 1 cut it off on the way. Factor 0 freezes
    // the game, and the hint must still finish on time.
    for (auto [factor, stopsAfter] : {std::pair{0.7f, 6.0f}, {0, 6}, {0.7f, 0.4f}, {0.7f, 1}}) {
        RoutineHandle hint =
            Driver.StartRoutine(UILoopedTutorialPresenter::PresentLoopedTutorialWithoutControlLoss<UICarMovementTutorial>(factor));
        Run(0.4f);
        EXPECT_FLOAT_EQ(time.FreezeTimeScale(), factor);
        EXPECT_TRUE(UISystem::Get<UICarMovementTutorial>().ShowingTutorial());
        Run(stopsAfter - 0.4f);
        EXPECT_EQ(hint.IsRunning(), stopsAfter < 6);
        // Does nothing for a hint that has already ended, so all cases share this path.
        hint.Stop();
        EXPECT_FALSE(Shows<UICarMovementTutorial>());
        // The speed may take a while to return, also after a stop, hence up to four seconds.
        EXPECT_TRUE(RunUntil([&] { return time.FreezeTimeScale() == 1; }, 4)) << factor << " stopped after " << stopsAfter;
    }
}

TEST_F(TutorialHints, TheCameraHintBorrowsTheStickAndRestoresItsText) {
    auto& hint = UISystem::Get<UIRotateCameraTutorial>();
    auto& text = hint.GetObject().FindChild("dragText")->Get<Label>();
    hint.SetActive(true);
    // Switching on twice must borrow the stick once, since a single switch-off has to bring it
    // back.
    hint.SetActive(true);
    Run(2);
    EXPECT_FALSE(Shows<UIJoystick>());
    // The text is caught in mid-pulse, so the check for exactly 1 at the end proves a reset.
    EXPECT_NEAR(text.Alpha(), 0.5f, 0.05f);
    hint.SetActive(false);
    Run(1);
    EXPECT_TRUE(Shows<UIJoystick>());
    EXPECT_FALSE(hint.IsActiveSelf());
    EXPECT_EQ(text.Alpha(), 1);
}

TEST_F(TutorialHints, AWaitForATapLiftsItsButtonAndHidesTheThumbBehindTheBag) {
    Button& button = AddButton();
    RoutineHandle wait = Driver.StartRoutine(WaitTapTutorial(button, button.GetObject()));
    Run(0.5f);
    EXPECT_TRUE(Shows<UITapTutorial>());
    // The button gets a raycaster of its own while it is lifted; finding none at the end shows it
    // was put back.
    EXPECT_TRUE(button.GetObject().Find<PointerRaycaster>());

    // The open bag hides the thumb but does not end the wait, so the thumb returns after closing.
    Services::Get<InventoryService>().ShowInventory();
    EXPECT_TRUE(RunUntil([] { return !Shows<UITapTutorial>(); }, 0.1f));
    Run(1);
    Services::Get<InventoryService>().CloseInventory();
    EXPECT_TRUE(RunUntil(Shows<UITapTutorial>, 2));

    // Raises the event directly, so no pointer has to reach the button.
    button.Clicked.Raise();
    Run(0.4f);
    EXPECT_FALSE(wait.IsRunning());
    EXPECT_FALSE(Shows<UITapTutorial>());
    EXPECT_FALSE(button.GetObject().Find<PointerRaycaster>());
}

TEST_F(TutorialHints, TheBlockerLiftsAControlOnceAndKeepsItUntilDisposed) {
    auto& blocker = UISystem::Get<UIBlockerTutorial>();
    Object& control = AddButton().GetObject();
    blocker.Show();
    blocker.AddInteractive(control);
    // Adding the same control again must leave nothing extra for Hide to miss.
    blocker.AddInteractive(control);
    // With false the blocker goes but keeps its controls lifted; true also takes their canvas and
    // raycaster away.
    blocker.Hide(false);
    EXPECT_TRUE(control.Find<Canvas>());
    blocker.Hide(true);
    EXPECT_FALSE(control.Find<Canvas>());
    EXPECT_FALSE(control.Find<PointerRaycaster>());
}

} // namespace
