#pragma once

#include "core/persistence/InventoryState.h"
#include "player/attacker/Attacker.h"
#include "player/tools/PlayerTool.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

// The attacker and the three target searches of one weapon.
struct HeldWeapon {
    WeaponAnimationType AnimationType = WeaponAnimationType::Fists;
    Own<IAttacker> Attacker;
    Own<ITargeting> Targeting; // of the attack
    Own<ITargeting> InCombatTargeting; // finding an enemy starts combat
    Own<ITargeting> OutCombatTargeting; // combat lasts while it finds an enemy
};

// The player's gun. It picks its target by itself and fires while the stick is released.
class PlayerRangedAttackerTool final : public IPlayerTool {
public:
    explicit PlayerRangedAttackerTool(Character& player) : _player(player) {}

    bool ShouldBeActive() const override { return _combatEnabled; }

    void SecondaryUpdate(float) override {}

    void Activate(IPlayerTool* previousTool) override;
    void Deactivate(IPlayerTool* nextTool) override;
    void ActiveUpdate(float deltaTime) override;

    bool HasWeapon() const { return _weapon.Attacker != nullptr; }

    bool CanRotate() const { return !HasWeapon() || _weapon.Attacker->CanRotate(); }

    bool IsEnabled() const { return _enabled; }

    bool IsAttacking() const { return _attacking; }

    WeaponAnimationType CurrentAnimationType() const { return _weapon.AnimationType; }

    Undo Block() { return _blocks.Take(); } // it neither aims nor fires until the Undo

    void EnableVisual();
    void DisableVisual();
    void EnableTargeting(); // a fight may begin
    void DisableTargeting();
    IUnitView* FindInCombatTarget() const;
    IUnitView* FindOutCombatTarget() const;
    static bool IsDangerousTarget(const Character* character); // a bandit or a policeman
    void StartReload();
    void EndReload();

    void ChangeWeapon(const WeaponSpecification& specification);
    void ChangeWeapon(HeldWeapon weapon);
    void ClearCurrentWeapon();

    void OnDeath();

    Event<const PlayerTargetChangedEventArgs&> ProbableTargetChanged;

private:
    HeldWeapon CreateAttackerAndTargeting(const WeaponSpecification& spec) const;
    void Attack(IUnitView& target);
    void LoseTarget();
    void Enable(); // no effect while it is blocked
    void Disable();
    void SetBlocked(bool isBlocked);

    Character& _player;
    HeldWeapon _weapon; // the searches stay after the weapon is cleared
    Ref<IUnitView> _target;
    Undo _unfoldedPanel; // while it looks for targets
    Holds _blocks{[this](bool isBlocked) { SetBlocked(isBlocked); }};
    bool _attacking = false, _enabled = true, _combatEnabled = false, _visualEnabled = false;
};

} // namespace Vantor
