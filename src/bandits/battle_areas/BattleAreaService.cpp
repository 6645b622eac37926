/*
 * Remembers by handle which areas are active and which outlines are on, apart from the loaded
 * BattleArea objects. The setters record the wish first and pass it on if the area is loaded, and
 * AddScene applies the recorded wishes to areas that arrive later. Every update compares the
 * player's position with the loaded active areas and tells the handlers about a change.
 */
#include "bandits/battle_areas/BattleAreaService.h"

#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "core/utility/CollectionExtensions.h"
#include "units/character/Player.h"

namespace Vantor {

void BattleAreaService::OnPlayerCreated(Player& player) { _player = player.GetObject(); }

void BattleAreaService::AddScene(Scene scene) {
    auto& activities = Services::Get<SceneBattleAreaActivities>();
    for (BattleArea* area : scene.Components<BattleArea>(Inactive::Include)) {
        if (!activities.HasBattleAreaActivity(*area)) continue;
        BattleAreaHandle handle = activities.GetAreaHandle(*area);
        _areas[handle] = area;
        area->Init();
        // Looking up a handle without recorded types creates an empty set, so nothing is switched
        // on for it.
        for (NavigationType type : _gameplayBoundsViewNavigationTypes[handle]) area->SetGameplayBoundsViewsActive(type, true);
        for (NavigationType type : _minimapBoundsViewNavigationTypes[handle]) area->SetMinimapBoundsViewsActive(type, true);
        bool isActive = _activeAreaHandles.Contains(handle);
        area->SetDirectionAreaActive(isActive);
        area->SetChestActive(isActive);
    }
}

void BattleAreaService::OnUpdate() {
    if (_player) RefreshEnteredActiveArea(_player->Position());
}

// The first match in the map's order wins where active areas overlap. An area that is switched off
// under the player no longer matches, so the next update reports it as left.
void BattleAreaService::RefreshEnteredActiveArea(Vector3 playerPosition) {
    BattleArea* found = nullptr;
    for (const auto& [handle, area] : _areas) {
        if (!_activeAreaHandles.Contains(handle) || !area->IsPointInsideBounds(playerPosition)) continue;
        found = area.Get();
        break;
    }
    if (found == EnteredActiveArea()) return;
    // The field is emptied before Exit and set before Enter, so a handler that asks for
    // EnteredActiveArea sees the new state. Going straight from one area to another gives Exit and
    // then Enter in the same update.
    if (Ref<BattleArea> left = std::exchange(_enteredActiveArea, nullptr)) Notify(&IBattleAreaHandler::Exit, *left);
    _enteredActiveArea = found;
    if (found) Notify(&IBattleAreaHandler::Enter, *found);
}

// Walks a copy, so that a handler may add or remove handlers.
void BattleAreaService::Notify(void (IBattleAreaHandler::*change)(BattleArea&), BattleArea& area) {
    // Drops the handlers that are gone. The loop tests each one again, because a handler may
    // destroy another during the walk.
    std::erase(_areaHandlers, nullptr);
    for (auto handlers = _areaHandlers; const Ref<IBattleAreaHandler>& handler : handlers)
        if (handler) ((*handler).*change)(area);
}

void BattleAreaService::RemoveBattleAreaHandler(IBattleAreaHandler& handler) { RemoveFirst(_areaHandlers, Ref(handler)); }

void BattleAreaService::SetActive(NavigationType navigationType, BattleAreaHandle areaHandle, bool isActive) {
    SetContained(_activeAreaHandles, areaHandle, isActive);
    SetBoundsViewsActive(areaHandle, navigationType, isActive);
    if (BattleArea* area = FindArea(areaHandle)) area->SetChestActive(isActive);
}

void BattleAreaService::SetBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive) {
    SetGameplayBoundsViewsActive(areaHandle, navigationType, isActive);
    SetMinimapBoundsViewsActive(areaHandle, navigationType, isActive);
    // The direction area has one switch for all navigation types, so the latest call decides.
    if (BattleArea* area = FindArea(areaHandle)) area->SetDirectionAreaActive(isActive);
}

void BattleAreaService::SetGameplayBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive) {
    // Each type is recorded on its own, so switching one off leaves the others' outlines in place.
    SetContained(_gameplayBoundsViewNavigationTypes[areaHandle], navigationType, isActive);
    if (BattleArea* area = FindArea(areaHandle)) area->SetGameplayBoundsViewsActive(navigationType, isActive);
}

void BattleAreaService::SetMinimapBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive) {
    SetContained(_minimapBoundsViewNavigationTypes[areaHandle], navigationType, isActive);
    if (BattleArea* area = FindArea(areaHandle)) area->SetMinimapBoundsViewsActive(navigationType, isActive);
}

void BattleAreaService::SetWallsActive(BattleAreaHandle areaHandle, bool isActive) {
    // Unlike the outlines, the walls are not recorded, so AddScene cannot restore them.
    if (BattleArea* area = FindArea(areaHandle)) area->SetWallsActive(isActive);
}

LootChestView* BattleAreaService::GetLootChestView(BattleAreaHandle areaHandle) const {
    BattleArea* area = FindArea(areaHandle);
    return area ? area->LootChestView() : nullptr;
}

bool BattleAreaService::IsEnteredArea(BattleAreaHandle areaHandle) const {
    BattleArea* area = FindArea(areaHandle);
    // Tests the position at once instead of using the result of the last update, and does not ask
    // whether the area is active.
    return _player && area && area->IsPointInsideBounds(_player->Position());
}

} // namespace Vantor
