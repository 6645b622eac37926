/*
 * Adds and removes the minimap icons of activities, holding at most one for each. SetIconShowing
 * makes or destroys an icon, and Enter and Exit call it as the player crosses an area's bounds.
 * While an activity is remembered as entered, requests for its icon are ignored, so the order of
 * steps in Enter and Exit matters.
 */
#include "bandits/battle_areas/BattleAreaActivityMinimapIconsPresenter.h"

#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "hud/minimap/GangAssets.h"
#include "hud/minimap/MinimapIcon.h"
#include "platform/content/Content.h"

namespace Vantor {

void BattleAreaActivityMinimapIconsPresenter::SetIconShowing(BattleAreaActivityHandle activityHandle, bool isShowing) {
    // The last test skips a request that is already fulfilled, so Take below finds its icon and
    // Add meets no duplicate.
    if (!_isEnabled || activityHandle == _enteredActivity || isShowing == _minimapIcons.Contains(activityHandle)) return;
    if (!isShowing)
        _minimapIcons.Take(activityHandle)->GetObject().Destroy();
    else if (MinimapIcon* icon = TryInstantiateMinimapIcon(activityHandle))
        _minimapIcons.Add(activityHandle, icon);
}

MinimapIcon* BattleAreaActivityMinimapIconsPresenter::TryInstantiateMinimapIcon(BattleAreaActivityHandle activityHandle) {
    auto& data = Services::Get<BattleAreaActivityDataService>();
    GangType gang = data.GetGangType(activityHandle);
    std::optional<Vector3> position = data.TryGetNavigationPointerPosition(activityHandle);
    // Without an icon nothing is stored, so a later request tries again.
    if (gang == GangType::None || !position) return nullptr;
    std::optional<const MinimapIcon*> prefab = Content::Only<GangAssets>().GangBindings.Get(gang).AreaMinimapIconPrefab;
    return prefab ? &Clone(**prefab, Pose{*position}) : nullptr;
}

void BattleAreaActivityMinimapIconsPresenter::SetIconsBouncing(bool isBouncing) {
    for (const auto& [activity, icon] : _minimapIcons) icon->SetBouncing(isBouncing);
}

void BattleAreaActivityMinimapIconsPresenter::Enter(BattleArea& area) {
    if (!_isEnabled) return;
    BattleAreaActivityHandle activity = Services::Get<SceneBattleAreaActivities>().GetActivityHandle(area);
    // Must precede the assignment, because SetIconShowing ignores the entered activity and the
    // icon would stay.
    SetIconShowing(activity, false);
    _enteredActivity = activity;
}

void BattleAreaActivityMinimapIconsPresenter::Exit(BattleArea& area) {
    if (!_isEnabled) return;
    // Cleared first, or the call below would be ignored.
    _enteredActivity = {};
    SetIconShowing(Services::Get<SceneBattleAreaActivities>().GetActivityHandle(area), true);
}

} // namespace Vantor
