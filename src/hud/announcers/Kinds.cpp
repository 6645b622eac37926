/*
 * Registers the components of the announcers and of the overheads under the Component base, with
 * one list for each of the two.
 */
#include "hud/announcers/Kinds.h"

#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/overheads/ActivityWidgets.h"
#include "hud/overheads/OverheadAnimations.h"
#include "hud/overheads/OverheadTextBubble.h"
#include "hud/overheads/RewardOverheads.h"
#include "hud/overheads/UIBossHealthBar.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddAnnouncerKinds() {
    // UIFadingAnnouncer and UITapToCloseAnnouncer, which carry behaviour for other announcers,
    // have no entry here. UIDungeonCompleteAnnouncer has none either, because AddHudKinds
    // registers it.
    AddKinds<Component, UIAnimatorAnnouncer, UIAnnouncerPanel, UIHomeGainedAddonsAnnouncer, UIIconAnnouncer, UILevelUpAnnouncer,
        UIRewardsClaimAnnouncer, UIRewardsClaimAnnouncerItem, UIShopUnlockAnnouncer, UIShopUnlockAnnouncerNew, UISimpleTextAnnouncer,
        UITextAnnouncer, UITitleAnnouncer, UIWeaponSalvageAnnouncer, UIWeaponUpgradeAnnouncer>();
    AddKinds<Component, OverheadPosition, UIBossHealthBar, UIGoldBatOverhead, UIHeistProgressOverhead, UIMotorbikeRewardedOverhead,
        UINoInternetOverhead, UIOverheadScaleFadeElementsAnimation, UIOverheadTransitionAnimation, UIRaceWidget,
        UIResourceCollectableOverhead, UITimerOverhead, UITimerView, UIWeaponCollectableOverhead>();
}

} // namespace Vantor
