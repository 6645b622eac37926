/*
 * Holds the player's tools together with the switches that limit which of them may be put in
 * charge.
 */
#pragma once

#include "core/persistence/GameState.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/farming/PlayerMeleeAttackerTool.h"
#include "player/tools/PlayerRangedAttackerTool.h"

namespace Vantor {

// Chooses the player's active tool. The bat takes precedence over the gun.
class PlayerToolsController final : public Owner {
public:
    PlayerToolsController(PlayerState& playerState, Character& player, const PlayerMeleeFarmerConfig& meleeConfig);

    PlayerFarmerTool& Farmer() const { return *_farmerTool; }

    PlayerRangedAttackerTool& RangedAttacker() const { return *_rangedAttackerTool; }

    void Update(float deltaTime);
    void Enable();
    void Disable(); // no tool is active until `Enable`
    void SetToolLevel(int newLevel); // does not save
    void BlockMeleeTools();
    void UnblockMeleeTools();
    void ActivateGoldenBat(float damageMultiply);
    void DeactivateGoldenBat();

private:
    void SetMeleeBlocked(bool isBlocked);
    IPlayerTool* FindActiveTool() const;
    void TrySetActiveTool(IPlayerTool* tool);

    PlayerState& _playerState;
    // It must stay above _farmerTool, whose construction uses it: members are built in the order
    // of declaration.
    PlayerMeleeViewUpdater _viewUpdater;
    Own<PlayerRangedAttackerTool> _rangedAttackerTool;
    Own<PlayerMeleeAttackerTool> _meleeAttackerTool;
    Own<PlayerFarmerTool> _farmerTool;
    // These pointers do not own the tools. The constructor fills the list from the three members
    // above, so it has to be declared after them.
    std::vector<IPlayerTool*> _allTools; // by priority
    // Null while no tool is in use.
    IPlayerTool* _currentActiveTool = nullptr;
    // Keeps the gun blocked from Disable until Enable.
    Undo _gunAway;
    bool _enabled = true, _meleeBlocked = false;
};

} // namespace Vantor
