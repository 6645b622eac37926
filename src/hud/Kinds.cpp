/*
 * Registers the HUD's components and content records, and adds the HUD services of a level.
 * AddHudKinds also calls the registrations for the announcers and for the feedback widgets, so a
 * single call covers them too. AddHudServices puts its services into the makers that it is given,
 * and reads the level setup for one decision, whether the level is a dungeon.
 */
#include "hud/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "hud/announcers/DungeonViews.h"
#include "hud/announcers/Kinds.h"
#include "hud/announcers/UIDistrictPresenter.h"
#include "hud/banners/ScreenFrames.h"
#include "hud/banners/UIDefeatView.h"
#include "hud/banners/UIDialogWindow.h"
#include "hud/banners/UIHeistWarning.h"
#include "hud/buttons/SmallButtons.h"
#include "hud/buttons/UICityIcon.h"
#include "hud/buttons/UIDailyQuestsButton.h"
#include "hud/buttons/UIGameMenuPanel.h"
#include "hud/buttons/UIInventoryBat.h"
#include "hud/buttons/UISettingsButton.h"
#include "hud/buttons/UITalentButton.h"
#include "hud/controls/UIClickableZoneJoystick.h"
#include "hud/controls/UIJoystick.h"
#include "hud/controls/UIKeyFocus.h"
#include "hud/controls/UIWeaponPanel.h"
#include "hud/feedback/Kinds.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/ResourceCounters.h"
#include "hud/feedback/StatusBar.h"
#include "hud/feedback/UIScreenspaceWarningPanel.h"
#include "hud/input/RawInput.h"
#include "hud/minimap/GangAssets.h"
#include "hud/minimap/MinimapConfig.h"
#include "hud/minimap/MinimapIcon.h"
#include "hud/minimap/MinimapPresenter.h"
#include "hud/minimap/MinimapService.h"
#include "hud/minimap/UIMinimap.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/transport/TransportButtons.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "hud/tutorials/TapTutorial.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

// The first type in each list is the base that the others are registered under, so a new widget
// belongs in a Component list and a new asset record in a Content list.
void AddHudKinds() {
    AddKinds<Component, UICityIcon, UIGameMenuPanel, UIInventoryBat, UIPanelButton, UIPlayButton, UISkipButton, UpdateTextPosition>();
    // This call does not cover everything in announcers/: the two dungeon views and
    // UIDistrictPresenter are listed directly in this method.
    AddAnnouncerKinds();
    AddKinds<Component, UIBuildingEnterButton, UITransportEnterButton, UITransportSpawnButton>();
    AddKinds<Component, MinimapIcon, ShopMinimapAnchor, UIMinimapPoliceOverpaint>();
    AddKinds<Content, GangAssets, MinimapConfig>();
    AddKinds<Component, UIDailyQuestsButton, UISettingsButton, UITalentButton, UIDialogWindow>();
    AddKinds<Component, UIDungeonCompleteAnnouncer, UIDungeonOverhead, UIPlayerProgressionPanelCounter, UIResourceItem>();
    AddKinds<Content, RawInputConfig, ResourceAssets>();
    // RawInput is a service, added in AddHudServices, so it is described on its own and not put in
    // a Component or Content list.
    Described<RawInput>(); // so that scripts can read its facts
    AddHudFeedbackKinds();
    AddKinds<Component, StatusBar, UICinematicBands, UIDefeatView, UIHeistWarning, UIMinimap, UIScreenspacePoliceChase>();
    AddKinds<Component, UIClickableZoneJoystick, UIDistrictPresenter, UIJoystick, UIJoystickZone, UIKeyFocus, UIScreenspaceWarningPanel>();
    AddKinds<Component, UIWeaponPanel, UIWeaponPanelElement>();
    AddKinds<Component, UIBlockerTutorial, UICarMovementTutorial, UICarTurnTutorial, UIPlayerMovementTutorial, UIReleaseToShootTutorial,
        UIRotateCameraTutorial, UITapTutorial>();
}

void AddHudServices(ServiceMakers& makers, const LevelSetup& level) {
    // A dungeon has no MinimapPresenter, and the makers are told so through Omit. MinimapService
    // is added for both sorts of level, so the presence of the service does not mean that there is
    // a presenter.
    level.IsDungeon ? makers.Omit<MinimapPresenter>() : makers.Add<MinimapPresenter>();
    makers.Add<RawInput>();
    makers.Add<ProgressionPanelPresenter>();
    makers.Add<MinimapService>();
    makers.Add<HudVisibilitySwitcher>();
}

} // namespace Vantor
