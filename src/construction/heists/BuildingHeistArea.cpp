/*
 * Leads the player through heist areas in two layers. BuildingHeistAreaPresenter checks each frame
 * whether the player is in an area's checker zone, and runs one routine for the stay, which owns a
 * BuildingHeistNavigationPresenter. That one reduces the player's whereabouts to a small state and
 * swaps its pointers or icons when the state changes. The checker zone starts and ends guidance,
 * while the bounds of the area decide which buildings belong to it.
 */
#include "construction/heists/BuildingHeistArea.h"

#include "cameras/buildings/BuildingService.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "construction/heists/HeistService.h"
#include "hud/minimap/MinimapIcon.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "player/hub/PlayerService.h"
#include "units/character/Player.h"
#include "world/buildings/DoorEntrance.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

static Vector3 BurglarPosition() { return Services::Get<PlayerService>().Player().Position(); }

bool BuildingHeistArea::Contains(Vector3 point) const {
    // In local space the anchor's position and rotation drop out, and height is ignored: (0.5, 9,
    // -0.2) is inside, (0.6, 0, 0) is not.
    Vector3 local = _boundsAnchor->PointToLocal(point);
    return std::abs(local.x) <= 0.5f && std::abs(local.z) <= 0.5f;
}

void BuildingHeistArea::SetMinimapAreaActiveIfPossible(bool isActive) {
    if (_minimapAreaDefault) _minimapAreaDefault->SetActive(!isActive);
    if (_minimapAreaQuest) _minimapAreaQuest->SetActive(isActive);
}

// Guidance within an area

void BuildingHeistNavigationPresenter::Stop() {
    StopRoutines();
    RemoveNavigation();
}

auto BuildingHeistNavigationPresenter::CalculateState() const -> State {
    Building* building = Services::Get<PlayerService>().BuildingWithPlayer();
    // Being in a building wins over being in the area, so three cases remain: in a building,
    // outdoors within the bounds, or outside them.
    return {!building && _heistArea->Contains(BurglarPosition()), building};
}

Routine BuildingHeistNavigationPresenter::RunRoutine() {
    _state = CalculateState();
    AddNavigation();
    for (;;) {
        co_await NextFrame();
        if (State next = CalculateState(); next != _state) {
            // Removal reads the old state to know whose objects to stop pointing at, so it must
            // run before the new state is stored.
            RemoveNavigation();
            _state = next;
            AddNavigation();
        } else if (_state.IsInsideHeistArea) {
            // Loot can run out or come back while the player stands still, so the marks are
            // checked again every frame.
            RefreshBuildingEntrancePointers();
        }
    }
}

void BuildingHeistNavigationPresenter::AddNavigation() {
    if (_minimapIconPrefab) return; // the refresh places the icons
    if (_state.BuildingWithPlayer)
        return Services::Get<BuildingObjectsService>().SetBuildingObjectsPointed(*_state.BuildingWithPlayer, true);
    if (_state.IsInsideHeistArea) return RefreshBuildingEntrancePointers();
    _areaPointerView =
        _navigationService->InstantiateBigAreaPointer(_navigationLayer, NavigationType::QuestLine, _heistArea->GetObject().Position());
    _navigationService->AddTarget(
        _navigationLayer, _areaPointerView->GetObject(), NavigationType::QuestLine, NavigationPointConfig::CreateInvisible(), false, true);
}

void BuildingHeistNavigationPresenter::RemoveNavigation() {
    // Unmark ignores buildings without marks, so the whole list can be passed.
    for (const auto& building : Services::Get<BuildingService>().Buildings()) Unmark(*building);
    if (_state.BuildingWithPlayer) Services::Get<BuildingObjectsService>().SetBuildingObjectsPointed(*_state.BuildingWithPlayer, false);
    if (_areaPointerView) RemovePointer(*std::exchange(_areaPointerView, nullptr));
}

void BuildingHeistNavigationPresenter::RefreshBuildingEntrancePointers() {
    for (const auto& building : Services::Get<BuildingService>().Buildings()) {
        // Skipped buildings are not marked here, so they need no Unmark either.
        if (!_heistArea->Contains(building->GetObject().Position())) continue;
        // A closed building may still hold objects, but it counts as empty until its countdown
        // ends.
        bool hasLoot = Services::Get<BuildingObjectsService>().DoesBuildingHaveSpawnedObjects(*building) &&
                       !Services::Get<BuildingLockService>().IsBuildingRespawningObjects(*building);
        hasLoot ? Mark(*building) : Unmark(*building);
    }
}

// Two metres in front of the door.
static Vector3 GetPointerWorldPoint(const DoorEntrance& entrance) {
    return entrance.DoorCenter()->Position() + entrance.DoorCenter()->Forward() * 2;
}

void BuildingHeistNavigationPresenter::Mark(Building& building) {
    // The refresh calls this every frame; without the check each frame would add another set of
    // pointers.
    if (_minimapIcons.Contains(building) || _entrancePointerViews.Contains(building)) return;
    if (_minimapIconPrefab) {
        // The minimap gets one icon per building, at its first entrance, whereas pointers go to
        // every door.
        _minimapIcons[building] = Clone(*_minimapIconPrefab, Pose{GetPointerWorldPoint(*building.Entrances().at(0))});
        return;
    }
    for (const Ref<DoorEntrance>& entrance : building.Entrances()) {
        auto& pointer =
            _navigationService->InstantiateObjectPointer(_navigationLayer, NavigationType::QuestLine, GetPointerWorldPoint(*entrance));
        _navigationService->AddTarget(
            _navigationLayer, pointer.GetObject(), NavigationType::QuestLine, NavigationPointConfig::CreateVisible(true), true, true);
        _entrancePointerViews[building].emplace_back(pointer);
    }
}

void BuildingHeistNavigationPresenter::Unmark(Building& building) {
    // Take also drops the entry, so that Mark can place a new icon later.
    if (_minimapIcons.Contains(building)) _minimapIcons.Take(building)->GetObject().Destroy();
    if (!_entrancePointerViews.Contains(building)) return;
    for (const auto& pointer : _entrancePointerViews.Take(building)) RemovePointer(*pointer);
}

void BuildingHeistNavigationPresenter::RemovePointer(NavigationPointerView& pointer) {
    // The target is the pointer's own object, so it is deregistered before that object is
    // destroyed.
    _navigationService->RemoveTarget(_navigationLayer, pointer.GetObject());
    _navigationService->HideAndDestroyPointer(pointer);
}

// The areas on the minimap

void BuildingHeistAreaPresenter::OnPlayStarted() {
    _heistAreas = FindAllPlaced<BuildingHeistArea>();
    _minimapIconPrefab = Content::Only<BuildingHeistConfig>().MinimapIconPrefab;
    _navigationLayer = Services::Get<NavigationService>().CreateLayer("BuildingHeistAreaPresenter");
}

void BuildingHeistAreaPresenter::OnUpdate() {
    // Read once, so that all areas in this pass are judged alike even though InAreaRoutine changes
    // the count. While the player is in one area, the icons of the others are hidden too.
    bool wasInArea = IsInArea();
    for (BuildingHeistArea* area : _heistAreas) {
        AreaChecker* checker = area->TryGetAreaChecker();
        if (!checker) continue;
        if (!wasInArea && checker->Contains(BurglarPosition()))
            StartRoutine(InAreaRoutine(area));
        else
            SetIconShowing(*area, !wasInArea);
    }
}

void BuildingHeistAreaPresenter::SetIconShowing(BuildingHeistArea& area, bool isShowing) {
    // Called every frame, so it acts on a change only. Without a template there are no icons at
    // all.
    if (_minimapIcons.Contains(area) == isShowing || !_minimapIconPrefab) return;
    if (isShowing)
        _minimapIcons[area] = Clone(*_minimapIconPrefab, Pose{area.TryGetAreaChecker()->GetObject().Position()});
    else
        _minimapIcons.Take(area)->GetObject().Destroy();
}

// The area is passed by value because the coroutine keeps its own copy across the waits. The
// raised count stops OnUpdate from starting a second routine until this one ends.
Routine BuildingHeistAreaPresenter::InAreaRoutine(Ref<BuildingHeistArea> area) {
    ++_areasWithPlayer;
    SetIconShowing(*area, false);
    auto guidance = Make<BuildingHeistNavigationPresenter>(*area, _minimapIconPrefab, *_navigationLayer);
    guidance->Run();
    while (area->TryGetAreaChecker()->Contains(BurglarPosition())) co_await NextFrame();
    guidance->Stop();
    SetIconShowing(*area, true);
    --_areasWithPlayer;
}

} // namespace Vantor
