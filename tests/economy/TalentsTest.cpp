/*
 * Checks two views of progress on a live UI: how far the talent track is filled, and how the
 * display of a combat power change behaves when another change interrupts it.
 */
#include "economy/progression/UICombatPowerIncreaseView.h"
#include "economy/talents/UITalentsScreenView.h"
#include "ui/root/UISystem.h"

#include "support/GameUiStage.h"

namespace Vantor {
namespace {

class TalentViewsTest : public GameUiStage {};

TEST_F(TalentViewsTest, TheFillEndsHalfAGapPastItsCell) {
    WakeUi();
    auto& screen = UISystem::Get<UITalentsScreenView>();
    screen.Initialize();
    float start = screen.GetTargetFill(-1);
    EXPECT_EQ(screen.GetTargetFill(0), start) << "an empty track";
    float small = Rectangle::Of(screen.CreateElement(TalentType::Small)).Size().y;
    const Rectangle& big = Rectangle::Of(screen.CreateElement(TalentType::Big));
    EXPECT_GT(screen.GetTargetFill(0), small);
    // One fill ends half a gap before the big cell and the other half a gap after it, so their
    // average is its middle. With a middle at 400, a height of 200 and gaps of 20, they are 290
    // and 510.
    EXPECT_FLOAT_EQ((screen.GetTargetFill(0) + screen.GetTargetFill(1)) / 2, big.AnchoredPosition().y);
    EXPECT_EQ(screen.GetTargetFill(99), screen.GetTargetFill(1));
}

TEST_F(TalentViewsTest, ASecondChangeOfPowerTakesOverFromTheFirst) {
    WakeUi();
    auto& view = UISystem::Get<UICombatPowerIncreaseView>();
    auto text = [&](const char* name) { return view.GetObject().FindChild(name)->Get<Label>().Text(); };
    Owner window;
    view.SetState(40);
    window.StartRoutine(view.TransitToNewStateRoutine(40));
    EXPECT_FALSE(view.IsActiveSelf());
    window.StartRoutine(view.TransitToNewStateRoutine(37));
    EXPECT_EQ(text("combatPowerChange"), "-3");
    Run(1);
    // The difference counts from 37, the target of the interrupted change: 45 - 37 = 8. At 1.3
    // seconds the view must still be open, though the first change would have closed it by then.
    window.StartRoutine(view.TransitToNewStateRoutine(45));
    EXPECT_EQ(text("combatPowerChange"), "+8");
    Run(1.3f);
    EXPECT_TRUE(view.IsActiveSelf());
    EXPECT_EQ(text("combatPowerLabel"), "45");
    Run(0.5f);
    EXPECT_FALSE(view.IsActiveSelf());
}

} // namespace
} // namespace Vantor
