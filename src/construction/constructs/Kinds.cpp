/*
 * Registers the types that constructs and their orders need, grouped by base: scene components,
 * then the overhead cards and their parts, which are components too, and finally the content types
 * that hold assets and configs.
 */
#include "construction/constructs/Kinds.h"

#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/constructs/UIConstructionOverhead.h"
#include "construction/constructs/UIRewardPileOverhead.h"
#include "construction/constructs/WorkbenchView.h"
#include "construction/orders/OrderOverheads.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

// The first type argument is the base for the rest of the list, so a content type needs a separate
// call from the components.
void AddConstructKinds() {
    AddKinds<Component, ConstructSpawnPoint, HaulingConstructionView, HaulingViewAnimationElement, StashView, WorkbenchConstructAnimation,
        WorkbenchView>();
    AddKinds<Component, UIConstructionOverhead, UIConstructionResourcePutView, UIConstructionTimer, UIConverterWorkbenchOverhead,
        UIGeneratorWorkbenchOverhead, UIProduceWorkbenchOverhead, UIRequiredResourceItem, UIRequiredSkill, UIRewardPileOverhead,
        UIStashWorkbenchOverhead, UIUpgradeWorkbenchOverhead>();
    AddKinds<Content, ConstructAssets, ConstructConfigs>();
}

} // namespace Vantor
