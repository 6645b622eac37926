#pragma once

#include "core/utility/FormatText.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/overheads/UITipOnCircle.h"

#include <memory>
#include <string>
#include <string_view>

namespace Vantor {

// The small overhead widgets. Services set their content; UIOverheadSystem shows and places them.

class UIBuildingEntranceOverhead final : public UIOverheadElement {};

class UIHandOverhead final : public UIOverheadElement {};

class UICharacterSpeechOverhead final : public UIOverheadElement {
public:
    void SetText(std::string_view text) { _label->SetText(text); }

    static void Describe(Describer<UICharacterSpeechOverhead>& type) {
        type.Base<UIOverheadElement>().Fields<&UICharacterSpeechOverhead::_label>();
    }

private:
    Ref<Label> _label;
};

// Not used in this city.
class UIPlayerTextPopupOverhead final : public UIOverheadElement {
public:
    void SetText(std::string_view text) { _text->SetText(text); }

    static void Describe(Describer<UIPlayerTextPopupOverhead>& type) {
        type.Base<UIOverheadElement>().Fields<&UIPlayerTextPopupOverhead::_text>();
    }

private:
    Ref<Label> _text;
};

// Makes a text popup rise and fade out. Not used in this city.
class UIPlayerTextPopupOverheadAnimation final : public UIOverheadAnimation {
public:
    Tween CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;
    Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;

    void HideImmediately() override {}

    static void Describe(Describer<UIPlayerTextPopupOverheadAnimation>& type) {
        type.Fields<&UIPlayerTextPopupOverheadAnimation::_baseCanvas, &UIPlayerTextPopupOverheadAnimation::_text,
            &UIPlayerTextPopupOverheadAnimation::_downYOffset, &UIPlayerTextPopupOverheadAnimation::_upYOffset,
            &UIPlayerTextPopupOverheadAnimation::_animTime>();
    }

private:
    Ref<AlphaGroup> _baseCanvas;
    Ref<Label> _text;
    float _downYOffset = -20, _upYOffset = 50; // canvas units
    float _animTime = 2; // seconds
};

// An overhead steering wheel that shows how far the player steers. Not used in this city.
class UIOverheadSteeringWheel final : public UIOverheadElement {
public:
    void SetWheel(float rotationPercentage); // -1 to 1

    static void Describe(Describer<UIOverheadSteeringWheel>& type) {
        type.Base<UIOverheadElement>().Fields<&UIOverheadSteeringWheel::_wheelImage, &UIOverheadSteeringWheel::_maxRotationAmount>();
    }

private:
    Ref<Image> _wheelImage;
    float _maxRotationAmount = 90; // degrees
};

// What a converter takes and gives. Not used in this city.
class UIConverterOverhead final : public UITipOverhead {
public:
    void SetAmounts(int fromAmount, int toAmount);

    static void Describe(Describer<UIConverterOverhead>& type) {
        type.Base<UITipOverhead>().Fields<&UIConverterOverhead::_fromAmountLabel, &UIConverterOverhead::_toAmountLabel>();
    }

private:
    Ref<Label> _fromAmountLabel, _toAmountLabel;
};

// What is still missing to open something.
class UIUnlockRequirementOverhead final : public UITipOverhead {
public:
    void SetIcon(std::shared_ptr<const Sprite> icon) { _icon->SetSprite(std::move(icon)); }

    void SetAmount(int amount, int max);
    void Bump(); // a short pulse when an item arrives

    void OnPrepared() override;

    static void Describe(Describer<UIUnlockRequirementOverhead>& type) {
        type.Base<UITipOverhead>()
            .Fields<&UIUnlockRequirementOverhead::_fillBar, &UIUnlockRequirementOverhead::_icon, &UIUnlockRequirementOverhead::_amount,
                &UIUnlockRequirementOverhead::_textFormat>();
    }

private:
    Ref<Image> _fillBar, _icon;
    Ref<Label> _amount;
    FormatText<2> _textFormat{"{0}/{1}"}; // {0}: missing, {1}: total
    Vector3 _startIconScale;
};

// Shows the progress of hacking a lock, which bursts at the end.
class UIHackOverhead final : public UIOverheadElement {
public:
    void ResetState(); // not used in this city

    void SetProgress(float progress) { _progress->SetFilled(progress); }

    Routine Unlock();

    void OnPrepared() override;

    static void Describe(Describer<UIHackOverhead>& type) {
        type.Base<UIOverheadElement>()
            .Fields<&UIHackOverhead::_progress, &UIHackOverhead::_lock, &UIHackOverhead::_lockTop, &UIHackOverhead::_lockBottom>();
    }

private:
    Ref<Image> _progress, _lock, _lockTop, _lockBottom;
    Vector3 _topPosition, _bottomPosition; // at rest
};

} // namespace Vantor
