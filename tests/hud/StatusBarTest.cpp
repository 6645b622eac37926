/*
 * Feeds breath and reload progress to the bar above the player and checks when it shows and hides.
 * One bar serves both kinds, so it may leave only when neither has anything to tell.
 */
#include "hud/feedback/StatusBar.h"
#include "core/utility/Fading.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

class StatusBarTest : public PlayerStage {};

TEST_F(StatusBarTest, ComesWhenThereIsSomethingToTell) {
    auto& bar = Me().GetObject().GetDown<StatusBar>(Inactive::Include);
    const auto& fill = bar.GetObject().FindChild("fill")->Get<SpriteRenderer>();
    EXPECT_EQ(Visibility(bar.GetObject()), 1) << "the player takes the first breath";
    Run(3.6f);
    EXPECT_EQ(Visibility(bar.GetObject()), 0);

    using enum StatusType;

    struct {
        StatusType Type;
        float Amount;
        bool IsShown;
    } cases[] = {
        {Air, 0.96f, false}, {Air, 0.94f, true}, {Air, 0.98f, true}, // while it fills again
        {Air, 0.99f, false}, {Reload, 0.03f, false}, {Reload, 0.06f, true}, {Reload, 0.02f, true}, {Reload, 1, false}, {Air, 0.5f, true},
        {Reload, 0.5f, true}, {Reload, 1, true}, // the breath is not full yet
    };

    // The cases build on each other, so their order matters. Air at 0.98 is shown because 0.94
    // brought the bar in, and it goes at 0.99. Reload comes in at 0.06 but stays at 0.02.
    for (const auto& [type, amount, isShown] : cases) {
        bar.ChangeProgress(amount, type);
        Run(0.6f);
        EXPECT_EQ(Visibility(bar.GetObject()), isShown) << amount;
        if (isShown) EXPECT_EQ(fill.Filled, amount);
    }
    EXPECT_THROW(bar.ChangeProgress(1, StatusType(2)), OutOfRange);
    EXPECT_GT(bar.GetObject().Position().y, 2) << "above his head";
}

} // namespace
