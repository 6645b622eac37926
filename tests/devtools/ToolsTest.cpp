/*
 * Checks the tools that developers use in the running game: the log console, the frame rate
 * counter, the selection grid, the spawn window, the reward reports and the limits on a weapon's
 * upgrade. Each test calls Start first to set the switch and boot, then calls a service or widget
 * directly and compares the returned text or the state of the view. The console's service and its
 * view work as a pair: messages go to the service, also while the console is closed, and the rows
 * are counted in the view.
 */
#include "core/logging/Logger.h"
#include "core/utility/DeveloperSwitch.h"
#include "devtools/test_scene/UIDebugSpawnWindow.h"
#include "economy/rewards/RewardsTester.h"
#include "economy/rewards/RollRewardGeneratorService.h"
#include "support/Stage.h"
#include "ui/developer/DebugConsoleVisualiserService.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/UIFpsCounter.h"
#include "ui/root/UISystem.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

class DeveloperTools : public Stage {
protected:
    void Start(bool isDeveloper) {
        DeveloperSwitch::SetOn(isDeveloper);
        AddCity(1, 0);
        Boot();
    }

    // Hidden views are included because the console is inactive without the switch and while
    // closed. If there is no view at all, at(0) throws instead of handing out a bad reference.
    static UIDebugConsoleVisualiser& ConsoleView() {
        std::vector<UIDebugConsoleVisualiser*> views;
        Scenes::FindAll(views, Inactive::Include);
        return *views.at(0);
    }
};

TEST_F(DeveloperTools, WithoutTheSwitchTheConsoleIsHiddenAndDeaf) {
    Start(false);
    EXPECT_FALSE(ConsoleView().IsActiveSelf());
    EXPECT_FALSE(UISystem::Get<UIFpsCounter>().IsActiveSelf());
    // Neither asking for the console nor logging a line afterwards may create a row.
    Services::Get<DebugConsoleVisualiserService>().ToggleOpenLogs();
    Log("unheard");
    EXPECT_EQ(ConsoleView().ElementsCount(), 0);
}

TEST_F(DeveloperTools, TheConsoleDropsOldRowsButNeverItsFirstError) {
    Start(true);
    auto& console = Services::Get<DebugConsoleVisualiserService>();
    auto send = [&](int count, LogType type) {
        for (int i = 0; i < count; ++i) console.OnLogMessageReceive("line", "", type);
    };
    console.Clear();
    send(5, LogType::Warning);
    send(1, LogType::Assert);
    console.ToggleOpenLogs();
    // Six messages came in while the console was closed, yet opening it shows one row. Neither the
    // warnings nor the assert count as errors.
    EXPECT_EQ(ConsoleView().ElementsCount(), 1);
    EXPECT_EQ(console.CalcErrorsAmount(), 0);
    send(150, LogType::Log);
    // Old rows are dropped, but not down to a fixed size: 1 + 150 messages leave 101 rows here,
    // and 99 below, where the oldest one is an error.
    EXPECT_EQ(ConsoleView().ElementsCount(), 101);

    console.Clear();
    send(1, LogType::Error);
    send(150, LogType::Log);
    EXPECT_EQ(ConsoleView().ElementsCount(), 99);
    console.Clear();
    // Goes through the real log rather than the service's handler, which shows that the console is
    // subscribed to it and still listens after Clear.
    Log("heard again");
    EXPECT_EQ(ConsoleView().ElementsCount(), 1);

    console.ToggleOpenLogs();
    // The exception arrives in the middle of 1000 plain lines while the console is closed. It must
    // end up as the first row: the 500 before it are dropped, and the 500 after it don't push it
    // out.
    send(500, LogType::Log);
    send(1, LogType::Exception);
    send(500, LogType::Log);
    console.ToggleOpenLogs();
    EXPECT_EQ(ConsoleView().GetElementType(0), LogType::Exception);
}

TEST_F(DeveloperTools, AGridReportsOnlyWhenASelectionIsPushedOut) {
    Start(false);
    auto& grid = UISystem::Get<UIDebugSpawnWindow>().GetObject().GetDown<UIDebugGridWidget>(Inactive::Include);
    int updates = 0;
    grid.Updated.Subscribe(grid, [&] { ++updates; });
    std::vector<std::string> names{"a", "b", "c"};
    grid.Init(names, 0, 2, false);
    // At most two can be selected. 2 and 1 fill both places, then 0 pushes out 2, which is the one
    // update counted below. The indexes are listed in ascending order, not in the order of
    // selection.
    for (int index : {2, 1, 0}) grid.OnSelectItem(index);
    EXPECT_THAT(grid.GetSelectedItemIndexes(), ElementsAre(0, 1));
    // Selecting a chosen item again takes it out, and that raises no update.
    grid.OnSelectItem(1);
    EXPECT_THAT(grid.GetSelectedItemIndexes(), ElementsAre(0));
    EXPECT_EQ(updates, 1);

    // With room for one, choosing 0 leaves it selected without an update; choosing 2 pushes it out
    // and brings the total to two.
    grid.Init(names, 1, 1, true);
    grid.OnSelectItem(0);
    EXPECT_THAT(grid.GetSelectedItemIndexes(), ElementsAre(0));
    grid.OnSelectItem(2);
    EXPECT_THAT(grid.GetSelectedItemIndexes(), ElementsAre(2));
    EXPECT_EQ(updates, 2);
}

TEST_F(DeveloperTools, RewardReportsCountValidRollsAndRoundHalvesToEven) {
    Start(false);
    auto& tester = Services::Get<RewardsTester>();
    std::vector<WeightedRarity> slots(2);
    int roll = 0;
    // The rolls repeat 0, 0, 1, -1. Slot 0 gets two of four and slot 1 one of four; the -1 belongs
    // to no slot but still counts in the total, otherwise the shares would be 67% and 33%.
    EXPECT_EQ(tester.TestRollIndex(slots, [&](auto) { return std::array{0, 0, 1, -1}[size_t(roll++ % 4)]; }),
        "Slot 0: roll chance 50%!Slot 1: roll chance 25%!");
    WeaponSpecification rare;
    rare.Rarity = Rarity::Rare;
    std::vector rewards{Reward::CreateWithWeaponSpecification(rare), Reward::CreateWithResource(ResourceType::Dollar, 5)};
    // One weapon in 40 is 2.5%, which rounds to the even 2 and is padded to two digits. The rarity
    // share is taken among weapons only, so the single rare one makes 100 and the dollars don't
    // matter.
    EXPECT_EQ(tester.NotifyAboutDrop(40, rewards), "WeapDropChance:02\n  Rarity:Rare=100\n");
}

TEST_F(DeveloperTools, TheSpawnWindowAnswersFromThePageThatAcceptedItsData) {
    Start(false);
    auto& window = UISystem::Get<UIDebugSpawnWindow>();
    // Before a page has accepted data there is nothing to answer from.
    EXPECT_THROW(window.GetSpawnValues(), InvalidOperation);
    window.Show();
    window.SetInitData(UIDebugBanditPage::InitSpawnData{.Title = "A", .EnemyTypes = {"a", "b"}, .Level = 7, .MaxLevel = 9});
    // The answer is a variant whose type depends on the page, so std::get throws if the wrong page
    // replies. Setting data for another page switches the answer and hides the page before it.
    EXPECT_EQ(std::get<DebugEnemySpawnData>(window.GetSpawnValues()).Level, 7);
    window.SetInitData(UIDebugSpawnAreaPage::InitSpawnData{.Title = "B", .SpawnLayers = {"a"}, .Level = 3, .MaxLevel = 9});
    EXPECT_EQ(std::get<DebugBattleAreaSpawnData>(window.GetSpawnValues()).Level, 3);
    EXPECT_FALSE(window.GetObject().GetDown<UIDebugBanditPage>(Inactive::Include).IsActiveSelf());
}

TEST_F(DeveloperTools, ALowerRarityCapsTheUpgradeAndAHigherOneDoesNotRaiseIt) {
    Start(true);
    Object& page = Services::Get<DebugMenuService>().GetPageGroup(4).GetObject();
    std::vector<UIDebugNumberWidget*> numbers;
    page.FindAllDown(numbers, Inactive::Include);
    UIDebugNumberWidget& upgrade = *numbers.at(1);
    // Clicks the first button with the name of the rarity, hidden ones included, and stops there.
    // An unknown name is reported as a failure, since otherwise the checks would go on with the
    // old rarity.
    auto choose = [&](std::string_view rarity) {
        std::vector<Button*> buttons;
        page.FindAllDown(buttons, Inactive::Include);
        for (Button* button : buttons)
            if (button->GetObject().Name() == rarity) return button->Click();
        ADD_FAILURE() << rarity;
    };
    Services::Get<DebugMenuService>().ToggleOpenMenu();
    Services::Get<DebugMenuService>().ChangePage(4);
    Run(0.1f);
    choose("Rare");
    // 25 is more than a rare weapon may have and is cut to 15. Common lowers it to 5, and going
    // back to Rare only widens the limit: the 15 from before is not restored.
    upgrade.GetObject().GetDown<Slider>(Inactive::Include).SetValue(25);
    EXPECT_EQ(upgrade.Data(), 15);
    choose("Common");
    EXPECT_EQ(upgrade.Data(), 5);
    choose("Rare");
    EXPECT_EQ(upgrade.Data(), 5);
}

TEST_F(DeveloperTools, AMessageReplacesTheFrameRateForElevenFrames) {
    Start(true);
    auto& counter = UISystem::Get<UIFpsCounter>();
    const Label& label = counter.GetObject().GetDown<Label>(Inactive::Include);
    counter.SetActive(true);
    counter.ShowNewData("saved");
    // The message lasts through eleven frames, and the twelfth puts the frame rate back.
    for (int frame = 0; frame < 11; ++frame) App::RunFrame();
    EXPECT_EQ(label.Text(), "saved");
    App::RunFrame();
    EXPECT_THAT(label.Text(), testing::EndsWith(")"));
}

TEST_F(DeveloperTools, ChestReportsAndLoggerLinesAreWrittenOnlyWithTheSwitch) {
    Start(false);
    std::vector<std::string> lines;
    Owner listener;
    LogWritten().Subscribe(listener, [&](const LogLine& line) { lines.emplace_back(line.Text); });
    auto& generator = Services::Get<RollRewardGeneratorService>();
    // One slot with one weighted rarity, so every roll yields a weapon and the drop report must
    // read 100.
    RollChestRewardConfig chest{"", {{0, {}, {{{{WeightedRarity{Rarity::Common, 1}}}}}}}};
    generator.SetConfig(chest, 0);
    const auto& logger = Services::Get<LoggerFactory>().Create<RewardsTester>();
    auto write = [&] {
        logger.Log(LogLevel::Verbose, "too fine");
        logger.Log(Color{1, 0, 0, 1}, "red");
        generator.RollIndex(0, 0);
        generator.GeneratePossibleRewards();
    };
    write();
    EXPECT_THAT(lines, testing::IsEmpty());
    // The same logger and generator start to write without a new boot, so the switch is read at
    // the time of writing and not when they are made.
    DeveloperSwitch::SetOn(true);
    write();
    // Stops the test before the first three lines are indexed. The verbose line is missing even
    // with the switch on, which makes the red one the first.
    ASSERT_GE(lines.size(), 3u);
    EXPECT_THAT(lines[0], testing::StartsWith("<color=#FF0000"));
    EXPECT_THAT(lines[1], testing::HasSubstr("Slot 0: roll chance"));
    EXPECT_THAT(lines[2], testing::HasSubstr("WeapDropChance:100"));
}

} // namespace
