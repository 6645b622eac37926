#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "core/Core.h"
#include "units/model/Unit.h"

namespace Vantor {

class PlayerMovement;
class PlayerRangedAttackerTool;
class PlayerSkillBlocker;

// Decides whether the player is in a fight. In a fight climbing is off and the gun looks for targets.
class PlayerCombatController final : public Owner, public IBattleAreaHandler {
public:
    PlayerCombatController(PlayerMovement& movement, PlayerRangedAttackerTool& attacker, PlayerSkillBlocker& skillBlocker);

    bool InCombat = false;
    bool InsideBattleArea = false;

    bool IsFighting() const { return InCombat || InsideBattleArea; }

    void Update(float deltaTime);

    void ActivateWeaponPanel() { _enabledWeaponPanel = true; } // shows from the next battle area on

    Undo ShowWeaponPanel() { return _weaponPanelUses.Take(); } // until the Undo

    void Enter(); // the player enters a battle area
    void Exit();

    void Enter(BattleArea&) override { Enter(); }

    void Exit(BattleArea&) override { Exit(); }

    void OnHealthChanged(const HealthChangedContext& change);
    void StopCombat(); // called on death

private:
    void UpdateCombat(float deltaTime);
    void SetTargeting(bool isEnabled);
    void SetWeaponPanelShown(bool isShown);

    PlayerMovement& _movement;
    PlayerRangedAttackerTool& _attacker;
    PlayerSkillBlocker& _skillBlocker;
    float _inCombatTimer = 0; // seconds that combat continues without an enemy
    bool _wasTargetingEnable = true; // the value last passed to the gun
    bool _enabledWeaponPanel, _isShowedWeaponPanel = false;
    Holds _weaponPanelUses;
    Undo _panelOfArea;
};

} // namespace Vantor
