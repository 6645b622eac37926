/*
 * Puts touches and keys into Input and checks what the stick, its drawing and the click zone make
 * of them. A touch travels from Input through the click zone to RawInput, which turns the drag
 * into a deflection, while UIJoystick draws ring and handle. One finger owns the stick at a time,
 * and it must have come down where and when that was allowed. The last two tests cover keys on a
 * scrolling list and the bars of narrow windows.
 */
#include "hud/buttons/UISettingsButton.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class StickTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
        Boot();
    }

    // Runs a frame after the event, so its effect can be read at once. Two events meant for the
    // same frame cannot both go through here.
    static void Put(Vector2 pixels, TouchPhase phase, int id = 0) {
        Input::Put({id, pixels, phase});
        App::RunFrame();
    }

    static RawInput& Stick() { return Services::Get<RawInput>(); }

    // Looks at the ring, not at the joystick object, which can be active with nothing drawn.
    static bool IsSeen() { return UISystem::Get<UIJoystick>().GetObject().FindChild("background")->IsActiveSelf(); }
};

TEST_F(StickTest, ADragIsADeflectionOnAnyScreen) {
    for (Vector2 screen : {Vector2(1920, 1080), Vector2(1000, 750)}) {
        Window::Use(NoWindow(int(screen.x), int(screen.y)));
        App::RunFrame();
        // Full deflection takes a tenth of the screen's width, 192 pixels on the first screen and
        // 100 on the second. Half of it gives 0.5, and dragging three times as far still gives 1.
        float radius = screen.x / 10;

        struct {
            Vector2 Drag, Stick;
        } cases[] = {
            {{0, 0}, {0, 0}},
            {{radius / 2, 0}, {0.5f, 0}},
            {{0, radius / 2}, {0, 0.5f}},
            {{0, -radius}, {0, -1}},
            {{-3 * radius, 0}, {-1, 0}},
        };

        Vector2 start = screen * 0.4f;
        Put(start, TouchPhase::Began);
        for (const auto& [drag, stick] : cases) {
            Put(start + drag, TouchPhase::Moved);
            EXPECT_LT(Distance(Stick().StickMovement(), stick), 0.01f) << drag.x << ", " << drag.y;
        }
        EXPECT_TRUE(Stick().TouchingMovement());
        EXPECT_FALSE(Stick().TouchingCamera());
        EXPECT_LT(Distance(Stick().TouchStartViewport(), {0.4f, 0.4f}), 0.001f);

        Put(start + Vector2(radius, 0), TouchPhase::Moved);
        Stick().Big = true;
        App::RunFrame();
        // The big stick needs 0.15 of the width, so a drag of 0.1 reaches two thirds.
        EXPECT_NEAR(Stick().StickMovement().x, 0.1f / 0.15f, 0.001f);
        // Put back before the next screen, whose cases expect the small radius.
        Stick().Big = false;

        Put(start, TouchPhase::Ended);
        // The deflection drops in the frame of the release; the touch itself is checked one frame
        // later.
        EXPECT_EQ(Stick().StickMovement(), Vector2());
        App::RunFrame();
        EXPECT_FALSE(Stick().TouchingMovement());
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(StickTest, OneTouchAtATimeAndNoneWhereItIsNotAllowed) {
    auto& zone = UISystem::Get<UIClickableZoneJoystick>();
    int ended = 0, taps = 0;
    zone.ClickEnded.Subscribe(zone, [&] { ++ended; });
    zone.Click.Subscribe(zone, [&] { ++taps; });
    Put({500, 500}, TouchPhase::Began, Input::LeftButton);
    Put({100, 100}, TouchPhase::Began, 1);
    Put({500, 600}, TouchPhase::Moved, Input::LeftButton);
    EXPECT_GT(Stick().StickMovement().y, 0.5f); // the first one counts
    // Refusing clicks ends the running drag at once. The real release further down must not raise
    // ClickEnded a second time.
    Undo refusal = zone.SetClicksAllowed(false);
    EXPECT_EQ(ended, 1);
    Put({500, 600}, TouchPhase::Ended, Input::LeftButton);
    Put({100, 100}, TouchPhase::Ended, 1);
    EXPECT_EQ(ended, 1);
    Put({500, 500}, TouchPhase::Began);
    EXPECT_FALSE(Stick().TouchingMovement());
    Put({500, 500}, TouchPhase::Ended);
    EXPECT_EQ(taps, 2); // these events are still raised, but not for the drag
}

TEST_F(StickTest, ATouchBeginsWhenAFingerComesDown) {
    auto& zone = UISystem::Get<UIClickableZoneJoystick>();
    Undo refusal = zone.SetClicksAllowed(false);
    Put({960, 300}, TouchPhase::Began);
    refusal.Now();
    Put({960, 800}, TouchPhase::Moved);
    EXPECT_FALSE(Stick().TouchingMovement()); // it came down too early
    Put({960, 800}, TouchPhase::Ended);

    Put({960, 300}, TouchPhase::Began);
    Put({100, 100}, TouchPhase::Began, 1);
    Put({960, 300}, TouchPhase::Ended);
    Run(0.1f);
    EXPECT_FALSE(Stick().TouchingMovement()); // a second finger does not take over
    Put({100, 100}, TouchPhase::Ended, 1);

    Put({960, 300}, TouchPhase::Began);
    // Goes in without a frame of its own, so the lift and the second finger's touch arrive in the
    // same frame.
    Input::Put({0, {960, 300}, TouchPhase::Ended});
    Put({500, 500}, TouchPhase::Began, 1);
    Run(0.1f);
    EXPECT_TRUE(Stick().TouchingMovement()); // but one that comes down as the first is lifted does
    Put({500, 500}, TouchPhase::Ended, 1);

    Object& menu = UISystem::Get<UISettingsButton>().GetObject();
    // The button has to be opaque and interactable to catch the touch, whatever state Boot left it
    // in.
    UISystem::Get<UISettingsButton>().SetAlpha(1);
    UISystem::Get<UISettingsButton>().SetInteractable(true);
    std::optional<Vector2> place = FindTouchPlace(menu.FindDown<Button>(Inactive::Skip)->GetObject());
    // The place is used right below, so the test has to stop if none was found.
    ASSERT_TRUE(place);
    Put(*place, TouchPhase::Began);
    Put({960, 540}, TouchPhase::Moved);
    Run(0.1f);
    EXPECT_FALSE(Stick().TouchingMovement()); // it came down on a button
    Put({960, 540}, TouchPhase::Ended);
}

TEST_F(StickTest, ItIsDrawnWhereTheFingerCameDown) {
    auto& joystick = UISystem::Get<UIJoystick>();
    const Object& ring = *joystick.GetObject().FindChild("background");
    const Object& handle = *ring.FindChild("handle");
    // Remembered before the first touch moves the ring, to compare with once the position is
    // locked.
    Vector3 rest = ring.Position();
    EXPECT_FALSE(IsSeen());
    Put({960, 540}, TouchPhase::Began);
    Run(0.1f);
    EXPECT_TRUE(IsSeen());
    EXPECT_LT(Distance(ring.Position(), UISystem::GetCanvas().GetObject().Position()), 0.01f); // the middle of the screen
    Put({960 + 96, 540}, TouchPhase::Moved);
    App::RunFrame();
    // At this window size a canvas unit is one pixel, so 96 pixels of drag are 96 units.
    EXPECT_NEAR(handle.LocalPosition().x, 96, 0.01f); // below the finger
    joystick.RefreshJoystickAsBig();
    // Making the stick big must not enlarge the handle: its scale stays that of the canvas.
    EXPECT_NEAR(handle.LossyScale().x, UISystem::GetCanvas().GetObject().LossyScale().x, 0.001f);
    joystick.SetBackgroundPositionLocked(true);
    EXPECT_LT(Distance(ring.Position(), rest), 0.001f);
    Put({960, 540}, TouchPhase::Ended);
    Run(0.1f);
    EXPECT_FALSE(IsSeen());

    // After a death, touches draw nothing until OnRevive.
    joystick.OnDeath();
    Put({960, 540}, TouchPhase::Began);
    Run(0.1f);
    EXPECT_FALSE(IsSeen());
    Put({960, 540}, TouchPhase::Ended);
    joystick.OnRevive();
    Put({960, 540}, TouchPhase::Began);
    Run(0.1f);
    EXPECT_TRUE(IsSeen());
}

// The list covers the screen. As soon as it has scrolled, its button lies below a bar.
TEST_F(StickTest, AKeyHoldsNoFingerOnWhatHasScrolledAway) {
    Content::Read("templates/list.txt", R"({name: test_list, fill: true, Image: {}, ScrollView: {Content: rows, Viewport: .}, children: [
        {name: rows, size: [1000, 3000], children: [{name: row, offset: [0, 700], size: 100, Image: {}, Button: {}}]},
        {name: bar, offset: [0, 220], size: [1000, 200], Image: {}}]})");
    Object& canvas = Object::Create("canvas");
    // A high order puts the list above the HUD, so that it gets the keys and touches.
    canvas.Add<Canvas>().SetOrder(90);
    canvas.Add<PointerRaycaster>();
    Object& list = Clone(Content::Get<Object>("test_list"), &canvas);
    // Starts at the top, with the row still clear of the bar.
    list.Get<ScrollView>().SetNormalized({0, 1});
    // Presses all the given keys together, lets 0.05 seconds pass, then releases them together.
    auto type = [](std::initializer_list<Key> keys) {
        for (bool isHeld : {true, false}) {
            for (Key key : keys) Input::Put(key, isHeld);
            Run(0.05f);
        }
    };
    auto& row = list.FindChild("rows/row")->Get<Button>();
    int clicks = 0;
    row.Clicked.Subscribe(row, [&] { ++clicks; });
    type({Key::Down}); // to the list
    type({Key::Down}); // to its button
    type({Key::Space});
    EXPECT_EQ(clicks, 1);
    // Down scrolls the row under the bar while Space is pressed, so Space must not click it.
    type({Key::Down, Key::Space});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(FindTouchPlace(row.GetObject()));
    // A press made by key must not leave a pointer behind once it has nothing to hit.
    EXPECT_THAT(Input::Pointers(), testing::IsEmpty());
}

TEST_F(StickTest, AWindowNarrowerThanFourToThreeGetsBars) {
    // Width 540 at four to three allows a height of 405. The other 555 of 960 pixels are shared by
    // two bars, 277.5 each, cut to 277. At 800 by 600 the shape fits exactly.
    for (auto [whole, bar] : {std::pair{Vector2(540, 960), 277.0f}, {Vector2(800, 600), 0}, {Vector2(2520, 1080), 0}}) {
        Window::Use(NoWindow(int(whole.x), int(whole.y)));
        App::RunFrame();
        EXPECT_EQ(Window::Current().BarHeight(), bar);
        // 1440 is four thirds of 1080, the narrowest canvas the layout has to fit.
        EXPECT_GE(UISystem::GetCanvas().Size().x, 1440);
    }
}

} // namespace
