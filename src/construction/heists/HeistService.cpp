/*
 * Runs the heists of a level, from laying out the loot to the end of an alarm. TeachRoutine moves
 * the buildings from the tutorial layouts to the normal one as the player completes visits.
 * Meanwhile OnUpdate picks up newly loaded buildings, switches cameras with the doors and starts
 * AlarmRoutine when a camera has the player in view. While that routine runs, OnUpdate does
 * nothing, so the routine itself must tidy up, which it does through ResetHeist. The progress
 * widget follows the player in and out and counts the goods collected in between.
 */
#include "construction/heists/HeistService.h"

#include "cameras/buildings/BuildingService.h"
#include "construction/heists/BuildingLockService.h"
#include "construction/heists/BuildingObjectsService.h"
#include "hud/banners/ScreenFrames.h"
#include "hud/banners/UIHeistWarning.h"
#include "hud/overheads/ActivityWidgets.h"
#include "player/hub/PlayerService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "world/buildings/DoorEntrance.h"

namespace Vantor {

void HeistService::OnPlayerCreated(Player& player) {
    // OnUpdate does nothing until this widget exists.
    _uiHeistProgressOverhead = UISystem::Get<UIOverheadSystem>().Add<UIHeistProgressOverhead>(player.OverheadBubbleAnchor());
    Services::Get<ResourceService>().AmountChanged.Subscribe(*this, &HeistService::OnAmountChange);
    StartRoutine(TeachRoutine());
}

Routine HeistService::TeachRoutine() {
    SetLayout(BuildingObjectLayerType::Tutorial);
    // Returns only after the player has entered a building and left it again, so the wait that
    // follows is for a second visit.
    co_await StartDetectTutorialState();
    while (!_buildingLockService->IsInsideBuilding()) co_await NextFrame();
    co_await SwitchBuildingsToNormalLayout();
}

Routine HeistService::StartDetectTutorialState() {
    while (!_buildingLockService->IsInsideBuilding()) co_await NextFrame();
    co_await ChangeLayoutOutside(BuildingObjectLayerType::TutorialWithCamera);
}

Routine HeistService::SwitchBuildingsToNormalLayout() { return ChangeLayoutOutside(BuildingObjectLayerType::Default); }

// Waits for the player to be outside and for any alarm to end, because the new layout replaces the
// loot that stands in the buildings. ResetHeist comes last and clears the record of active
// cameras, so SwitchCameras can turn on those of the new layout.
Routine HeistService::ChangeLayoutOutside(BuildingObjectLayerType type) {
    while (_buildingLockService->IsInsideBuilding() || IsAlarmed()) co_await NextFrame();
    SetLayout(type);
    ResetHeist();
}

// Buildings load with their level parts, possibly long after the level started.
void HeistService::CollectBuildings() {
    const auto& buildings = Services::Get<BuildingService>().Buildings();
    // Counts all buildings and not just those for heists, because OnUpdate compares it with the
    // size of the same full list to notice new ones.
    _knownBuildings = buildings.size();
    for (const auto& building : buildings)
        if (building->State() == BuildingState::AvailableForHeist) _lockedBuildings.Add(*building);
    _cameraService.InitBuildingSecurityCameras(_lockedBuildings, _layerType);
}

// The type is set before the reset, which lays out by it. Cameras belong to a layout, so they are
// set up after the layouts have been drawn.
void HeistService::SetLayout(BuildingObjectLayerType type) {
    auto& objects = Services::Get<BuildingObjectsService>();
    objects.SetObjectsLayer(_layerType = type);
    objects.ResetAllBuildingsLayout();
    CollectBuildings();
}

void HeistService::OnUpdate() {
    if (IsAlarmed() || !_uiHeistProgressOverhead) return; // no player yet
    if (Services::Get<BuildingService>().Buildings().size() != _knownBuildings) CollectBuildings();
    SetProgressShown(_buildingLockService->IsInsideBuilding());
    SwitchCameras();
    _cameraService.DetectTarget(_playerService->Player().GetObject());
    _cameraService.MoveCameras(Clock::Delta());
    SecurityCameraView* camera = _cameraService.TryGetCameraWithTarget();
    // Without a camera that has the target, or a building for that camera, no alarm starts. Once
    // one runs, the check at the top of OnUpdate prevents a second.
    if (Building* building = camera ? _cameraService.TryGetBuildingBySecurityCamera(*camera) : nullptr)
        _alarmRoutine = StartRoutine(AlarmRoutine(building));
}

// Cameras stay on while the building is unlocked or the player is in it, even if it has been
// locked again. The set of active buildings limits the calls to changes: a door that stays open
// for 100 frames activates its cameras once.
void HeistService::SwitchCameras() {
    _buildingLockService->GetAllUnlockedBuildings(_unlocked);
    for (const Ref<Building>& building : _lockedBuildings) {
        if (building.Get() == _buildingLockService->BuildingWithPlayer() || Contains(_unlocked, building.Get())) continue;
        if (_buildingWithActiveCameras.Remove(building)) _cameraService.DeactivateSecurityCameras(*building);
    }
    for (Building* building : _unlocked)
        if (_buildingWithActiveCameras.Add(*building)) _cameraService.TryActivateSecurityCameras(*building);
}

Routine HeistService::AlarmRoutine(Ref<Building> building) {
    constexpr float headStart = 2; // seconds
    auto& warning = UISystem::Get<UIHeistWarning>();
    auto& chase = UISystem::Get<UIScreenspacePoliceChase>();
    auto& units = Services::Get<UnitService>();
    Player& player = _playerService->Player();
    warning.Appear();
    _cameraService.DeactivateAllSecurityCameras();
    co_await Seconds(headStart);

    // Doors open only for the player, so the policeman's is held open until the building closes.
    Ref<DoorEntrance> door = building->Entrances().at(0);
    _playerService->SetEntranceControlEnabled(*door, false);
    door->SetOpenedAnimatedIfUnblocked(true);
    chase.SetActive(true);
    // The chase lasts until the player is dead or the building starts to respawn its objects,
    // whichever comes first.
    _policeService.AttackCharacter(_policeService.CreatePolicemanInBuilding(*building), player);
    while (!units.IsDead(player) && !_buildingLockService->IsBuildingRespawningObjects(*building)) co_await NextFrame();
    // Has to follow the chase in both cases, or the player's entrance control would stay off for
    // this door.
    _playerService->SetEntranceControlEnabled(*door, true);
    warning.Disappear();
    chase.SetActive(false);
    // OnUpdate does not get to its own call during an alarm, so the widget is hidden here. A dead
    // player is then waited for before the reset; a living one passes at once.
    SetProgressShown(false);
    while (units.IsDead(player)) co_await NextFrame();
    ResetHeist();
}

void HeistService::ResetHeist() {
    UISystem::Get<UIHeistWarning>().Disappear();
    _cameraService.DeactivateAllSecurityCameras();
    _buildingWithActiveCameras.clear(); // otherwise the cameras would stay off for a player who is still inside
    _policeService.DestroyAllPolicemen();
    _buildingLockService->ExitFromBuilding(_playerService->BuildingWithPlayer());
    _buildingLockService->CloseAllBuildings();
}

// The widget counts the heist goods that were in the building when the player came in.
void HeistService::SetProgressShown(bool isShown) {
    // Does nothing unless the state changes, so the maximum stays as it was on entry while objects
    // are taken. Showing it requires the player to be in a building.
    if (std::exchange(_isProgressShown, isShown) == isShown) return;
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    _progressAmount = 0;
    _maxAmount = isShown ? Services::Get<BuildingObjectsService>().GetMaxProgress(*_buildingLockService->BuildingWithPlayer()) : 0;
    // A building without heist goods shows no widget, and the zero also makes OnAmountChange
    // ignore changes there.
    if (_maxAmount == 0) return overheads.Hide(*_uiHeistProgressOverhead);
    _uiHeistProgressOverhead->Init(_maxAmount);
    overheads.Show(*_uiHeistProgressOverhead);
}

// The amount is added up as a change and not taken as a total. With 15 goods in the building and 5
// per pickup, 5 and 10 bump the widget and 15 plays the completion.
void HeistService::OnAmountChange(ResourceType type, int amount) {
    if (type != ResourceType::HeistGood || !_buildingLockService->IsInsideBuilding() || _maxAmount == 0) return;
    _uiHeistProgressOverhead->SetAmount(_progressAmount += amount);
    _progressAmount == _maxAmount ? _uiHeistProgressOverhead->AnimateCompetion() : _uiHeistProgressOverhead->Bump();
}

} // namespace Vantor
