/*
 * Clones the shop's icon onto the level's shop anchor, either at the start, if a
 * ChangeClothesConfig step is already done, or when ShowShopMinimap is called later.
 */
#include "hud/minimap/MinimapPresenter.h"

#include "hud/minimap/MinimapConfig.h"
#include "hud/minimap/MinimapIcon.h"
#include "platform/content/Content.h"
#include "platform/scene/Scenes.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

void MinimapPresenter::OnStart() {
    std::vector<ShopMinimapAnchor*> anchors;
    Scenes::FindAll(anchors, Inactive::Include);
    if (!anchors.empty()) _shopAnchor = anchors.front()->GetObject();
    if (Services::Get<QuestLineStateService>().IsAnyDone<ChangeClothesConfig>()) ShowShopMinimap();
}

void MinimapPresenter::ShowShopMinimap() {
    // Without an anchor nothing happens, and repeated calls keep the first icon.
    if (_shopAnchor && !_shopIcon) _shopIcon = Clone(*Content::Only<MinimapConfig>().ShopMinimapIcon, _shopAnchor.Get()).GetObject();
}

} // namespace Vantor
