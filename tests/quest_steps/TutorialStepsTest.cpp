/*
 * Plays the tutorial steps about upgrading and salvaging, with the saved state edited directly in
 * place of what a player would do in the inventory. A test starts a step, gives the hint at the
 * inventory button time to appear, and compares the step's status with that hint. Opening and
 * closing the bag goes through InventoryService and takes a second each.
 */
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryButton.h"
#include "ui/root/UISystem.h"

#include "support/StepStage.h"

namespace Vantor {
namespace {

class TutorialSteps : public StepStage {
protected:
    static InventoryService& Bag() { return Services::Get<InventoryService>(); }

    static GameState& Saved() { return Services::Get<GameStateService>().GetGameState(); }

    static bool PointsAtBag() { return UISystem::Get<UIInventoryButton>().ShowingTutorial(); }

    static void OpenBag(bool isOpen) {
        isOpen ? Bag().ShowInventory() : Bag().CloseInventory();
        Run(1);
    }
};

TEST_F(TutorialSteps, TheLastUpgradeLessonNeedsAnUpgradeAndAClosedBag) {
    ISegment& step = Start("UpgradeTutorialLastStage UPGRADE");
    Run(1.2f);
    // Looking into the bag without upgrading anything must change neither the status nor the hint.
    OpenBag(true);
    OpenBag(false);
    EXPECT_EQ(step.GetStatus(), QuestStatus::Running);
    EXPECT_TRUE(PointsAtBag());

    OpenBag(true);
    ++Saved().InventoryState.EquippedWeapons[0].Specification.Upgrade;
    EXPECT_FALSE(Completes(step, 1));
    OpenBag(false);
    EXPECT_EQ(step.GetStatus(), QuestStatus::Completed);
    EXPECT_FALSE(PointsAtBag());
}

TEST_F(TutorialSteps, TheFirstUpgradeLessonGivesAnUnarmedPlayerAPistol) {
    for (auto& slot : Saved().InventoryState.EquippedWeapons) slot.Exists = false;
    ISegment& step = Start("UpgradeTutorialFirstStage");
    Run(1.7f);
    EXPECT_TRUE(PointsAtBag());
    OpenBag(true);
    // Stops the test here if no pistol was given, because the lines below read the first slot.
    ASSERT_EQ(Bag().GetEquippedSlots(), 1);
    EXPECT_EQ(Saved().InventoryState.EquippedWeapons[0].Specification.WeaponID, "weapon_pistol");
    EXPECT_EQ(step.GetStatus(), QuestStatus::Running);

    ++Saved().InventoryState.EquippedWeapons[0].Specification.Upgrade;
    // The second start finds the upgrade in the saved state and is completed without a frame in
    // between.
    EXPECT_EQ(Start("UpgradeTutorialFirstStage").GetStatus(), QuestStatus::Completed) << "after quitting here";
}

TEST_F(TutorialSteps, TheSalvageLessonIsGivenOnceAndTakesItsHintBackWhenStopped) {
    EXPECT_EQ(Start("SalvageTutorial").GetStatus(), QuestStatus::Completed);

    // The saved state counts this lesson as done, as the line above has shown; clearing the flag
    // makes it start for real.
    Saved().TutorialsState.IsSalvageCompleted = false;
    ISegment& step = Start("SalvageTutorial");
    Run(1.7f);
    EXPECT_EQ(step.GetStatus(), QuestStatus::Running);
    EXPECT_TRUE(PointsAtBag());
    step.Stop();
    EXPECT_FALSE(PointsAtBag());
}

} // namespace
} // namespace Vantor
