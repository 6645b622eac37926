#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// The player's level, and how far the next one is. Levels count from 0 and are shown from 1.
class UIPlayerLevelBar final : public Component {
public:
    void SetLevel(int level, float progress);

    void SetProgress(float progress) { _levelProgress->SetFilled(progress); }

    void OnFlyIn(); // of experience
    Routine ShowLevelUpRoutine(int level);

    static void Describe(Describer<UIPlayerLevelBar>& type) {
        type.Fields<&UIPlayerLevelBar::_levelText, &UIPlayerLevelBar::_levelProgress, &UIPlayerLevelBar::_progressBar,
            &UIPlayerLevelBar::_flashImage>();
    }

private:
    void ShowLevel(int level);

    Ref<Label> _levelText;
    Ref<Image> _levelProgress;
    Ref<Object> _progressBar;
    Ref<Image> _flashImage; // over the whole bar
};

// How far the player has come, on the HUD.
class UIPlayerProgressionPanel final : public FadingHudElement {
public:
    UIPlayerLevelBar& PlayerLevelBar() const { return *_playerLevelBar; }

    static void Describe(Describer<UIPlayerProgressionPanel>& type) {
        type.Base<FadingHudElement>().Fields<&UIPlayerProgressionPanel::_playerLevelBar>();
    }

private:
    Ref<UIPlayerLevelBar> _playerLevelBar;
};

} // namespace Vantor
