/*
 * Passes the component types of the HUD's counters, fly-ins and bars to AddKinds, with Component
 * as the first type argument. Some share a header: LevelUpAnimationEvent comes with ExperienceBar,
 * and UIBurstFlyIn and UIFlyInItem come with UIFlyInWidget.
 */
#include "hud/feedback/Kinds.h"

#include "hud/feedback/ExperienceBar.h"
#include "hud/feedback/UIFlyInWidget.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "hud/feedback/UIResourceFeedback.h"
#include "hud/feedback/UIRewardItem.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddHudFeedbackKinds() {
    AddKinds<Component, ExperienceBar, LevelUpAnimationEvent, RespectBar, UIPlayerLevelBar, UIPlayerProgressionPanel>();
    AddKinds<Component, ResourceDisplay, ResourceFeedback, UIResourceCounter, UIResourceCountersPanel, UIResourceFeedback>();
    AddKinds<Component, UIBurstFlyIn, UIFlyInItem, UIFlyInWidget, UIRewardItem>();
}

} // namespace Vantor
