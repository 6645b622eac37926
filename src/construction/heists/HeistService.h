#pragma once

#include "construction/heists/HeistPoliceService.h"
#include "construction/heists/SecurityCameraService.h"
#include "core/persistence/ResourceService.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "units/character/PlayerHooks.h"

#include <vector>

namespace Vantor {

class BuildingLockService;
class MinimapIcon;
class PlayerService;
class UIHeistProgressOverhead;

struct BuildingHeistConfig {
    SecurityCameraConfig CameraConfig;
    const HeistPoliceman* PolicemanPrefab = nullptr;
    HeistPoliceConfig PoliceConfig;
    const MinimapIcon* MinimapIconPrefab = nullptr; // for heist areas and their buildings
};

// Guards the heist buildings: cameras watch from the hacked door on, and an alarm brings a policeman. The first
// heist after the start of a level has no cameras, and the second has one.
class HeistService final : public Owner, public IService, public IPlayerCreated, public IUpdate {
public:
    using ComesAfter = ServiceList<BuildingLockService>; // OnPlayerCreated lays out the buildings that it knows

    void OnPlayerCreated(Player& player) override;
    void OnUpdate() override;

    void ResetHeist();
    Routine StartDetectTutorialState(); // after the next visit to a heist building, one camera watches there
    Routine SwitchBuildingsToNormalLayout(); // once the player is outside, all cameras watch

    bool IsAlarmed() const { return _alarmRoutine.IsRunning(); }

    const SecurityCameraService& Cameras() const { return _cameraService; }

    const HeistPoliceService& Police() const { return _policeService; }

private:
    Routine TeachRoutine();
    void CollectBuildings();
    void SetLayout(BuildingObjectLayerType type);
    Routine ChangeLayoutOutside(BuildingObjectLayerType type);
    void SwitchCameras();
    Routine AlarmRoutine(Ref<Building> building);
    void SetProgressShown(bool isShown);
    void OnAmountChange(ResourceType type, int amount);

    const BuildingHeistConfig& _config = Content::Only<BuildingHeistConfig>();
    Uses<BuildingLockService> _buildingLockService;
    Uses<PlayerService> _playerService;
    SecurityCameraService _cameraService{_config.CameraConfig};
    HeistPoliceService _policeService{*_config.PolicemanPrefab, _config.PoliceConfig};

    OrderedSet<Ref<Building>> _lockedBuildings, _buildingWithActiveCameras;
    size_t _knownBuildings = 0;
    std::vector<Building*> _unlocked; // of this frame
    BuildingObjectLayerType _layerType = BuildingObjectLayerType::Tutorial;
    RoutineHandle _alarmRoutine;

    Ref<UIHeistProgressOverhead> _uiHeistProgressOverhead;
    int _progressAmount = 0, _maxAmount = 0; // heist goods
    bool _isProgressShown = false;
};

} // namespace Vantor
