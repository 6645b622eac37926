/*
 * Fills and animates two overheads, one for repeated collectables and one for weapons on the
 * ground. Callers push in the texts, images and timer values, and the repeated one passes presses
 * of its button back through its Clicked event. Neither decides what is offered or when.
 */
#include "economy/collectables/CollectableOverheads.h"

#include "core/utility/PairTimeFormatter.h"
#include "platform/base/Text.h"

namespace Vantor {

Tween SwellAndSettle(Object& thing, float inDuration, float outDuration) {
    // Both targets are absolute, so a thing that starts at scale 0 still ends at 1.
    return Sequence(thing)
        .Append(ScaleTo(thing, 1.5f, inDuration).With(Ease::OutQuad))
        .Append(ScaleTo(thing, 1, outDuration).With(Ease::InQuad));
}

void UIRepeatedCollectableOverhead::OnPrepared() {
    _takeButton->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
}

void UIRepeatedCollectableOverhead::SetModel(const RepeatedCollectableModel& model) {
    _icon->SetSprite(model.Icon);
    _amountText->SetText(model.AmountText);
}

void UIRepeatedCollectableOverhead::ShowContainers(bool isOfferShown, bool isTimerShown) {
    _activeContainer->SetActive(isOfferShown);
    _timerContainer->SetActive(isTimerShown);
}

void UIRepeatedCollectableOverhead::UpdateTimer(TimeSpan timeSpan, float fillAmount) {
    _timerText->SetText(PairTimeFormatter::Format(timeSpan, PairTimeFormatFlags::AppendZeroSecondaryValue));
    _fillImage->SetFilled(fillAmount);
    _maskFillImage->SetFilled(fillAmount);
}

Tween UIRepeatedCollectableOverhead::ScaleAppearTimerTween(float inDuration, float outDuration) {
    // The old tween is killed before the scale is zeroed, or it could overwrite the new start.
    KillTweens(*_timerContainer, {}, true);
    _timerContainer->SetLocalScale({});
    return SwellAndSettle(*_timerContainer, inDuration, outDuration);
}

// Levels count from 0 and are shown from 1.
void UIWeaponCollectOverhead::Init(
    std::string_view title, int level, const std::shared_ptr<Material>& underlayMaterial, Color glowColor, bool legendary) {
    _titleLabel->SetText(title);
    _levelLabel->SetText(Format(_format, level + 1));
    for (const auto& label : {_titleLabel, _levelLabel}) {
        // White is set explicitly, so a plate that showed a legendary weapon before loses that
        // colour when it is filled again.
        label->SetColor(legendary ? _legendaryTextColor : Color{1, 1, 1, 1});
        label->SetMaterial(underlayMaterial);
    }
    _gradientImage->SetRgb(glowColor);
    _legendaryFX->SetActive(legendary);
}

} // namespace Vantor
