/*
 * Runs the player's gun by three flags: whether it is shown as the active tool, whether it may
 * act, and whether targeting is on. ActiveUpdate asks the weapon's own search for a target each
 * frame; Attack and LoseTarget then keep the stored target, the attacking flag, the attacker and
 * the listeners in step. The weapon may be swapped or taken away at any point, so calls to the
 * attacker depend on HasWeapon.
 */
#include "player/tools/PlayerRangedAttackerTool.h"

#include "city_life/police/Police.h"
#include "core/persistence/StateServices.h"
#include "core/services/Services.h"
#include "hud/input/RawInput.h"
#include "player/attacker/BasicAttacker.h"
#include "player/attacker/DistanceTargeting.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "units/character/Humanoids.h"

namespace Vantor {

void PlayerRangedAttackerTool::Activate(IPlayerTool*) {
    Enable();
    EnableVisual();
}

void PlayerRangedAttackerTool::Deactivate(IPlayerTool*) {
    Disable();
    DisableVisual();
}

void PlayerRangedAttackerTool::Enable() {
    // A block outlasts activation: the tool may be active and shown while it cannot act.
    // SetBlocked calls this again when the block ends.
    if (_blocks.Any()) return;
    _enabled = true;
    if (!_combatEnabled || !HasWeapon()) return;
    _weapon.Attacker->Run(false);
    // Disable leaves _attacking as it was, so an attack cut off by a block is taken up again here.
    // ActiveUpdate would not do it, because it calls StartAttacking only when an attack begins.
    if (_attacking) _weapon.Attacker->StartAttacking();
}

void PlayerRangedAttackerTool::Disable() {
    if (_combatEnabled && HasWeapon()) _weapon.Attacker->Stop();
    _enabled = false;
}

void PlayerRangedAttackerTool::SetBlocked(bool isBlocked) {
    if (isBlocked)
        Disable();
    else if (_visualEnabled) // it is the active tool
        Enable();
}

void PlayerRangedAttackerTool::EnableVisual() {
    _visualEnabled = true;
    if (HasWeapon()) _weapon.Attacker->ShowWeaponInstant();
}

void PlayerRangedAttackerTool::DisableVisual() {
    _visualEnabled = false;
    if (HasWeapon()) _weapon.Attacker->HideWeaponInstant();
}

// Fights

void PlayerRangedAttackerTool::EnableTargeting() {
    _combatEnabled = true;
    // The panel stays unfolded as long as this Undo is held; DisableTargeting gives it back.
    _unfoldedPanel = Services::Get<PlayerWeaponsManager>().EnablePanel();
    if (HasWeapon()) _weapon.Attacker->Run(true);
}

void PlayerRangedAttackerTool::DisableTargeting() {
    _combatEnabled = false;
    if (_target) ProbableTargetChanged.Raise({nullptr, true}); // else the ring would stay under the last target
    _target = nullptr;
    // The exchange comes first in the condition, so the flag is cleared even when there is no
    // weapon to stop.
    if (std::exchange(_attacking, false) && HasWeapon()) _weapon.Attacker->StopAttacking();
    _unfoldedPanel.Now();
    if (HasWeapon()) _weapon.Attacker->Stop();
}

IUnitView* PlayerRangedAttackerTool::FindInCombatTarget() const {
    return _weapon.InCombatTargeting ? _weapon.InCombatTargeting->FindTarget(false) : nullptr;
}

IUnitView* PlayerRangedAttackerTool::FindOutCombatTarget() const {
    return _weapon.OutCombatTargeting ? _weapon.OutCombatTargeting->FindTarget(false) : nullptr;
}

bool PlayerRangedAttackerTool::IsDangerousTarget(const Character* character) {
    return dynamic_cast<const Bandit*>(character) || dynamic_cast<const Policeman*>(character);
}

// Another target takes over only when the player moves or the old one is dead, so that the gun does not swing back and forth.
void PlayerRangedAttackerTool::ActiveUpdate(float) {
    if (!_enabled || !_combatEnabled || !HasWeapon()) return;
    IUnitView* found = _weapon.Targeting->FindTarget(_attacking);
    if (!found) {
        if (_attacking) LoseTarget();
    } else if (!_attacking) {
        Attack(*found);
        // Attack has just passed the target on, so the attacker has one before it starts. A mere
        // change of target, below, needs no second start.
        _weapon.Attacker->StartAttacking();
    } else if (found != _target.Get() && (Services::Get<RawInput>().TouchingMovement() || _weapon.Attacker->FinishedWithTarget())) {
        Attack(*found);
    }
}

void PlayerRangedAttackerTool::Attack(IUnitView& target) {
    ProbableTargetChanged.Raise({&target, true});
    _target = target;
    _attacking = true;
    _weapon.Attacker->SetTarget(target);
}

void PlayerRangedAttackerTool::LoseTarget() {
    ProbableTargetChanged.Raise({nullptr, true});
    _target = nullptr;
    _attacking = false;
    _weapon.Attacker->StopAttacking();
}

void PlayerRangedAttackerTool::OnDeath() {
    // The target and _attacking are kept here; DisableTargeting clears them.
    if (_attacking && HasWeapon()) _weapon.Attacker->StopAttacking();
    _enabled = false;
}

// Weapons

void PlayerRangedAttackerTool::StartReload() {
    if (HasWeapon()) _weapon.Attacker->StartReload();
}

void PlayerRangedAttackerTool::EndReload() {
    if (HasWeapon()) _weapon.Attacker->EndReload();
}

void PlayerRangedAttackerTool::ChangeWeapon(const WeaponSpecification& specification) {
    ChangeWeapon(CreateAttackerAndTargeting(specification));
}

void PlayerRangedAttackerTool::ChangeWeapon(HeldWeapon weapon) {
    // This also resets _attacking, so the next ActiveUpdate that finds a target goes through
    // Attack and StartAttacking for the new attacker, which knows nothing of the old one's target.
    ClearCurrentWeapon();
    _weapon = std::move(weapon);
    if (!_combatEnabled) {
        if (_visualEnabled) _weapon.Attacker->ShowWeaponInstant();
        return;
    }
    _weapon.Attacker->Run(false);
    // The old target may be out of the new weapon's reach, and listeners must then be told that it
    // is gone.
    if (_target && !_weapon.Targeting->CanTarget(*_target)) {
        ProbableTargetChanged.Raise({nullptr, true});
        _target = nullptr;
    }
}

void PlayerRangedAttackerTool::ClearCurrentWeapon() {
    if (!HasWeapon()) return;
    // Once it is moved out, HasWeapon is false for the rest of the teardown, and the attacker is
    // destroyed with this local variable. The three searches are left in place.
    Own<IAttacker> attacker = std::move(_weapon.Attacker);
    attacker->HideWeaponInstant();
    if (std::exchange(_attacking, false)) attacker->StopAttacking();
    attacker->Stop();
    attacker->DeInit();
}

// A fight begins with an enemy in sight, and goes on while one is a little farther away or behind cover.
HeldWeapon PlayerRangedAttackerTool::CreateAttackerAndTargeting(const WeaponSpecification& spec) const {
    // These are lower bounds. A weapon that reaches 5 m attacks within 5, starts combat within 7
    // and keeps it up within 7.5, so a target at the edge does not switch combat on and off. For
    // one that reaches 10 m all three searches get 10, and only the obstacle check tells them
    // apart.
    constexpr float InCombatMinDistance = 7, OutCombatMinDistance = 7.5f; // m
    auto& stats = Services::Get<WeaponStatsCalculator>();
    PlayerAttackerConfig config(spec, stats, Content::Only<WeaponConfigCollection>());
    CharacterGender gender = SavedGame().PlayerState.Gender;
    auto targeting = [&](float leastDistance, bool obstacleCheck) {
        return Make<DistanceTargeting>(_player, UnitRole::Enemy, std::max(config.AttackDistance, leastDistance), obstacleCheck);
    };
    return {config.AnimationType, Make<BasicAttacker>(_player, gender, config), targeting(0, !stats.IsIgnoringWalls(spec)),
        targeting(InCombatMinDistance, true), targeting(OutCombatMinDistance, false)};
}

} // namespace Vantor
