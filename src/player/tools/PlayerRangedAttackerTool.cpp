#include "player/tools/PlayerRangedAttackerTool.h"

#include "core/services/ServiceMakers.h"
#include "player/input/RawInput.h"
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
    _enabled = true;
    if (!_combatEnabled || !HasWeapon()) return;
    _weapon.Attacker->Run(false);
    if (_attacking) _weapon.Attacker->StartAttacking();
}

void PlayerRangedAttackerTool::Disable() {
    if (_combatEnabled && HasWeapon()) _weapon.Attacker->Stop();
    _enabled = false;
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
    NotYet("PlayerWeaponsManager"); // shows its panel
    if (HasWeapon()) _weapon.Attacker->Run(true);
}

void PlayerRangedAttackerTool::DisableTargeting() {
    _combatEnabled = false;
    _target = nullptr;
    if (std::exchange(_attacking, false) && HasWeapon()) _weapon.Attacker->StopAttacking();
    NotYet("PlayerWeaponsManager"); // hides its panel
    if (HasWeapon()) _weapon.Attacker->Stop();
}

IUnitView* PlayerRangedAttackerTool::FindInCombatTarget() const {
    return _weapon.InCombatTargeting ? _weapon.InCombatTargeting->FindTarget(false) : nullptr;
}

IUnitView* PlayerRangedAttackerTool::FindOutCombatTarget() const {
    return _weapon.OutCombatTargeting ? _weapon.OutCombatTargeting->FindTarget(false) : nullptr;
}

bool PlayerRangedAttackerTool::IsDangerousTarget(const Character* character) {
    NotYet("Policeman"); // he is one, too
    return dynamic_cast<const Bandit*>(character) != nullptr;
}

// Another target takes over only when he moves, or when the old one is dead: else the gun would swing to and fro.
void PlayerRangedAttackerTool::ActiveUpdate(float) {
    if (!_enabled || !_combatEnabled || !HasWeapon()) return;
    IUnitView* found = _weapon.Targeting->FindTarget(_attacking);
    if (!found) {
        if (_attacking) LoseTarget();
    } else if (!_attacking) {
        Attack(*found);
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

void PlayerRangedAttackerTool::ChangeWeapon(const WeaponSpecification& specification) { ChangeWeapon(MakeWeapon(specification)); }

void PlayerRangedAttackerTool::ChangeWeapon(HeldWeapon weapon) {
    ClearCurrentWeapon();
    _weapon = std::move(weapon);
    if (!_combatEnabled) {
        if (_visualEnabled) _weapon.Attacker->ShowWeaponInstant();
        return;
    }
    _weapon.Attacker->Run(false);
    if (_target && !_weapon.Targeting->CanTarget(*_target)) {
        ProbableTargetChanged.Raise({nullptr, true});
        _target = nullptr;
    }
}

void PlayerRangedAttackerTool::ClearCurrentWeapon() {
    if (!HasWeapon()) return;
    Own<IAttacker> attacker = std::move(_weapon.Attacker);
    attacker->HideWeaponInstant();
    if (std::exchange(_attacking, false)) attacker->StopAttacking();
    attacker->Stop();
    attacker->DeInit();
}

HeldWeapon PlayerRangedAttackerTool::MakeWeapon(const WeaponSpecification&) const {
    ThrowNotBuilt("BasicAttacker"); // nobody can hold a weapon
}

} // namespace Vantor
