#pragma once

#include "hud/feedback/ResourceCounters.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// Shows the player's level and the progress to the next. Levels count from 0 and are shown from 1.
class UIPlayerLevelBar final : public Component {
public:
    void SetLevel(int level, float progress);

    void SetProgress(float progress); // 1 after the last level there is

    void OnFlyIn(); // bounces the bar when a piece of experience arrives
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

// Shows the player's respect rank and the progress to the next. Ranks count from 0 and are shown from 1.
class RespectBar final : public Component {
public:
    void SetRank(int rank);

    void SetProgress(float progress); // 1 with the last rank there is

    void OnFlyIn(); // bounces the bar when a crown arrives

    static void Describe(Describer<RespectBar>& type) { type.Fields<&RespectBar::_rankLabel, &RespectBar::_progressImage>(); }

private:
    Ref<Label> _rankLabel;
    Ref<Image> _progressImage;
};

// The player's level, respect and money on the HUD. Each has a presenter of its own.
class UIPlayerProgressionPanel final : public FadingHudElement {
public:
    UIPlayerLevelBar& PlayerLevelBar() const { return *_playerLevelBar; }

    Vantor::RespectBar& RespectBar() const { return *_respectBar; }

    AlphaGroup& Shader() const { return *_shader; } // dims the screen behind a gain of experience

    // The path of what flies into the level bar. Crowns for the respect bar end there, too.
    Object& FlyStartPivot() const { return *_flyStartPivot; }

    Object& FlyMiddlePivot() const { return *_flyMiddlePivot; }

    Object& FlyEndPivot() const { return *_flyEndPivot; }

    // Only dollars are shown here; other types are ignored.
    void SetAmount(ResourceType type, int amount);
    void Bounce(ResourceType type);

    static void Describe(Describer<UIPlayerProgressionPanel>& type) {
        using Panel = UIPlayerProgressionPanel;
        type.Base<FadingHudElement>();
        type.Fields<&Panel::_playerLevelBar, &Panel::_respectBar, &Panel::_moneyCounter, &Panel::_shader, &Panel::_flyStartPivot,
            &Panel::_flyMiddlePivot, &Panel::_flyEndPivot>();
    }

private:
    Ref<UIPlayerLevelBar> _playerLevelBar;
    Ref<Vantor::RespectBar> _respectBar;
    Ref<UIPlayerProgressionPanelCounter> _moneyCounter;
    Ref<AlphaGroup> _shader;
    Ref<Object> _flyStartPivot, _flyMiddlePivot, _flyEndPivot;
};

} // namespace Vantor
