/*
 * Gives the player's hands to one tool at a time. Each Update first lets all tools do their
 * secondary work, then picks the first that wants to be active, and runs only that one. Changes of
 * tool go through TrySetActiveTool, whether they come from Update, a melee block or Disable.
 */
#include "player/tools/PlayerToolsController.h"

#include "units/skin/CharacterSkin.h"

namespace Vantor {

PlayerToolsController::PlayerToolsController(PlayerState& playerState, Character& player, const PlayerMeleeFarmerConfig& meleeConfig)
    : _playerState(playerState),
      _viewUpdater(player.Skin().PistolPoint()),
      _rangedAttackerTool(Make<PlayerRangedAttackerTool>(player)),
      _meleeAttackerTool(Make<PlayerMeleeAttackerTool>()),
      _farmerTool(Make<PlayerFarmerTool>(playerState, player, meleeConfig, _viewUpdater)),
      _allTools{_meleeAttackerTool.get(), _farmerTool.get(), _rangedAttackerTool.get()} {
    _farmerTool->Enable();
}

void PlayerToolsController::Update(float deltaTime) {
    for (IPlayerTool* tool : _allTools) tool->SecondaryUpdate(deltaTime);
    TrySetActiveTool(FindActiveTool());
    if (_currentActiveTool) _currentActiveTool->ActiveUpdate(deltaTime);
}

IPlayerTool* PlayerToolsController::FindActiveTool() const {
    if (!_enabled) return nullptr;
    // The order of _allTools decides when several tools ask at once. A melee block passes over the
    // melee attacker only; the farmer tool may still be picked.
    for (IPlayerTool* tool : _allTools)
        if (tool->ShouldBeActive() && !(_meleeBlocked && tool == _meleeAttackerTool.get())) return tool;
    return nullptr;
}

void PlayerToolsController::TrySetActiveTool(IPlayerTool* tool) {
    if (tool == _currentActiveTool) return;
    // The old tool lets go before the new one starts, and the pointer changes last because
    // Activate is given the previous tool. Either side may be null.
    if (_currentActiveTool) _currentActiveTool->Deactivate(tool);
    if (tool) tool->Activate(_currentActiveTool);
    _currentActiveTool = tool;
}

void PlayerToolsController::Enable() {
    _enabled = true;
    // After Disable the gun is no longer the active tool, so lifting its block does not start it;
    // the next Update chooses a tool.
    _gunAway.Now();
    _farmerTool->Enable();
}

void PlayerToolsController::Disable() {
    _enabled = false;
    _gunAway = _rangedAttackerTool->Block();
    _farmerTool->Disable();
    TrySetActiveTool(nullptr);
}

void PlayerToolsController::SetToolLevel(int newLevel) {
    _playerState.ToolLevel = newLevel;
    _viewUpdater.SetTool(newLevel);
}

void PlayerToolsController::BlockMeleeTools() { SetMeleeBlocked(true); }

void PlayerToolsController::UnblockMeleeTools() { SetMeleeBlocked(false); }

void PlayerToolsController::SetMeleeBlocked(bool isBlocked) {
    _meleeBlocked = isBlocked;
    TrySetActiveTool(FindActiveTool());
}

void PlayerToolsController::ActivateGoldenBat(float damageMultiply) {
    _viewUpdater.SetGoldenTool();
    _farmerTool->ActivateMultiplier(damageMultiply);
}

void PlayerToolsController::DeactivateGoldenBat() {
    // The golden bat changed only the view, so the stored level still says which tool to show.
    _viewUpdater.SetTool(_playerState.ToolLevel);
    _farmerTool->DeactivateMultiplier();
}

} // namespace Vantor
