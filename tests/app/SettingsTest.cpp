#include "app/settings/SettingsPresenter.h"
#include "app/settings/UISettingsButton.h"
#include "core/persistence/StateServices.h"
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
        Services::Get<SettingsPresenter>().SetNames({"LOW", "HIGH"}, {"30", "45", "60"});
        Services::Get<SettingsPresenter>().SetQualityModel(1, 1);
        Run(0.5f);
        Click("settings_button/button");
    }

    static Object& Find(const std::string& path) {
        for (Canvas* canvas : Canvas::Active())
            if (Object* found = canvas->GetObject().FindChild(path)) return *found;
        throw KeyNotFound(path);
    }

    static void Click(const std::string& path) { Find(path).Get<Button>().Click(); }

    static std::string Text(const std::string& path) { return Find(path).Get<Label>().Text(); }
};

TEST_F(SettingsTest, TheGameStandsStillBehindThem) {
    EXPECT_EQ(Clock::Scale(), 0);
    Run(0.5f);
    EXPECT_TRUE(Find("settings_view").IsActiveSelf());
    EXPECT_EQ(UISystem::Get<UISettingsButton>().Alpha(), 0);
    for (const char* way : {"settings_view/panel/closeButton", "settings_view/dimmer"}) {
        Click(way);
        EXPECT_EQ(Clock::Scale(), 1);
        Run(0.5f);
        EXPECT_FALSE(Find("settings_view").IsActiveSelf());
        EXPECT_EQ(UISystem::Get<UISettingsButton>().Alpha(), 1);
        Click("settings_button/button");
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(SettingsTest, EachTapIsRemembered) {
    const SettingsState& saved = Services::Get<BootStateService>().GetBootState().SettingsState;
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
    EXPECT_THAT(chosen, testing::ElementsAre(2, 1, 0));
}

} // namespace
