/*
 * Plays through the weapon slots: emptying magazines, clicking and holding slot buttons, and
 * leaving and entering the combat area. Arm fills the slots, after which each test compares the
 * selected slot, its ammunition and the panel's states. Reloads take time, so the moments at which
 * a test looks are chosen just before or after one should end.
 */
#include "player/tools/PlayerRangedAttackerTool.h"
#include "ui/root/UISystem.h"

#include "support/RangeStage.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

class WeaponSlotsTest : public RangeStage {
protected:
    using State = UIWeaponPanel::State;

    void SetUp() override {
        RangeStage::SetUp();
        // Has to follow the base set-up, which prepares the stage the panel belongs to.
        Panel().SetInteractable(true);
    }

    static UIWeaponPanel& Panel() { return UISystem::Get<UIWeaponPanel>(); }

    static UIButton& ButtonOf(int slot) { return Panel().Slot(slot).GetObject().GetDown<UIButton>(Inactive::Skip); }

    static std::vector<State> States() {
        return {Panel().Slot(0).CurrentState(), Panel().Slot(1).CurrentState(), Panel().Slot(2).CurrentState()};
    }

    static void EmptyMagazine() {
        // Spends exactly what is left, then gives the game a frame to react to the empty gun.
        Weapons().SpendAmmo(Weapons().SelectedAmmo());
        App::RunFrame();
    }
};

TEST_F(WeaponSlotsTest, AnEmptyGunReloadsWhileTheNextOneTakesOver) {
    Arm({Gun("pistol"), Gun("smg")});
    Weapons().SpendAmmo(13);
    EXPECT_EQ(Weapons().SelectedAmmo(), 12);
    EmptyMagazine();
    EXPECT_TRUE(Weapons().IsWeaponSelected("weapon_smg"));
    EXPECT_THAT(States(), ElementsAre(State::Reloading, State::Chosen, State::NoWeapon));
    // Neither a reloading slot nor an empty one may take the selection, so it stays on the second
    // gun.
    ButtonOf(0).FakeClick();
    ButtonOf(2).FakeClick();
    EXPECT_EQ(Weapons().SelectedSlotIndex(), 1);

    RunTo(1);
    EmptyMagazine(); // no other gun is ready
    // The first gun was emptied at about 0 and is back between 1.9 and 2.1. Until then the second
    // stays chosen although it is reloading too; afterwards the first takes over. By 3.2 the
    // second is full again and can be clicked.
    RunTo(1.9f);
    EXPECT_THAT(States(), ElementsAre(State::Reloading, State::ChosenReloading, State::NoWeapon));
    RunTo(2.1f);
    EXPECT_THAT(States(), ElementsAre(State::Chosen, State::Reloading, State::NoWeapon));
    RunTo(3.2f);
    ButtonOf(1).FakeClick();
    EXPECT_THAT(States(), ElementsAre(State::Active, State::Chosen, State::NoWeapon));
    EXPECT_EQ(Weapons().SelectedAmmo(), 24);
}

TEST_F(WeaponSlotsTest, HoldingASlotReloadsItEarly) {
    Arm({Gun("pistol")});
    int holds = 0;
    Panel().Held.Subscribe(Me(), [&] { ++holds; });
    // One missing round leaves something to reload. The finger stays down throughout, yet the hold
    // is reported only once.
    Weapons().SpendAmmo(1);
    PointerEvent finger;
    ButtonOf(0).OnPointer(PointerDown, finger);
    Run(0.4f);
    EXPECT_FALSE(Weapons().IsSelectedWeaponReloading());
    Run(1);
    EXPECT_TRUE(Weapons().IsSelectedWeaponReloading());
    EXPECT_EQ(holds, 1);
}

TEST_F(WeaponSlotsTest, LeavingAFightInMidReloadFillsTheGunAndItFiresAgain) {
    Arm({Gun("rifle")});
    int magazine = Weapons().SelectedAmmo();
    EmptyMagazine();
    SetAreaActive(false);
    // The magazine is full by now although its reload was cut short by leaving.
    Run(1.2f);
    EXPECT_FALSE(Panel().IsUnsquished());
    EXPECT_EQ(Weapons().SelectedAmmo(), magazine);

    SetAreaActive(true);
    AddDummy({0, 0, 5});
    Run(3);
    EXPECT_THAT(Hits, Not(IsEmpty()));
    int left = Weapons().SelectedAmmo();
    ASSERT_LT(left, magazine);

    SetAreaActive(false); // stepping out for a moment fills nothing
    // Disabling keeps the player from firing during the half second away. After the return it may
    // shoot again, so the count may be lower than before but not higher.
    Undo held = Service().Disable();
    Run(0.5f);
    SetAreaActive(true);
    held.Now();
    Run(0.9f);
    EXPECT_LE(Weapons().SelectedAmmo(), left);
}

TEST_F(WeaponSlotsTest, TheSelectionSkipsEmptySlotsAndWeaponsThatNoLongerExist) {
    Arm({Gun("of_an_old_version"), Gun("smg", Rarity::Rare), Gun("pistol")});
    EXPECT_EQ(Weapons().SelectedSlotIndex(), 1);
    // The unknown weapon is passed over for selection, but its entry stays in the inventory.
    EXPECT_TRUE(Inventory().EquippedWeapons[0].Exists);
    EXPECT_EQ(Weapons().GetWeaponRespect(), 11);
    Arm({});
    EXPECT_EQ(Weapons().SelectedSlotIndex(), -1);
    EXPECT_FALSE(Service().RangedAttacker().HasWeapon());
}

TEST_F(WeaponSlotsTest, TheHintPointsAtTheSecondGunUntilItIsChosen) {
    Arm({Gun("pistol"), Gun("smg")});
    Weapons().TryEnableWeaponPanelTutorial();
    ButtonOf(0).FakeClick();
    EXPECT_TRUE(Panel().InTutorial());
    ButtonOf(1).FakeClick();
    // Asking again after the second gun was chosen must not bring the hint back.
    Weapons().TryEnableWeaponPanelTutorial();
    EXPECT_FALSE(Panel().InTutorial());
}

} // namespace
