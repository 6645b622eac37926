/*
 * Shows one bar for two sources, air and reload, each with its own flag; the bar is visible while
 * either flag is set. It follows the root bone's position at a fixed offset, without taking on its
 * rotation.
 */
#include "hud/feedback/StatusBar.h"

#include "core/utility/Fading.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

void StatusBar::OnPrepared() { SetVisibility(GetObject(), 0); }

void StatusBar::OnStarted() {
    _root = GetObject().GetUp<Character>(Inactive::Include).Skin().RootBone();
    _deltaPosition = GetObject().Position() - _root->Position();
}

void StatusBar::OnLateFrame() { GetObject().SetPosition(_root->Position() + _deltaPosition); }

// The thresholds for showing and hiding differ, so that the bar does not flicker.
void StatusBar::ChangeProgress(float amount, StatusType statusType) {
    constexpr float Full = 0.99f, Fade = 0.5f; // s
    switch (statusType) {
    // At 0.97 a hidden bar stays hidden and a shown one stays shown.
    case StatusType::Air: _shownAir = amount < (_shownAir ? Full : 0.95f); break;
    case StatusType::Reload: _shownReload = amount > (_shownReload ? 0.01f : 0.05f) && amount <= Full; break;
    default: throw OutOfRange("statusType");
    }
    bool isShown = _shownAir || _shownReload;
    // Skipped when hiding, so the bar fades out with its last fill and color.
    if (isShown) {
        _fill->Filled = amount;
        _fill->Tint = _shownReload ? _reloadColor : _airColor;
    }
    if (std::exchange(_isShown, isShown) != isShown) FadeTo(GetObject(), isShown ? 1 : 0, Fade);
}

} // namespace Vantor
