/*
 * Keeps the bat's HUD badge in step with the saved tool level and holds the block on farming.
 * Disable stores the undo of that block and AddTool runs it. The golden bat changes only the badge
 * here, so ShowSavedBat can bring the ordinary icon and level back from the save.
 */
#include "player/farming/ToolService.h"

#include "construction/farming/FarmService.h"
#include "core/persistence/StateServices.h"
#include "hud/buttons/UIInventoryBat.h"
#include "platform/tweens/Tween.h"
#include "player/farming/PlayerMeleeView.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static UIInventoryBat& BatBadge() { return UISystem::Get<UIInventoryBat>(); }

static void ShowSavedBat() {
    int level = SavedGame().PlayerState.ToolLevel;
    BatBadge().SetIcon(Content::Only<MeleeFarmerAssets>().GetIcon(level));
    BatBadge().SetLevel(level);
}

void ToolService::OnStart() {
    BatBadge().SetVisible(SavedGame().ToolState.IsNotEmpty);
    ShowSavedBat();
}

void ToolService::AddTool() {
    // exchange returns the old flag, so FirstShow is skipped if the bat was already owned.
    if (!std::exchange(SavedGame().ToolState.IsNotEmpty, true)) BatBadge().FirstShow();
    _noFarming.Now();
}

void ToolService::Disable() { _noFarming = Services::Get<FarmService>().SetFarmable(false); }

// ShowSavedBat reads the level when it fires, not when LevelUp is called: 0.5 s in for a 1 s
// animation.
void ToolService::LevelUp() { After(*this, BatBadge().LevelUp().FullDuration() / 2, ShowSavedBat).On(TimeKind::Real); }

void ToolService::ActivateGoldenBat() {
    BatBadge().SetIcon(Content::Only<MeleeFarmerAssets>().GoldenIcon);
    BatBadge().EnableGoldenBat(true);
    BatBadge().LevelUp();
}

void ToolService::DeactivateGoldenBat() {
    ShowSavedBat();
    BatBadge().StopGoldenBatBlinking();
    BatBadge().EnableGoldenBat(false);
    BatBadge().LevelUp();
}

void ToolService::SetGoldenBatTimer(float timeLeftSeconds, float maxTimeSeconds) {
    BatBadge().SetGoldenBatTimer(timeLeftSeconds, maxTimeSeconds);
}

void ToolService::StartGoldenBatBlinking() { BatBadge().StartGoldenBatBlinking(); }

} // namespace Vantor
