#include "player/combat/PlayerCombatController.h"

#include "bandits/spawning/BanditsNpcService.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "player/movement/PlayerMovement.h"
#include "player/movement/RunState.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

PlayerCombatController::PlayerCombatController(
    PlayerMovement& movement, PlayerRangedAttackerTool& attacker, PlayerSkillBlocker& skillBlocker)
    : _movement(movement),
      _attacker(attacker),
      _skillBlocker(skillBlocker),
      _enabledWeaponPanel(Services::Get<QuestLineStateService>().IsAnyDone<WeaponPanelActivatorConfig>()),
      _weaponPanelUses([](bool isUsed) { Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::WeaponPanel, isUsed, true); }) {}

void PlayerCombatController::Update(float deltaTime) {
    UpdateCombat(deltaTime);
    if (_enabledWeaponPanel && InsideBattleArea && _isShowedWeaponPanel == IsWon()) SetWeaponPanelShown(!_isShowedWeaponPanel);
    bool isRunning = _movement.IsInState<RunState>();
    if (InCombat && isRunning)
        _movement.DisableClimbing();
    else if (!_skillBlocker.IsLocked(PlayerSkillType::Parkour))
        _movement.EnableClimbing();
    bool canFight = isRunning && _movement.IsEnabled() && !Services::Get<CharacterUnitService>().IsDead(_movement.View());
    SetTargeting(canFight && IsFighting());
}

// Once the last bandit has fallen, the guns make way for the chest, whose ring may lie below them.
bool PlayerCombatController::IsWon() const {
    const auto* bandits = Services::TryGet<BanditsNpcService>();
    auto isBeaten = [](const auto& entry) { return entry.Value.IsDeathStarted(); };
    return !InCombat && bandits && std::ranges::all_of(bandits->SpawnedContexts(), isBeaten);
}

// Combat begins with an enemy near and in sight. It continues with one a little farther away or behind cover.
void PlayerCombatController::UpdateCombat(float deltaTime) {
    constexpr float combatTime = 1; // seconds
    if (InCombat) {
        _inCombatTimer = std::clamp(_inCombatTimer + (_attacker.FindOutCombatTarget() ? deltaTime : -deltaTime), 0.0f, combatTime);
        InCombat = _inCombatTimer > 0;
    } else if (_attacker.FindInCombatTarget()) {
        InCombat = true;
        _inCombatTimer = combatTime;
    }
}

void PlayerCombatController::SetTargeting(bool isEnabled) {
    if (std::exchange(_wasTargetingEnable, isEnabled) == isEnabled) return;
    if (isEnabled)
        _attacker.EnableTargeting();
    else
        _attacker.DisableTargeting();
}

void PlayerCombatController::StopCombat() {
    if (!_skillBlocker.IsLocked(PlayerSkillType::Parkour)) _movement.EnableClimbing();
    SetTargeting(false);
}

void PlayerCombatController::OnHealthChanged(const HealthChangedContext& change) {
    const auto* source = dynamic_cast<const Character*>(change.Source.Get());
    if (change.Delta >= 0 || !PlayerRangedAttackerTool::IsDangerousTarget(source)) return;
    InCombat = true;
    TellOfReach(source->GetObject().Position());
}

// Otherwise a player with a short gun waits in vain for it to fire.
void PlayerCombatController::TellOfReach(Vector3 enemy) {
    constexpr double pause = 4; // s
    if (Clock::Time() < _toldOfReachAt + pause || !_attacker.IsSilentBeyondReach(enemy)) return;
    _toldOfReachAt = Clock::Time();
    SimpleCharacterFlyingText(FlyingType::Error).ShowText(_movement.View(), "TOO FAR! GO CLOSER");
}

// Battle areas

void PlayerCombatController::Enter() {
    InsideBattleArea = true;
    if (_enabledWeaponPanel && !_isShowedWeaponPanel) SetWeaponPanelShown(true);
}

void PlayerCombatController::Exit() {
    InsideBattleArea = false;
    if (_isShowedWeaponPanel) SetWeaponPanelShown(false);
}

void PlayerCombatController::SetWeaponPanelShown(bool isShown) {
    _isShowedWeaponPanel = isShown;
    _panelOfArea = _weaponPanelUses.TakeIf(isShown);
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    _clearView = isShown ? hud.ClearForFight() : Undo(); // once the last enemy has fallen, the rewards fly to the level and the wallet
    if (isShown) {
        _coveredByPanel = {HudElementType::InventoryBat, HudElementType::ResourceFeedback};
        std::erase_if(_coveredByPanel, [&](HudElementType type) { return !hud.IsVisible(type); }); // an island never shows them
    }
    for (HudElementType type : _coveredByPanel) hud.SetVisible(type, !isShown, true);
}

} // namespace Vantor
