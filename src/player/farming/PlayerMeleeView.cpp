/*
 * Scales a bat model up as it enters the hand and down as it leaves, and swaps the model when the
 * tool changes. The updater remembers whether the bat is shown, so a new model takes over that
 * state. A tool has to be set before the updater's other calls, which use the current model.
 */
#include "player/farming/PlayerMeleeView.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

static constexpr float PoppedScale = 0.5f, PopSeconds = 0.3f;

void Check(const MeleeFarmerAssets& assets, Problems& problems) {
    if (assets.ToolLevelAssets.empty()) problems.Add("ToolLevelAssets", "there must be one bat at least");
}

void PlayerMeleeView::SetVisible() {
    _basis->SetActive(true);
    // A hide still running would otherwise finish later and switch the shown bat off.
    KillTweens(*_basis);
    _basis->SetLocalScale(Vector3(PoppedScale));
    ScaleTo(*_basis, 1, PopSeconds).With(Ease::OutBack);
}

void PlayerMeleeView::SetHidden() {
    KillTweens(*_basis);
    // Begins at full size, whatever size an interrupted pop-in had reached.
    _basis->SetLocalScale(Vector3(1));
    ScaleTo(*_basis, PoppedScale, PopSeconds).With(Ease::InBack).OnComplete(*this, [this] { SetHiddenInstantly(); });
}

void PlayerMeleeViewUpdater::SetTool(const PlayerMeleeView& prefab) {
    if (_currentTool) _currentTool->GetObject().Destroy();
    _currentTool = Clone(prefab, _pistolPoint.Get());
    _shown ? _currentTool->SetVisible() : _currentTool->SetHiddenInstantly();
}

void PlayerMeleeViewUpdater::Show() {
    _shown = true;
    _currentTool->SetVisible();
}

void PlayerMeleeViewUpdater::Hide() {
    _shown = false;
    _currentTool->SetHidden();
}

void PlayerMeleeViewUpdater::ShowInstantly() {
    _shown = true;
    _currentTool->SetVisibleInstantly();
}

void PlayerMeleeViewUpdater::HideInstantly() {
    _shown = false;
    _currentTool->SetHiddenInstantly();
}

} // namespace Vantor
