/*
 * Drives the settings window of a booted game by its own buttons and checks what is shown, what is
 * saved and whether the clock stands still. SetUp builds a stage with a city, hands the presenter
 * its lists and opens the window, so a test begins with it open. Objects are found by their path
 * among the active canvases, and clicks and label texts both go through that search.
 */
#include "app/settings/SettingsPresenter.h"
#include "core/persistence/StateServices.h"
#include "hud/buttons/UISettingsButton.h"
#include "ui/root/UISystem.h"

#include "support/Stage.h"

using namespace Vantor;

namespace {

class SettingsTest : public Stage {
protected:
    void SetUp() override {
        Stage::SetUp();
        AddCity(1, 0);
        Boot();
        // The names go in before the click below opens the window. Quality is given as 1, so the
        // window shows the second name, "HIGH".
        Services::Get<SettingsPresenter>().SetNames({"LOW", "HIGH"}, {"30", "45", "60"});
        Services::Get<SettingsPresenter>().SetQualityModel(1, 1);
        Run(0.5f);
        Click("settings_button/button");
    }

    // The first active canvas that knows the path wins. A path found nowhere throws, so a mistyped
    // one fails the test.
    static Object& Find(const std::string& path) {
        for (Canvas* canvas : Canvas::Active())
            if (Object* found = canvas->GetObject().FindChild(path)) return *found;
        throw KeyNotFound(path);
    }

    static void Click(const std::string& path) { Find(path).Get<Button>().Click(); }

    static std::string Text(const std::string& path) { return std::string(Find(path).Get<Label>().Text()); }
};

TEST_F(SettingsTest, TheGameStandsStillBehindThem) {
    EXPECT_EQ(Clock::Scale(), 0);
    Run(0.5f);
    EXPECT_TRUE(Find("settings_view").IsActiveSelf());
    EXPECT_EQ(UISystem::Get<UISettingsButton>().Alpha(), 0);
    for (const char* way : {"settings_view/panel/closeButton", "settings_view/dimmer"}) {
        Click(way);
        // The clock has to run again right at the click, while the view gets half a second to go
        // away.
        EXPECT_EQ(Clock::Scale(), 1);
        Run(0.5f);
        EXPECT_FALSE(Find("settings_view").IsActiveSelf());
        EXPECT_EQ(UISystem::Get<UISettingsButton>().Alpha(), 1);
        // Opens the window again for the next way of closing it.
        Click("settings_button/button");
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(SettingsTest, EachTapIsRemembered) {
    const SettingsState& saved = Services::Get<BootStateService>().GetBootState().SettingsState;
    // Both settings start on, so the first tap turns them off and the second on again. The
    // reference above shows each change without another fetch.
    for (bool isOn : {false, true}) {
        Click("settings_view/panel/sound/button");
        Click("settings_view/panel/vibration/button");
        EXPECT_EQ(saved.SoundOn, isOn);
        EXPECT_EQ(saved.VibrationOn, isOn);
        EXPECT_EQ(Text("settings_view/panel/sound/button/label"), isOn ? "ON" : "OFF");
    }
}

TEST_F(SettingsTest, ListsEndOnBothSides) {
    std::vector<int> chosen;
    Owner listener;
    UISystem::Get<UISettingsView>().FpsChanged.Subscribe(listener, [&](int index) { chosen.push_back(index); });
    EXPECT_EQ(Text("settings_view/panel/qualityWidget/text"), "HIGH");
    for (int i = 0; i < 3; ++i) Click("settings_view/panel/fpsWidget/rightButton");
    EXPECT_EQ(Text("settings_view/panel/fpsWidget/text"), "60");
    for (int i = 0; i < 3; ++i) Click("settings_view/panel/fpsWidget/leftButton");
    // The list starts at index 1: three taps to the right send just 2, and three to the left send
    // 1 and 0. A tap beyond an end sends nothing.
    EXPECT_THAT(chosen, testing::ElementsAre(2, 1, 0));
}

TEST_F(SettingsTest, TheAccountRowFollowsASignInWhileTheGameIsFrozen) {
    auto& view = UISystem::Get<UISettingsView>();
    auto isShown = [](const std::string& path) { return Find("settings_view/panel/" + path).IsActiveSelf(); };
    SettingsModel model{.QualityList = {"LOW"}, .FpsNames = {"30"}};
    view.SetModel(model);
    EXPECT_TRUE(isShown("account") && isShown("account/signIn"));
    EXPECT_FALSE(isShown("account/signedIn") || isShown("account/playerId"));

    int clicks = 0;
    Owner listener;
    view.AuthButtonClicked.Clear(); // the test stands in for the presenter
    view.AuthButtonClicked.Subscribe(listener, [&] {
        ++clicks;
        view.SetLoadingEnabled(true);
    });
    // The handler turns loading on at the first click, so the second one does not count.
    for (int i = 0; i < 2; ++i) Click("settings_view/panel/account/signIn");
    EXPECT_EQ(clicks, 1);
    Run(0.5f);
    EXPECT_FALSE(isShown("account/signIn/label"));
    // The spinner has to turn although the open window holds the game clock at 0.
    EXPECT_GT(std::abs(Find("settings_view/panel/account/signIn/spinner").LocalRotation().z), 0.1f);

    view.ShowErrorMessage("NoConnection");
    view.SetLoadingEnabled(false);
    EXPECT_EQ(Text("settings_view/panel/notificator/popupMessage/messageText"), "NoConnection");
    Click("settings_view/panel/account/signIn");
    EXPECT_EQ(clicks, 2);

    model.SignedIn = true;
    model.PlayerId = "42";
    view.SetModel(model);
    EXPECT_FALSE(isShown("account/signIn"));
    EXPECT_TRUE(isShown("account/signedIn") && isShown("account/playerId"));
    EXPECT_EQ(Text("settings_view/panel/account/playerId"), "ID: 42");
}

} // namespace
