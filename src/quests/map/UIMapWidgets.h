#pragma once

#include "core/Core.h"
#include "core/utility/FormatText.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// A gang's boss on the world map, with a bar for the captured share of the city. It animates in real time.
class UIMapViewBossIcon final : public Component {
public:
    enum class Mode { Locked, Progress, Complete };

    void Setup(std::shared_ptr<const Sprite> icon, std::string_view text);
    void SetMode(Mode mode);

    void SetProgress(float progress) { _bar->SetFilled(progress); }

    void Appear();
    Routine AnimateProgress(float newProgress);

    Object& CenterPivot() const { return *_centerPivot; }

    Rectangle& BaseRectTransform() const { return *_baseRectTransform; } // what is positioned on the map

    static void Describe(Describer<UIMapViewBossIcon>& type) {
        using B = UIMapViewBossIcon;
        type.Fields<&B::_bar, &B::_icon, &B::_text, &B::_lockedPivot, &B::_unlockedPivot, &B::_progressPivot, &B::_completePivot,
            &B::_centerPivot, &B::_baseRectTransform>();
    }

private:
    Ref<Image> _bar, _icon;
    Ref<Label> _text;
    Ref<Object> _lockedPivot, _unlockedPivot, _progressPivot, _completePivot, _centerPivot;
    Ref<Rectangle> _baseRectTransform;
};

// One boss in UIMapViewProgressPanel.
class UIMapViewProgressPanelHead final : public Component {
public:
    void Cross();

    void Unlock() { _lock->SetActive(false); }

    static void Describe(Describer<UIMapViewProgressPanelHead>& type) {
        using H = UIMapViewProgressPanelHead;
        type.Fields<&H::_tick, &H::_completeOverpaint, &H::_lock>();
    }

private:
    Ref<Image> _tick, _completeOverpaint, _lock;
};

// The row of mini-bosses that leads to the final boss.
class UIMapViewProgressPanel final : public Component {
public:
    void CrossHead(int bossIndex); // the last mini-boss also unlocks the final boss

    void UnlockLastBoss() { _heads.at(_heads.size() - 1)->Unlock(); }

    static void Describe(Describer<UIMapViewProgressPanel>& type) {
        using P = UIMapViewProgressPanel;
        type.Fields<&P::_heads, &P::_fill, &P::_text, &P::_textFormat, &P::_wonText>();
    }

private:
    std::vector<Ref<UIMapViewProgressPanelHead>> _heads; // the last is the final boss
    std::vector<Ref<Image>> _fill; // the segments between them
    Ref<Label> _text;
    FormatText<2> _textFormat; // {0}: beaten mini-bosses, {1}: all
    std::string _wonText; // once the final boss is beaten
};

// A district's name on the world map, with a dot for each step.
class UIMapViewDistrictLabel final : public Component {
public:
    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    void SetDotsEmpty() { SetDots(0); } // not used in this city

    void SetDotsFilled() { SetDots(DotCount()); } // not used in this city

    int DotCount() const { return int(_filledDots.size()); }

    void SetDots(int filled);
    Routine SetDotsAnimated(int completedStepIndex); // fills the earlier dots at once
    void SetIconSprite(const std::shared_ptr<const Sprite>& sprite); // not used in this city

    static void Describe(Describer<UIMapViewDistrictLabel>& type) {
        using L = UIMapViewDistrictLabel;
        type.Fields<&L::_emptyDots, &L::_filledDots, &L::_iconImages>();
    }

private:
    std::vector<Ref<Object>> _emptyDots, _filledDots; // a pair for each step
    std::vector<Ref<Image>> _iconImages;
};

} // namespace Vantor
