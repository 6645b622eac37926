#include "player/tools/PlayerToolsController.h"

#include "core/services/ServiceMakers.h"

namespace Vantor {

PlayerToolsController::PlayerToolsController(PlayerState& playerState, Character& player)
    : _playerState(playerState), _rangedAttackerTool(Make<PlayerRangedAttackerTool>(player)) {
    NotYet("PlayerMeleeAttackerTool");
    NotYet("PlayerFarmerTool");
    _allTools = {_rangedAttackerTool.get()};
}

void PlayerToolsController::Update(float deltaTime) {
    for (IPlayerTool* tool : _allTools) tool->SecondaryUpdate(deltaTime);
    TrySetActiveTool(FindActiveTool());
    if (_currentActiveTool) _currentActiveTool->ActiveUpdate(deltaTime);
}

IPlayerTool* PlayerToolsController::FindActiveTool() const {
    if (!_enabled) return nullptr;
    for (IPlayerTool* tool : _allTools)
        if (tool->ShouldBeActive()) return tool;
    return nullptr;
}

void PlayerToolsController::TrySetActiveTool(IPlayerTool* tool) {
    if (tool == _currentActiveTool) return;
    if (_currentActiveTool) _currentActiveTool->Deactivate(tool);
    if (tool) tool->Activate(_currentActiveTool);
    _currentActiveTool = tool;
}

void PlayerToolsController::Enable() {
    _enabled = true;
    _rangedAttackerTool->Enable();
}

void PlayerToolsController::Disable() {
    _enabled = false;
    _rangedAttackerTool->Disable();
    TrySetActiveTool(nullptr);
}

void PlayerToolsController::SetToolLevel(int newLevel) {
    _playerState.ToolLevel = newLevel;
    NotYet("PlayerMeleeViewUpdater"); // shows the bat of that level
}

void PlayerToolsController::BlockMeleeTools() { NotYet("PlayerMeleeAttackerTool"); }

void PlayerToolsController::UnblockMeleeTools() { NotYet("PlayerMeleeAttackerTool"); }

void PlayerToolsController::ActivateGoldenBat(float) { ThrowNotBuilt("PlayerFarmerTool"); }

void PlayerToolsController::DeactivateGoldenBat() { ThrowNotBuilt("PlayerFarmerTool"); }

} // namespace Vantor
