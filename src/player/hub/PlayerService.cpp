/*
 * Builds the player and the controllers around it, ticks them in a fixed order and gives other
 * features one place to reach them. OnAwake makes the parts that can exist without a player, such
 * as clothes and levels. CreatePlayer makes the rest and sets _hasPlayer at its end, which lets
 * the updates begin. Health changes, death and revival reach the controllers through the events
 * subscribed in CreateUnit. Many of the public calls simply hand over to one controller.
 */
#include "player/hub/PlayerService.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "cameras/buildings/BuildingCameraController.h"
#include "cameras/buildings/BuildingVisibilityUpdater.h"
#include "cameras/buildings/CameraHiddenObjectUpdater.h"
#include "cameras/buildings/DoorEntranceOpener.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Services.h"
#include "core/utility/StringConstants.h"
#include "hud/controls/UIJoystick.h"
#include "hud/feedback/StatusBar.h"
#include "platform/time/Clock.h"
#include "player/attacker/TargetSelectionRing.h"
#include "player/clothes/PlayerClothManager.h"
#include "player/combat/DamageFeedback.h"
#include "player/combat/PlayerCombatController.h"
#include "player/combat/PlayerHealBehaviour.h"
#include "player/combat/PlayerHealthWarningPresenter.h"
#include "player/combat/PlayerSpeechPresenter.h"
#include "player/farming/PlayerHauler.h"
#include "player/hub/PlayerPositionPersistence.h"
#include "player/hub/SkillBlockers.h"
#include "player/interactions/DistrictPresenter.h"
#include "player/interactions/PlayerCollectBuildingObjects.h"
#include "player/interactions/PlayerEnterInBuilding.h"
#include "player/interactions/PlayerResourceSuckingController.h"
#include "player/movement/AirSystem.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/RunState.h"
#include "player/progress/PlayerLevelService.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/developer/DebugStateService.h"
#include "ui/root/UISystem.h"
#include "units/bars/HealthBarService.h"
#include "units/character/Player.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkinService.h"
#include "units/widgets/CircleProgressBar.h"
#include "vehicles/drive/CarPlayerController.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

// Turns a call made before CreatePlayer into a clear exception instead of a null access. It
// accepts whatever tests as a bool and can be dereferenced, so it serves owned controllers and
// plain references alike.
template <class T> static auto& Need(const T& part) {
    if (!part) throw InvalidOperation("There is no player yet");
    return *part;
}

// The fold registers each argument under its own declared type, from left to right.
template <class... T> static void Offer(T&... parts) { (Services::Register<T>(parts, ServiceLifetime::Gameplay), ...); }

PlayerService::PlayerService() : _config(Content::Only<PlayerConfig>()) {}

PlayerService::~PlayerService() = default;

void PlayerService::OnAwake() {
    _carPlayerController = Make<CarPlayerController>(Content::Only<CarPlayerControllerConfig>());
    _skillBlocker = Make<PlayerSkillBlocker>();
    _clothManager = Make<PlayerClothManager>(_config.MaxHealth);
    // The namespace is spelled out because this class has getters with the same names as these
    // types, and inside a member function the getter would be found first. The unlock service
    // comes first, since the level service is built on it.
    _playerLevelUnlockService = Make<Vantor::PlayerLevelUnlockService>();
    _playerLevelService = Make<Vantor::PlayerLevelService>(*_playerLevelUnlockService);
    Offer(*_skillBlocker, *_clothManager, *_playerLevelUnlockService, *_playerLevelService);
}

void PlayerService::OnStart() {
    _carPlayerController->Init();
    _playerLevelService->Init();
}

// Creating the player

void PlayerService::CreatePlayer(Vector3 position, Quaternion rotation) {
    auto& player = Clone(Content::Get<Vantor::Player>("player"), Pose{position, rotation});
    _player = player;
    Offer(player);
    CreateSkins(player);
    // RangedAttacker() and Farmer() go through this controller, so it must exist before the
    // movement, combat and hauler below are made; otherwise they throw.
    _toolsController = Make<PlayerToolsController>(SavedGame().PlayerState, player, _config.MeleeConfig);
    _toolsController->SetToolLevel(ToolLevel());
    _movement = Make<PlayerMovement>(player, _config.MovementConfig, RangedAttacker());
    _combatController = Make<PlayerCombatController>(*_movement, RangedAttacker(), *_skillBlocker);
    // With the debug switch on, a hit on this player gets a Damage of 0, and hits on others are
    // left as they are. The switch is read at each hit, so turning it on or off needs no new
    // subscription.
    Services::Get<CharacterUnitService>().HitIsComing.Subscribe(player, [](const Vantor::Player& player, DamageContext& hit) {
        if (hit.Receiver.Get() == &player && Services::Get<DebugStateService>().IsPlayerBlockingDamage) hit.Damage = 0;
    });
    Services::Get<IPlayerPositionPersistence>().Init(player);
    Services::Get<BattleAreaService>().AddBattleAreaHandler(*_combatController);
    _airSystem = Make<AirSystem>(player, *this, _config.MovementConfig);
    _carEnterer = Make<PlayerCarEnterer>(player, *_carPlayerController, *_combatController, _carEntererComponent);
    _healBehaviour = Make<PlayerHealBehaviour>(player);
    _hauler = Make<PlayerHauler>(player, Farmer());
    _statusBar = player.GetObject().GetDown<StatusBar>(Inactive::Include);
    _weaponsManager = Make<PlayerWeaponsManager>(UISystem::Get<UIWeaponPanel>(), RangedAttacker());
    // Registered ahead of the weapons manager's Init, so code that runs from there on can already
    // look these up.
    Offer(Farmer(), *_combatController, *_hauler, *_weaponsManager);
    _weaponsManager->Init();
    _enteredBuildingTracker = Make<CharacterEnteredBuildingTracker>(player);
    _buildingVisibilityUpdater = Make<BuildingVisibilityUpdater>(*_enteredBuildingTracker);
    _cameraHiddenObjectUpdater = Make<CameraHiddenObjectUpdater>(player, *_enteredBuildingTracker);
    _buildingCameraController = Make<BuildingCameraController>(*_enteredBuildingTracker, player.GetObject());
    _healthWarningPresenter = Make<PlayerHealthWarningPresenter>();
    _resourceSuckingController = Make<PlayerResourceSuckingController>(*_combatController);
    _enterInBuilding = Make<PlayerEnterInBuilding>(player);
    _collectBuildingObjects = Make<PlayerCollectBuildingObjects>(*_enteredBuildingTracker, player.GetObject());
    // The subscriptions made in here dereference the movement, combat, healing, health warning and
    // ranged attacker, so this call can't move above the lines that make them.
    CreateUnit(player);
    _movement->Init();
    _carEnterer->Init();
    _circleProgressBar = player.GetObject().GetDown<Vantor::CircleProgressBar>(Inactive::Include);
    _circleProgressBar->Deactivate();
    _weaponsManager->Run();
    _doorEntranceOpener = Make<DoorEntranceOpener>(player.GetObject());
    _targetRingPresenter = Make<TargetSelectionRingPresenter>(RangedAttacker(), Clone(Content::Get<TargetSelectionRing>("target_ring")));
    _targetRingPresenter->Run();
    // Needs the movement, the tools controller, the car enterer and the building enterer, which
    // are all made above.
    CreateSkillBlockers();
    _speechPresenter = Make<PlayerSpeechPresenter>(player.OverheadBubbleAnchor());
    _districtPresenter = Make<Vantor::DistrictPresenter>(player);
    _clothManager->SetPlayer(player);
    _clothManager->RefreshSkinClothes();
    // Set last because the updates use the controllers without checking them. If a step above
    // throws, the flag stays false and nothing half-built is ticked.
    _hasPlayer = true;
}

// One skin for the world, one for the portrait.
void PlayerService::CreateSkins(Vantor::Player& player) {
    const PlayerState& state = SavedGame().PlayerState;
    auto& skins = Services::Get<CharacterSkinService>();
    auto& portrait = UISystem::GetPortraitCharacterCamera();
    CharacterSkin& gameplaySkin = skins.CreateGameplayCharacterSkin(player, state.Gender);
    // Both skins are created before the loop body first runs, then get the same looks and clothes
    // from the save. The portrait skin belongs to no character, hence the nullptr.
    for (CharacterSkin* skin : {&gameplaySkin, &skins.CreateUICharacterSkin(nullptr, state.Gender, portrait)}) {
        skins.UpdateLooks(*skin, state);
        _clothManager->DressUp(*skin);
    }
    player.Init();
    // Refreshed after the loop, once the portrait's skin is dressed.
    portrait.UpdateTexture();
}

void PlayerService::CreateUnit(Vantor::Player& player) {
    Services::Get<HealthBarService>().CreatePlayer(player, 1);
    // The callback receives the unit and connects whatever reacts to the player's health. Only the
    // joystick and the movement are subscribed to Revived, so a new listener that changes its
    // state on death needs a subscription of its own to hear from here that the player is back.
    Services::Get<CharacterUnitService>().CreatePlayerUnit(player, _config.MaxHealth, [this](CharacterUnit& unit) {
        auto& joystick = UISystem::Get<UIJoystick>();
        unit.Died.Subscribe(joystick, &UIJoystick::OnDeath);
        unit.Revived.Subscribe(joystick, &UIJoystick::OnRevive);
        unit.HealthChanged.Subscribe(*this, DamageFeedback{Haptic::MediumImpact, CameraShakeParameters::Type::BeingHitShake});
        unit.HealthChanged.Subscribe(*_healBehaviour, &PlayerHealBehaviour::OnHealthChanged);
        unit.HealthChanged.Subscribe(*_combatController, &PlayerCombatController::OnHealthChanged);
        unit.HealthChanged.Subscribe(*_healthWarningPresenter, &PlayerHealthWarningPresenter::OnHealthChanged);
        unit.Died.Subscribe(RangedAttacker(), &PlayerRangedAttackerTool::OnDeath);
        unit.Died.Subscribe(*_healthWarningPresenter, &PlayerHealthWarningPresenter::OnDeath);
        unit.Died.Subscribe(*_movement, &PlayerMovement::OnDeath);
        unit.Died.Subscribe(*_combatController, &PlayerCombatController::StopCombat);
        // The routine is started on the CoroutineHost service, and its check of _player ends it if
        // the player is gone before a revival.
        unit.Died.Subscribe(*this, [this] { Services::Get<CoroutineHost>().StartRoutine(EnableAllScenesWhileDead()); });
        unit.Revived.Subscribe(*_movement, &PlayerMovement::OnRevive);
    });
}

void PlayerService::CreateSkillBlockers() {
    // These blockers have no other owner, so _skillListeners keeps them alive. The car enterer and
    // the building enterer are members already and are passed as they are.
    _skillListeners.push_back(std::make_unique<ParkourSkillBlocker>(*_movement));
    _skillListeners.push_back(std::make_unique<MeleeSkillBlocker>(*_toolsController));
    _skillListeners.push_back(std::make_unique<GraffitiSkillBlocker>());
    _skillBlocker->InitAndAddBlocker(*_carEnterer);
    _skillBlocker->InitAndAddBlocker(*_enterInBuilding);
    for (const auto& listener : _skillListeners) _skillBlocker->InitAndAddBlocker(*listener);
    // Unlocking follows the registration above, so the blockers are already in place when these
    // two skills open. The other skills aren't unlocked here.
    _skillBlocker->Unlock(PlayerSkillType::Graffiti);
    _skillBlocker->Unlock(PlayerSkillType::ThiefCar);
}

// The player may be revived anywhere in the city.
Routine PlayerService::EnableAllScenesWhileDead() {
    // The undo lives in the routine's frame, so the scenes stay enabled for as long as the wait
    // below lasts.
    Undo allScenes = Services::Get<LevelStreamingDirector>().EnableAllScenes();
    co_await Until([this] { return !_player || !Services::Get<CharacterUnitService>().IsDead(*_player); });
}

void PlayerService::AddScene(Scene scene) { _playerLevelUnlockService->AddScene(scene); }

// Ticking the player's controllers; the order matters

void PlayerService::OnUpdate() {
    if (!_hasPlayer) return;
    // Movement goes first, so the controllers after it work from this frame's movement state.
    _movement->Update(Clock::Delta());
    _carEnterer->Update();
    _healBehaviour->Update(Clock::Delta());
    _cameraHiddenObjectUpdater->Update();
    _toolsController->Update(Clock::Delta());
    _hauler->Update();
    _combatController->Update(Clock::Delta());
    // The collecting, visibility and building camera parts are built on this tracker. Updating it
    // ahead of them lets them act on the building entered in this frame, not the one before.
    _enteredBuildingTracker->Update();
    _enterInBuilding->Update();
    _collectBuildingObjects->Update();
    _resourceSuckingController->Update(Clock::Delta());
    _buildingVisibilityUpdater->Update();
    _buildingCameraController->Update();
    // Passed on each frame after the combat update, so the sound follows the player into and out
    // of a battle area without a separate event.
    Services::Get<SoundService>().SetInBattle(_combatController->InsideBattleArea);
}

void PlayerService::OnFixedUpdate() {
    if (!_hasPlayer) return;
    // These parts run on the fixed step, not once per frame, so movement and air get FixedStep as
    // their time. Delta would tie their speed to the frame rate.
    _movement->FixedUpdate(Clock::FixedStep());
    _airSystem->FixedUpdate(Clock::FixedStep());
    _doorEntranceOpener->Update();
    _districtPresenter->FixedUpdate();
}

void PlayerService::OnLateUpdate() {
    // Done in the late update, so the stored position already includes what this frame's updates
    // did.
    if (_hasPlayer) Services::Get<IPlayerPositionPersistence>().PersistIfNeeded();
}

// The player's controllers

Vantor::Player& PlayerService::Player() const { return Need(_player); }

PlayerMovement& PlayerService::Movement() const { return Need(_movement); }

PlayerToolsController& PlayerService::ToolsController() const { return Need(_toolsController); }

// Reached through the tools controller, so it throws until that has been made.
PlayerRangedAttackerTool& PlayerService::RangedAttacker() const { return ToolsController().RangedAttacker(); }

// Needs no player, because OnAwake makes it; the same goes for the level, unlock and cloth getters
// below. None of them may be called before OnAwake.
PlayerSkillBlocker& PlayerService::SkillBlocker() const { return *_skillBlocker; }

CircleProgressBar& PlayerService::CircleProgressBar() const { return Need(_circleProgressBar); }

PlayerFarmerTool& PlayerService::Farmer() const { return ToolsController().Farmer(); }

PlayerCombatController& PlayerService::CombatController() const { return Need(_combatController); }

PlayerWeaponsManager& PlayerService::WeaponsManager() const { return Need(_weaponsManager); }

PlayerHauler& PlayerService::Hauler() const { return Need(_hauler); }

PlayerCarEnterer& PlayerService::CarEnterer() const { return Need(_carEnterer); }

PlayerLevelService& PlayerService::PlayerLevelService() const { return *_playerLevelService; }

PlayerLevelUnlockService& PlayerService::PlayerLevelUnlockService() const { return *_playerLevelUnlockService; }

PlayerClothManager& PlayerService::ClothManager() const { return *_clothManager; }

DistrictPresenter& PlayerService::DistrictPresenter() const { return Need(_districtPresenter); }

// Control

void PlayerService::SetPaused(bool isPaused) {
    // Only the release is refused: at 0 health SetPaused(false) returns with everything still off,
    // while SetPaused(true) goes through for a dead player too. Both need an existing player.
    if (!isPaused && Services::Get<UnitService>().GetHealth(*_player) <= 0) return; // someone let a dead player go: the revival does it
    if (isPaused) {
        Movement().Disable();
        _carEnterer->Disable();
        _toolsController->Disable();
        _player->Stun();
    } else {
        Movement().Enable();
        _toolsController->Enable();
        _player->Unstun();
    }
}

void PlayerService::EnableCarryState() {
    // The undo is kept in a member so the weapon stays blocked for the whole carry, until
    // DisableCarryState runs it.
    _gunAwayForLoad = DisableWeapon();
    Movement().ToCarryState();
}

void PlayerService::DisableCarryState() {
    _gunAwayForLoad.Now();
    // Another state, such as an auto-run, may have replaced the carrying meanwhile. It is left
    // alone, since forcing a run would cut it short.
    if (IsInMovementState<CarryState>()) Movement().ToRun();
}

// The caller owns the block and has to keep the returned undo for as long as the weapon should
// stay away.
Undo PlayerService::DisableWeapon() { return RangedAttacker().Block(); }

void PlayerService::Teleport(Vector3 position, Quaternion rotation) {
    // Movement is told first, while the player still stands at the old place.
    Movement().LeavePlace();
    Player().GetObject().SetPose({position, rotation});
}

bool PlayerService::IsMovingStick() const { return Movement().IsMovingStick(); }

void PlayerService::ToAutoRunToCar(const AutoRunContext& context) { Movement().ToAutoRunToCar(context); }

void PlayerService::ToAutoRunToTarget(const AutoRunContext& context, bool canBeStopped, float maxTimeInState) {
    Movement().ToAutoRunToTarget(context, canBeStopped, maxTimeInState);
}

void PlayerService::FromEnterToRun() { Movement().FromEnterToRun(); }

void PlayerService::SetAdditionalVelocity(Vector3 velocity) { Movement().SetAdditionalVelocity(velocity); }

Vector3 PlayerService::PredictPosition(float timeInFuture) const { return Movement().PredictPosition(timeInFuture); }

// Unlike the getters, this makes no check, so it may be called only after CreatePlayer.
void PlayerService::SetStatusProgress(float progressAmount, StatusType type) { _statusBar->ChangeProgress(progressAmount, type); }

void PlayerService::SetCameraHiddenObjectsUpdateEnabled(bool isEnabled) { Need(_cameraHiddenObjectUpdater).SetEnabled(isEnabled); }

void PlayerService::SetEntranceControlEnabled(DoorEntrance& entrance, bool isEnabled) {
    Need(_doorEntranceOpener).SetEntranceControlEnabled(entrance, isEnabled);
}

void PlayerService::AddHomeDoorEntrances(std::span<DoorEntrance* const> entrances) {
    // Before there is a player the call does nothing, and the entrances aren't kept for later.
    if (!_doorEntranceOpener) return;
    for (DoorEntrance* entrance : entrances) _doorEntranceOpener->AddEntrance(*entrance);
}

void PlayerService::SetPlayerAudioListenerEnabled(bool isEnabled) {
    // Without a player this does nothing, rather than throw.
    if (_player) _player->AudioListener().SetEnabled(isEnabled);
}

bool PlayerService::IsInsideBuilding() const { return Need(_buildingCameraController).IsInsideBuilding(); }

Building* PlayerService::BuildingWithPlayer() const { return Need(_enteredBuildingTracker).EnteredBuilding(); }

// Cars

bool PlayerService::IsOnFoot() const {
    // HasPlayer is tested first because Player() would throw. Someone running to a car by auto-run
    // already counts as not on foot, though still outside it.
    return HasPlayer() && Services::Get<CharacterTransportService>().IsOnFoot(Player()) && !IsInMovementState<AutoRunToCarState>();
}

Car* PlayerService::TryGetTransportAutoRunTarget() const { return CarEnterer().AutoRunTargetCar(); }

bool PlayerService::IsTransportExitAllowed() const { return !CarEnterer().ExitingForbidden.Any(); }

// Passing false takes a ban that the returned undo gives back; passing true takes none and so
// can't lift a ban held by someone else. Bans may overlap: with two held, running one undo still
// leaves leaving the car forbidden. Entering works the same way.
Undo PlayerService::SetTransportExitAllowed(bool isAllowed) { return CarEnterer().ExitingForbidden.TakeIf(!isAllowed); }

Undo PlayerService::SetTransportEnterAllowed(bool isAllowed) { return CarEnterer().EnteringForbidden.TakeIf(!isAllowed); }

// The car controller is made in OnAwake, so these driving switches can be set before the player
// exists.
void PlayerService::SetFlatControlsEnabled(bool isEnabled) { _carPlayerController->FlatControls = isEnabled; }

void PlayerService::SetSoftControlsEnabled(bool isEnabled) { _carPlayerController->SoftControls = isEnabled; }

void PlayerService::ForceTransportGas(const Ray& ray) { _carPlayerController->SemiAuto({.MaxDivergence = 2, .MinSpeed = 12, .Ray = ray}); }

void PlayerService::DisableForceTransportGas() { _carPlayerController->DisableSemiAuto(); }

void PlayerService::ForceTransportBreak() { _carPlayerController->IsBreakForced = true; }

Undo PlayerService::ActivateCarControlsRelease(bool shouldBreak) { return _carPlayerController->ActivateRelease(shouldBreak); }

// Health, tools, weapons, speech

void PlayerService::IncreaseHealth(int healPercentage) {
    auto& units = Services::Get<UnitService>();
    // The percentage is of the maximum health, not of what is missing: 25 with a maximum of 200
    // heals 50. The cast matters, as 25 / 100 in whole numbers would be 0.
    units.Heal({_player, _player, float(healPercentage) / 100 * units.GetHealthMax(Player())});
}

void PlayerService::UpgradeMaxHealth(float maxHealth) {
    constexpr float filling = 1.5f; // seconds
    auto& units = Services::Get<CharacterUnitService>();
    // The difference must be taken before SetMaxHealth, or it would be 0. Going from 100 to 150
    // queues a heal of 50 over 1.5 s, so the bar fills gradually.
    Need(_healBehaviour).AddHeal(maxHealth - units.GetMaxHealth(*_player), filling);
    units.SetMaxHealth(*_player, maxHealth);
}

void PlayerService::SetHealActive(bool isActive) { Need(_healBehaviour).SetActive(isActive); }

void PlayerService::FinishHealthBarAutoHideTimer() { Services::Get<HealthBarService>().TryGetHealthBar(Player())->FinishAutoHideTimer(); }

int PlayerService::ToolLevel() const { return SavedGame().PlayerState.ToolLevel; }

// The level is clamped to the configured list: with three levels, a saved 5 reads the last entry,
// index 2. The golden bat's multiplier isn't included.
int PlayerService::ToolDamage() const { return ToInt(_config.MeleeConfig.GetLevelStats(ToolLevel()).HitDamage); }

void PlayerService::SetToolLevel(int level) { ToolsController().SetToolLevel(level); }

void PlayerService::UpgradeToolLevelAndSaveState() {
    // A saved level of 2 asks for 3. No upper limit is applied here; the lookups of damage and bat
    // models clamp the level instead.
    ToolsController().SetToolLevel(ToolLevel() + 1);
    Services::Get<GameStateService>().SaveSoon();
}

void PlayerService::ActivateGoldenBat(float damageMultiply) { ToolsController().ActivateGoldenBat(damageMultiply); }

void PlayerService::DeactivateGoldenBat() { ToolsController().DeactivateGoldenBat(); }

void PlayerService::RefreshWeapons() { WeaponsManager().RefreshWeapons(); }

// Throws before the player exists, because the weapons manager is made in CreatePlayer.
// ReadyToCalculateTotalPower lets a caller ask first.
int PlayerService::GetTotalCombatPower() const { return WeaponsManager().GetWeaponRespect() + _clothManager->GetClothRespect(); }

// The cloth manager is there from OnAwake on, so after that the answer depends on the weapons
// manager.
bool PlayerService::ReadyToCalculateTotalPower() const { return _weaponsManager && _clothManager; }

bool PlayerService::CanSuckResources() const { return Need(_resourceSuckingController).SuckingEnabled; }

void PlayerService::PlayLevelUpFx() {
    Services::Get<SoundService>().PlayPlayerLevelUp();
    Player().Fx().PlayLevelUpEffect();
}

// The presenter is built on the player's overhead bubble anchor, so this and the two speech calls
// below throw until CreatePlayer has made it.
void PlayerService::Speak(std::string_view text) { Need(_speechPresenter).Show(text); }

void PlayerService::StopSpeaking() { Need(_speechPresenter).Hide(); }

bool PlayerService::IsSpeaking() const { return Need(_speechPresenter).IsShowing(); }

void PlayerService::ShowInventoryIsFullMessage() {
    SimpleCharacterFlyingText(FlyingType::Error).ShowText(Player(), StringConstants::InventoryIsFull);
}

} // namespace Vantor
