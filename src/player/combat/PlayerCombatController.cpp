/*
 * Update runs the fight each frame: it first settles InCombat from the enemies the gun finds, then
 * switches climbing and targeting to match. Battle areas come in separately through Enter and
 * Exit; they allow targeting without an enemy in sight and switch the HUD, but do not turn
 * climbing off. SetTargeting passes on changes only, so it can be called every frame.
 */
#include "player/combat/PlayerCombatController.h"

#include "hud/switcher/HudVisibilitySwitcher.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "player/movement/PlayerMovement.h"
#include "player/movement/RunState.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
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
    bool isRunning = _movement.IsInState<RunState>();
    // Outside this case climbing comes back, unless the Parkour skill is locked; then it is left
    // as it is.
    if (InCombat && isRunning)
        _movement.DisableClimbing();
    else if (!_skillBlocker.IsLocked(PlayerSkillType::Parkour))
        _movement.EnableClimbing();
    bool canFight = isRunning && _movement.IsEnabled() && !Services::Get<CharacterUnitService>().IsDead(_movement.View());
    SetTargeting(canFight && IsFighting());
}

// Combat begins with an enemy near and in sight. It continues with one a little farther away or behind cover.
void PlayerCombatController::UpdateCombat(float deltaTime) {
    constexpr float combatTime = 1; // seconds
    if (InCombat) {
        // The timer drains without an enemy and refills with one: from 1, a gap of 0.4 s leaves
        // 0.6, and 0.2 s of contact makes it 0.8. Combat ends at 0.
        _inCombatTimer = std::clamp(_inCombatTimer + (_attacker.FindOutCombatTarget() ? deltaTime : -deltaTime), 0.0f, combatTime);
        InCombat = _inCombatTimer > 0;
    } else if (_attacker.FindInCombatTarget()) {
        InCombat = true;
        _inCombatTimer = combatTime;
    }
}

void PlayerCombatController::SetTargeting(bool isEnabled) {
    // The remembered value starts as true, so a first call with false still reaches the gun.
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
    if (change.Delta < 0 && PlayerRangedAttackerTool::IsDangerousTarget(source)) InCombat = true;
}

// Battle areas

void PlayerCombatController::Enter() {
    InsideBattleArea = true;
    // The flag keeps a repeated Enter from showing the panel twice.
    if (_enabledWeaponPanel && !_isShowedWeaponPanel) SetWeaponPanelShown(true);
}

void PlayerCombatController::Exit() {
    InsideBattleArea = false;
    if (_isShowedWeaponPanel) SetWeaponPanelShown(false);
}

void PlayerCombatController::SetWeaponPanelShown(bool isShown) {
    _isShowedWeaponPanel = isShown;
    // The area has its own hold on the panel, apart from those handed out by ShowWeaponPanel. The
    // two elements below follow the area alone.
    _panelOfArea = _weaponPanelUses.TakeIf(isShown);
    for (HudElementType type : {HudElementType::InventoryBat, HudElementType::ResourceFeedback})
        Services::Get<HudVisibilitySwitcher>().SetVisible(type, !isShown, true);
}

} // namespace Vantor
