#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "core/Core.h"
#include "units/model/Unit.h"

namespace Vantor {

class PlayerMovement;
class PlayerRangedAttackerTool;
class PlayerSkillBlocker;

// Whether the player is in a fight. While he is, he climbs nothing, and his gun looks for targets by itself.
class PlayerCombatController final : public Owner, public IBattleAreaHandler {
public:
    PlayerCombatController(PlayerMovement& movement, PlayerRangedAttackerTool& attacker, PlayerSkillBlocker& skillBlocker);

    bool InCombat = false;
    bool InsideBattleArea = false;

    void Update(float deltaTime);

    void ActivateWeaponPanel() { _enabledWeaponPanel = true; } // shows from the next battle area on

    void Enter(); // a battle area
    void Exit();

    void Enter(BattleArea&) override { Enter(); }

    void Exit(BattleArea&) override { Exit(); }

    void OnHealthChanged(const HealthChangedContext& change);
    void StopCombat(); // he has died

private:
    void UpdateCombat(float deltaTime);
    void SetTargeting(bool isEnabled);
    void SetWeaponPanelShown(bool isShown);

    PlayerMovement& _movement;
    PlayerRangedAttackerTool& _attacker;
    PlayerSkillBlocker& _skillBlocker;
    float _inCombatTimer = 0; // seconds that it goes on without an enemy
    bool _wasTargetingEnable = true; // as the gun was last told
    bool _enabledWeaponPanel, _isShowedWeaponPanel = false;
};

} // namespace Vantor
