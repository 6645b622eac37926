/*
 * Offers the gun tool one attacker and hides the three parts behind it. Commands about the target
 * only change the shared targeting, which the running parts read for themselves; the other
 * commands are passed on to the parts.
 */
#pragma once

#include "player/attacker/Attacker.h"
#include "player/attacker/WeaponVisualHandler.h"

namespace Vantor {

// The player's attack with one gun or throwable. The gun tool builds one for each weapon change and drives it.
class BasicAttacker final : public IAttacker {
public:
    BasicAttacker(Character& character, CharacterGender characterGender, PlayerAttackerConfig config);

    float TimeToSwitchTargets() const override { return 1; }

    bool FinishedWithTarget() const override { return !_targeting.IsTargetAlive(); }

    bool CanRotate() const override { return !_movement->IsFixated(); }

    bool IsReady() const override { return _shooting->IsReady(); }

    void Run(bool sameWeapon) override;
    void Stop() override;
    void ShowWeaponInstant() override;
    void HideWeaponInstant() override;

    // Sets a flag and fires nothing itself. The body turns to the target only while this flag, a
    // live target in range and a released stick come together.
    void StartAttacking() override { _targeting.IsAttacking = true; }

    void StopAttacking() override { _targeting.IsAttacking = false; }

    void SetTarget(IUnitView& target) override { _targeting.Target = target; }

    void StartReload() override;
    void EndReload() override;

    void DeInit() override { _visuals->DeInit(); }

private:
    // Declared before the parts, which keep references to it and so must be destroyed first.
    PlayerAttackerConfig _config;
    AttackerTargeting _targeting;
    Own<MovementAndRotationHandler> _movement;
    Own<ShootingHandler> _shooting;
    Own<WeaponVisualHandler> _visuals;
};

} // namespace Vantor
