/*
 * Switches the parts of a battle area on and off: camera direction areas, walls, outlines, chest,
 * door and enter effect. Init collects the direction areas and brings the outlines, walls and
 * chest to their off state, so it has to run before the other switches mean anything. Most
 * switches act at once, but hiding an open chest waits until it has closed.
 */
#include "bandits/battle_areas/BattleArea.h"

#include "cameras/scripted/DirectionArea.h"
#include "core/services/Delay.h"
#include "core/utility/TransformExtensions.h"
#include "world/buildings/DoorEntrance.h"
#include "world/props/LootChestView.h"

namespace Vantor {

static void SetAllActive(const std::vector<Ref<Object>>& objects, bool isActive) {
    for (const Ref<Object>& object : objects) object->SetActive(isActive);
}

void BattleArea::Init() {
    // Cleared first, so that a second Init doesn't list the same areas twice.
    _directionAreas.clear();
    // Inactive objects are included, or areas that start switched off would never be controlled.
    GetObject().FindAllDown(_directionAreas, Inactive::Include);
    SetDirectionAreaActive(false);
    for (const NavigationBinding& binding : _navigationBindings) {
        SetAllActive(binding.GameplayBoundsViews, false);
        SetAllActive(binding.MinimapBoundsViews, false);
    }
    SetWallsActive(false);
    SetChestActive(false);
}

bool BattleArea::IsPointInsideBounds(Vector3 point) const {
    // The checkers form a union: one that contains the point is enough, and with no checkers the
    // answer is false.
    return std::ranges::any_of(_areaCheckers, [&](const Ref<AreaChecker>& checker) { return checker->Contains(point); });
}

std::optional<Vector3> BattleArea::TryGetNavigationPointerPosition() const {
    return _navigationPointerAnchor ? std::optional(_navigationPointerAnchor->Position()) : std::nullopt;
}

LootChestView* BattleArea::LootChestView() const { return _chestView.Get(); }

void BattleArea::SetDirectionAreaActive(bool isActive) {
    for (const Ref<DirectionArea>& area : _directionAreas) area->Active = isActive;
}

void BattleArea::SetWallsActive(bool isActive) { SetAllActive(_colliderWalls, isActive); }

void BattleArea::SetGameplayBoundsViewsActive(NavigationType navigationType, bool isActive) {
    // Several bindings may share a type, so the loop doesn't stop at the first match.
    for (const NavigationBinding& binding : _navigationBindings)
        if (binding.NavigationType == navigationType) SetAllActive(binding.GameplayBoundsViews, isActive);
}

void BattleArea::SetMinimapBoundsViewsActive(NavigationType navigationType, bool isActive) {
    for (const NavigationBinding& binding : _navigationBindings)
        if (binding.NavigationType == navigationType) SetAllActive(binding.MinimapBoundsViews, isActive);
}

void BattleArea::SetChestActive(bool isActive) {
    if (!_chestView) return;
    // Drops a hiding that still waits. Otherwise a chest shown again would vanish when the old
    // wait ends.
    _chestHiding.Stop();
    if (isActive) _chestView->Init();
    // Showing, or hiding a closed chest, needs no wait and ends here.
    if (isActive || !_chestView->IsOpen()) return _chestView->SetActive(isActive);
    // The quest may end while the chest still throws its loot out.
    auto hasClosed = [this] { return !_chestView->IsOpen(); };
    _chestHiding = Services::Get<Delay>().WaitUntil(*this, hasClosed, [this] { _chestView->SetActive(false); });
}

void BattleArea::TrySetDoorEntranceOpened(bool isOpened) {
    if (_doorEntrance) _doorEntrance->SetOpenedAnimatedIfUnblocked(isOpened);
}

void BattleArea::SetEnterFxLooping(bool isLooping) {
    if (!_enterFx) return;
    // Sets the flag on the effects below too, since a child that kept looping would go on after
    // the others had ended.
    for (ParticleEffect* effect : AllBelow<ParticleEffect>(*_enterFx)) effect->Loops = isLooping;
    if (isLooping) _enterFx->Play();
}

} // namespace Vantor
