#pragma once

#include "core/Core.h"
#include "core/utility/FormatText.h"
#include "core/utility/TimeSpanExtensions.h"
#include "platform/base/Event.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"
#include "platform/view/ParticleEffect.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <string>
#include <string_view>

namespace Vantor {

struct RepeatedCollectableModel {
    std::shared_ptr<const Sprite> Icon;
    std::string AmountText;
};

// The overhead of the nearest collectable point: its reward with a button to take it, or the countdown to its refill.
class UIRepeatedCollectableOverhead final : public UIOverheadElement {
public:
    Event<> Clicked;

    void SetModel(const RepeatedCollectableModel& model);

    void HideTimerAndMain() { ShowContainers(false, false); }

    void HideTimer() { ShowContainers(true, false); }

    void ShowTimer() { ShowContainers(false, true); }

    void UpdateTimer(TimeSpan timeSpan, float fillAmount);
    Tween ScaleAppearTimerTween(float inDuration, float outDuration);

    void OnPrepared() override;

    static void Describe(Describer<UIRepeatedCollectableOverhead>& type) {
        using Self = UIRepeatedCollectableOverhead;
        type.Base<UIOverheadElement>();
        type.Fields<&Self::_activeContainer, &Self::_timerContainer, &Self::_takeButton, &Self::_icon, &Self::_amountText,
            &Self::_timerText, &Self::_fillImage, &Self::_maskFillImage>();
    }

private:
    void ShowContainers(bool isOfferShown, bool isTimerShown);

    Ref<Object> _activeContainer, _timerContainer;
    Ref<UIButton> _takeButton;
    Ref<Image> _icon, _fillImage, _maskFillImage;
    Ref<Label> _amountText, _timerText;
};

// The name plate of a weapon that lies on the ground.
class UIWeaponCollectOverhead final : public UIOverheadElement {
public:
    Event<UIWeaponCollectOverhead&> CollectButtonClick;

    using UIOverheadElement::Init;
    void Init(std::string_view title, int level, const std::shared_ptr<Material>& underlayMaterial, Color glowColor, bool legendary);

    void Clicked() { CollectButtonClick.Raise(*this); }

    static void Describe(Describer<UIWeaponCollectOverhead>& type) {
        using Self = UIWeaponCollectOverhead;
        type.Base<UIOverheadElement>().Methods<&Self::Clicked>();
        type.Fields<&Self::_format, &Self::_titleLabel, &Self::_levelLabel, &Self::_gradientImage, &Self::_legendaryFX,
            &Self::_legendaryTextColor>();
    }

private:
    FormatText<1> _format; // of the level, with one placeholder
    Ref<Label> _titleLabel, _levelLabel;
    Ref<Image> _gradientImage;
    Ref<ParticleEffect> _legendaryFX;
    Color _legendaryTextColor;
};

Tween SwellAndSettle(Object& thing, float inDuration, float outDuration); // to one and a half times its size, and back to 1

} // namespace Vantor
