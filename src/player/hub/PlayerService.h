#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/scene/Scenes.h"
#include "player/hub/PlayerConfig.h"
#include "player/movement/PlayerMovement.h"
#include "player/vehicles/PlayerCarEntererComponent.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <string>

namespace Vantor {

class AirSystem;
struct AutoRunContext;
class Building;
class BuildingCameraController;
class BuildingVisibilityUpdater;
class CameraHiddenObjectUpdater;
class Car;
class CarPlayerController;
class CharacterEnteredBuildingTracker;
class CharacterSkin;
class CircleProgressBar;
class DistrictPresenter;
class DoorEntrance;
class DoorEntranceOpener;
class IBlockableSkillListener;
class Player;
class PlayerCarEnterer;
class PlayerClothManager;
class PlayerCollectBuildingObjects;
class PlayerCombatController;
class PlayerEnterInBuilding;
class PlayerFarmerTool;
class PlayerHauler;
class PlayerHealBehaviour;
class PlayerHealthWarningPresenter;
class PlayerLevelService;
class PlayerLevelUnlockService;
class PlayerRangedAttackerTool;
class PlayerResourceSuckingController;
class PlayerSkillBlocker;
class PlayerSpeechPresenter;
class PlayerToolsController;
class PlayerWeaponsManager;
class StatusBar;
class TargetSelectionRingPresenter;

enum class StatusType;

// Creates the player and its controllers, ticks them, and is the interface through which other features control the player. Methods that
// need the player throw InvalidOperation before CreatePlayer. The player and the main controllers are registered under their own classes,
// too: a feature that only wants `Player` or `PlayerHauler` asks `Services` for it.
class PlayerService final : public Owner,
                            public IService,
                            public ISceneReceiver,
                            public IAwake,
                            public IStart,
                            public IFixedUpdate,
                            public IUpdate,
                            public ILateUpdate {
public:
    PlayerService();
    ~PlayerService() override;

    void OnAwake() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    void CreatePlayer(Vector3 position, Quaternion rotation); // once a level

    bool HasPlayer() const { return _hasPlayer; }

    Vantor::Player& Player() const;
    void AddScene(Scene scene) override;

    // The player's controllers
    PlayerToolsController& ToolsController() const;
    PlayerFarmerTool& Farmer() const;
    PlayerRangedAttackerTool& RangedAttacker() const;
    PlayerCombatController& CombatController() const;
    PlayerWeaponsManager& WeaponsManager() const;
    PlayerHauler& Hauler() const;
    PlayerCarEnterer& CarEnterer() const;
    Vantor::PlayerLevelService& PlayerLevelService() const;
    Vantor::PlayerLevelUnlockService& PlayerLevelUnlockService() const;
    PlayerSkillBlocker& SkillBlocker() const;
    PlayerClothManager& ClothManager() const;
    Vantor::DistrictPresenter& DistrictPresenter() const;
    PlayerMovement& Movement() const;
    Vantor::CircleProgressBar& CircleProgressBar() const; // the ring above the player, for timed actions

    template <class... T> bool IsInMovementState() const { return (Movement().IsInState<T>() || ...); } // in any of the given states

    // Control
    Undo Disable() { return _pauses.Take(); } // the player stands still, without a tool, until the Undo and every other one

    void EnableCarryState();
    void DisableCarryState();
    Undo DisableWeapon();
    void Teleport(Vector3 position, Quaternion rotation);
    bool IsMovingStick() const;
    void ToAutoRunToCar(const AutoRunContext& context);
    void ToAutoRunToTarget(const AutoRunContext& context, bool canBeStopped, float maxTimeInState);
    void FromEnterToRun();
    void SetAdditionalVelocity(Vector3 velocity);
    Vector3 PredictPosition(float timeInFuture) const;
    void SetStatusProgress(float progressAmount, StatusType type);
    void SetCameraHiddenObjectsUpdateEnabled(bool isEnabled);
    void SetEntranceControlEnabled(DoorEntrance& entrance, bool isEnabled);
    void AddHomeDoorEntrances(std::span<DoorEntrance* const> entrances);
    void SetPlayerAudioListenerEnabled(bool isEnabled);
    bool IsInsideBuilding() const;
    Building* BuildingWithPlayer() const;

    // Cars
    const PlayerCarEntererComponent& CarEntererComponent() const { return _carEntererComponent; }

    bool IsOnFoot() const; // false also on the run to a car's door, where nothing may hold the player up
    Car* TryGetTransportAutoRunTarget() const;
    bool IsTransportExitAllowed() const;
    Undo SetTransportExitAllowed(bool isAllowed); // false forbids it until the Undo, as does every other feature that forbids it
    Undo SetTransportEnterAllowed(bool isAllowed);
    void SetFlatControlsEnabled(bool isEnabled);
    void SetSoftControlsEnabled(bool isEnabled);
    void ForceTransportGas(const Ray& ray); // not used in this city
    void DisableForceTransportGas(); // not used in this city
    void ForceTransportBreak(); // not used in this city
    Undo ActivateCarControlsRelease(bool shouldBreak); // the car ignores the stick until the Undo

    // Health, tools, weapons, speech
    void IncreaseHealth(int healPercentage);
    void UpgradeMaxHealth(float maxHealth); // not used in this city
    void SetHealActive(bool isActive);
    void FinishHealthBarAutoHideTimer();
    int ToolLevel() const;
    int ToolDamage() const;
    void SetToolLevel(int level); // does not save
    void UpgradeToolLevelAndSaveState();
    void ActivateGoldenBat(float damageMultiply);
    void DeactivateGoldenBat();
    void RefreshWeapons();
    int GetTotalCombatPower() const;
    bool ReadyToCalculateTotalPower() const;
    bool CanSuckResources() const;
    void PlayLevelUpFx();
    void Speak(std::string_view text);
    void StopSpeaking();
    bool IsSpeaking() const;
    void ShowInventoryIsFullMessage();

private:
    void SetPaused(bool isPaused);
    void CreateSkins(Vantor::Player& player);
    void CreateUnit(Vantor::Player& player);
    void CreateSkillBlockers();
    Routine EnableAllScenesWhileDead();

    const PlayerConfig& _config;
    PlayerCarEntererComponent _carEntererComponent;
    Own<CarPlayerController> _carPlayerController;
    Own<PlayerSkillBlocker> _skillBlocker;
    Own<PlayerClothManager> _clothManager;
    Own<Vantor::PlayerLevelUnlockService> _playerLevelUnlockService;
    Own<Vantor::PlayerLevelService> _playerLevelService;
    std::vector<std::unique_ptr<IBlockableSkillListener>> _skillListeners;

    // Created by `CreatePlayer`
    Ref<Vantor::Player> _player;
    Ref<Vantor::CircleProgressBar> _circleProgressBar;
    Ref<StatusBar> _statusBar;
    Own<PlayerToolsController> _toolsController;
    Own<PlayerWeaponsManager> _weaponsManager;
    Own<TargetSelectionRingPresenter> _targetRingPresenter;
    Own<PlayerMovement> _movement;
    Own<PlayerCombatController> _combatController;
    Own<AirSystem> _airSystem;
    Own<PlayerCarEnterer> _carEnterer;
    Own<PlayerHealBehaviour> _healBehaviour;
    Own<PlayerHauler> _hauler;
    Undo _gunAwayForLoad;
    Holds _pauses{[this](bool isPaused) { SetPaused(isPaused); }};
    Own<PlayerHealthWarningPresenter> _healthWarningPresenter;
    Own<PlayerResourceSuckingController> _resourceSuckingController;
    Own<PlayerSpeechPresenter> _speechPresenter;
    Own<Vantor::DistrictPresenter> _districtPresenter;
    Own<CharacterEnteredBuildingTracker> _enteredBuildingTracker;
    Own<PlayerEnterInBuilding> _enterInBuilding;
    Own<PlayerCollectBuildingObjects> _collectBuildingObjects;
    Own<BuildingVisibilityUpdater> _buildingVisibilityUpdater;
    Own<CameraHiddenObjectUpdater> _cameraHiddenObjectUpdater;
    Own<BuildingCameraController> _buildingCameraController;
    Own<DoorEntranceOpener> _doorEntranceOpener;
    bool _hasPlayer = false;
};

} // namespace Vantor
