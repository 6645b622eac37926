#pragma once

#include "core/Core.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/base/Event.h"
#include "platform/time/Routine.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"
#include "platform/view/ParticleEffect.h"

#include <vector>

namespace Vantor {

// The large level bar of the quest-reward screen. Not used in this city.
class ExperienceBar final : public FadingHudElement {
public:
    void SetFillAmount(float fillAmount, bool isAnimated);
    Routine SetFillAmountRoutine(float value);

    bool IsAnimatingFillAmount() const { return _fillTween.IsActive(); }

    void AnimateFillAmountChangingState(bool isChanging); // the fill has another color while experience flies in
    void SetLevel(int levelIndex); // counted from 0, shown from 1
    void OnFlyIn();
    void BumpPanel();
    void BumpLevelText();

    void PlayLevelUpFx() { _levelUpFx->Play(); }

    void StopLevelUpFx() { _levelUpFx->Stop(); }

    Object& FlyEndAnchor() const { return *_flyEndAnchor; }

    void OnPrepared() override { _startColor = _fillImage->GetColor(); }

    static void Describe(Describer<ExperienceBar>& type) {
        using Bar = ExperienceBar;
        type.Base<FadingHudElement>();
        type.Fields<&Bar::_flyEndAnchor, &Bar::_fillFx, &Bar::_levelUpFx, &Bar::_fillImage, &Bar::_flyInColor,
            &Bar::_rectTransformsToBounce, &Bar::_level>();
    }

private:
    Ref<Object> _flyEndAnchor;
    Ref<ParticleEffect> _fillFx, _levelUpFx;
    Ref<Image> _fillImage;
    Color _flyInColor;
    std::vector<Ref<Object>> _rectTransformsToBounce;
    Ref<Label> _level;

    Color _startColor;
    Tween _fillTween, _colorTween;
};

// Passes the events of a level-up animation clip on to its presenter. Not used in this city.
class LevelUpAnimationEvent final : public Component {
public:
    Event<> LevelRefreshed, LevelUpAnimationEnded, SkillUnlockAnimationEnded;

    void RefreshLevel() { LevelRefreshed.Raise(); }

    void EndLevelUpAnimation() { LevelUpAnimationEnded.Raise(); }

    void EndSkillUnlockAnimation() { SkillUnlockAnimationEnded.Raise(); }

    static void Describe(Describer<LevelUpAnimationEvent>& type) {
        using Self = LevelUpAnimationEvent;
        type.Methods<&Self::RefreshLevel, &Self::EndLevelUpAnimation, &Self::EndSkillUnlockAnimation>();
    }
};

} // namespace Vantor
