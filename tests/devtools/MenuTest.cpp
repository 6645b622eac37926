/*
 * Drives the developer menu on a booted stage with fingers, keys, clicks and direct service calls,
 * then reads the outcome from views, stored preferences and callbacks. Each test begins with
 * Start, which fixes the developer switch before the game boots, and time moves on only through
 * Run. Widgets and preferences share state: a widget called NAME keeps its value under kNAME, so a
 * test can plant a value before adding the widget or look it up afterwards.
 */
#include "core/utility/DeveloperSwitch.h"
#include "platform/data/Preferences.h"
#include "support/Stage.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/UIDebugMenu.h"
#include "ui/root/UISystem.h"
#include "world/day_night/DayNightCycle.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

// The values differ from the positions (Nine is 9 but sits at position 2), so a test can tell
// which of the two was stored.
enum class Sparse { Zero = 0, Five = 5, Nine = 9 };

class DeveloperMenu : public Stage {
protected:
    // The switch comes before Boot so that whatever reads it while booting already sees the wanted
    // value.
    void Start(bool isDeveloper) {
        DeveloperSwitch::SetOn(isDeveloper);
        AddCity(1, 0);
        Boot();
    }

    static DebugMenuService& Menu() { return Services::Get<DebugMenuService>(); }

    static void Press(const Component& within, std::string_view path) { within.GetObject().FindChild(path)->Get<Button>().Click(); }

    // Takes finger ids from first up to but not including end. Nothing lifts them, so a later call
    // adds to those already down: (0, 4) and then (4, 5) makes five fingers.
    static void LayFingers(int first, int end) {
        for (int id = first; id < end; ++id) Input::Put({id, {900, 900}, TouchPhase::Began});
        Run(0.1f);
    }
};

TEST_F(DeveloperMenu, WithoutTheSwitchNothingShowsAndKeysAreSilentButStoredValuesApply) {
    Start(false);
    EXPECT_FALSE(UISystem::Get<UIDebugMenu>().IsActiveSelf());
    Input::MultiTouch = true;
    LayFingers(0, 4);
    EXPECT_FALSE(Menu().IsOpened());
    float hour = Services::Get<DayNightCycle>().CurrentTimeOfDay();
    // With the switch on, this key stops the clock of the day; here the hour must still move on.
    Input::Put(Key::V, true);
    Run(1);
    EXPECT_GT(Services::Get<DayNightCycle>().CurrentTimeOfDay(), hour + 0.01f);

    // The stored 1 has to win over the widget's default of false. The callback is not called while
    // the widget is being added; it comes once, in a later frame, so code that adds a widget can't
    // count on having its value at once.
    Preferences::Set("kTEST", 1);
    std::vector<bool> told;
    Menu().AddAsLastGroup().AddToggleWidget("TEST", false, [&](bool isOn) { told.push_back(isOn); });
    EXPECT_TRUE(told.empty());
    Run(0.1f);
    EXPECT_THAT(told, ElementsAre(true));
}

TEST_F(DeveloperMenu, TheFourthFingerOpensItAndANewPageClosesIt) {
    Start(true);
    LayFingers(0, 4);
    EXPECT_TRUE(Menu().IsOpened());
    // A fifth finger must not toggle the menu shut again.
    LayFingers(4, 5);
    Menu().GetPageGroup(0);
    EXPECT_TRUE(Menu().IsOpened());
    // Index 8 doesn't exist yet, so asking for it adds a page and closes the menu, while asking
    // for the existing page 0 left it open.
    Menu().GetPageGroup(8);
    EXPECT_FALSE(Menu().IsOpened());

    auto& view = UISystem::Get<UIDebugMenu>();
    Press(view, "openToggle");
    Press(view, "navigationParent/prevButton"); // there is none before the first
    Press(view, "navigationParent/nextButton");
    // The counter starts at one: a step from index 0 to index 1 reads as 2, and the page added
    // above makes nine. The last valid index is therefore 8, and 9 throws.
    EXPECT_EQ(view.GetObject().FindChild("navigationParent/pageCounter")->Get<Label>().Text(), "2 / 9");
    EXPECT_FALSE(Menu().GetPageGroup(0).IsActiveSelf());
    EXPECT_TRUE(Menu().GetPageGroup(1).IsActiveSelf());
    EXPECT_THROW(Menu().ChangePage(9), OutOfRange);

    Input::Put(Key::V, true);
    // Gives the key a few frames to take effect before the hour is read; the comparison below is
    // exact.
    Run(0.1f);
    float hour = Services::Get<DayNightCycle>().CurrentTimeOfDay();
    Run(1);
    EXPECT_EQ(Services::Get<DayNightCycle>().CurrentTimeOfDay(), hour);
}

TEST_F(DeveloperMenu, NumbersCutTheirTextButNeverTheirValue) {
    Start(true);
    float value = 0;
    auto& number = Menu().AddAsLastGroup().AddFloatWidget("SPEED", 1, 0, 2000, [&](float told) { value = told; }, true);
    auto& field = number.GetObject().GetDown<TextField>(Inactive::Include);
    auto& slider = number.GetObject().GetDown<Slider>(Inactive::Include);
    // Digits are cut, not rounded: 12.3456 shows as 12.34 where rounding would give 12.35, and
    // 1234.5 loses its fraction. The callback still gets the full number.
    for (auto [moved, text] : {std::pair{12.3456f, "12.34"}, {1234.5f, "1234"}, {0.5f, "0.5"}}) {
        slider.SetValue(moved);
        EXPECT_EQ(field.Text(), text);
        EXPECT_EQ(value, moved);
    }
    field.SetText("123.456");
    // Text that is no number stays in the field as typed, but the slider and the preference keep
    // 123.456 from the entry before.
    field.SetText("123.456x");
    EXPECT_EQ(field.Text(), "123.456x");
    EXPECT_EQ(slider.Value(), 123.456f);
    EXPECT_EQ(Preferences::Get("kSPEED", 0.0f), 123.456f);
    Menu().ClearAllData();
    EXPECT_FALSE(Preferences::Has("kSPEED"));
}

TEST_F(DeveloperMenu, SelectionsStorePositionsAndClearingPressesTheInitialEntry) {
    Start(true);
    Preferences::Set("kKIND", 7); // past the entries
    std::vector<Sparse> told;
    UIDebugGroup& nested = Menu().GetPageGroup(0).AddVerticalGroup("");
    nested.AddEnumWidget(Sparse::Five, UIDebugGroup::LayoutStyle::Grid, [&](Sparse kind) { told.push_back(kind); }, "KIND");
    Menu().ToggleOpenMenu();
    Run(0.1f);
    Press(nested, "debug_grid/Nine");
    // The position of Nine is stored, not its value of 9.
    EXPECT_EQ(Preferences::Get("kKIND", -1), 2);
    Menu().ClearAllData();
    // Three choices lie behind these five calls: the initial Five, since the stored 7 fits no
    // entry, then the pressed Nine, then Five again after clearing. Nine and Five come twice in a
    // row, so a callback has to bear repeats.
    EXPECT_THAT(told, ElementsAre(Sparse::Five, Sparse::Nine, Sparse::Nine, Sparse::Five, Sparse::Five));
}

TEST_F(DeveloperMenu, AnAsyncButtonComesBackAlsoWhenItsTaskThrows) {
    Start(true);
    auto fail = [](CancellationToken) -> Task<TaskResult> {
        co_await TaskAfter(1, TimeKind::Real);
        throw InvalidOperation("no server");
    };
    Object& widget = Menu().GetPageGroup(0).AddAsyncButtonWidget("PING", fail, {}).GetObject();
    Menu().ToggleOpenMenu();
    widget.Get<Button>().Click();
    EXPECT_FALSE(widget.Get<Button>().IsInteractable());
    // The task throws after 1 s. At 1.2 s the button can be pressed again and shows the cross, and
    // by 1.7 s its name is back.
    Run(1.2f);
    EXPECT_TRUE(widget.Get<Button>().IsInteractable());
    EXPECT_TRUE(widget.FindChild("cross")->IsActiveSelf());
    Run(0.5f);
    EXPECT_TRUE(widget.FindChild("buttonName")->IsActiveSelf());
    EXPECT_THAT(Errors, ElementsAre(testing::HasSubstr("no server")));
}

} // namespace
