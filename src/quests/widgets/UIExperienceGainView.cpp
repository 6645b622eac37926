/*
 * Animates a gain of experience. Five arrows fly to the bar, and each arrival raises its fill a
 * step; after a gained level the big bar then takes the small one's place over a shade, fills up,
 * shows the new level and gives way again. BeginExperienceAnimationRoutine sets _animating and
 * only EndExperienceAnimationRoutine clears it, so the second must follow the first.
 */
#include "quests/widgets/UIExperienceGainView.h"

#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Random.h"
#include "platform/tweens/Movement.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/UIAnimations.h"

namespace Vantor {

static AlphaGroup& LevelUpShade() { return UISystem::Get<UIPlayerProgressionPanel>().Shader(); }

static Tween FadeBar(ExperienceBar& bar, float alpha, float seconds) {
    return To(bar, &FadingHudElement::Alpha, &FadingHudElement::SetAlpha, alpha, seconds);
}

float UIExperienceGainView::CalculateExperienceBarFillAmount(
    int pointIndex, int pointCount, int oldLevelIndex, float oldBarFill, int newLevelIndex, float newBarFill) {
    // With 5 points, index 0 gives a share of 0.2 and index 4 gives 1. From a fill of 0.5 with a
    // level gained, the bar goes to 0.6 first and ends at 1, not at newBarFill. Without points it
    // stays at the old fill.
    float share = pointCount == 0 ? 0 : Clamp01(float(pointIndex + 1) / float(pointCount));
    return Lerp(oldBarFill, oldLevelIndex < newLevelIndex ? 1 : newBarFill, share);
}

Routine UIExperienceGainView::BeginExperienceAnimationRoutine(
    Vector3 experienceStartPosition, Bar bar, Bar bigBar, int oldLevelIndex, float oldBarFill, int newLevelIndex, float newBarFill) {
    constexpr int ArrowCount = 5;
    _animating = true;
    UIAnimations::Points arrows;
    for (int i = 0; i < ArrowCount; ++i) {
        Rectangle& arrow =
            Clone(*_expArrowPrefab, {experienceStartPosition, AngleAxis(GameRandom().Between(0, 150), WorldUp)}, &GetObject());
        arrow.SetActive(true);
        arrows.push_back(arrow);
    }
    bar->AnimateFillAmountChangingState(true);
    auto arrive = [=](int index) {
        bar->OnFlyIn();
        bar->SetFillAmount(CalculateExperienceBarFillAmount(index, ArrowCount, oldLevelIndex, oldBarFill, newLevelIndex, newBarFill), true);
    };
    co_await UIAnimations::CircleAnim3d(std::move(arrows), experienceStartPosition, bar->FlyEndAnchor().Position(), nullptr, arrive, 1);
    while (bar->IsAnimatingFillAmount()) co_await NextFrame();
    // The small bar has finished filling by now, so the level-up can set its fill anew.
    co_await PlayLevelUpAnimationIfNeeded(bar, bigBar, oldLevelIndex, newLevelIndex, newBarFill);
}

Routine UIExperienceGainView::EndExperienceAnimationRoutine(Bar bar) {
    // Counted in real time, so the pause also passes while game time is slowed or halted.
    co_await Seconds(0.2f, TimeKind::Real);
    bar->AnimateFillAmountChangingState(false);
    co_await Seconds(0.2f, TimeKind::Real);
    _animating = false;
}

Routine UIExperienceGainView::PlayLevelUpAnimationIfNeeded(Bar bar, Bar bigBar, int oldLevelIndex, int newLevelIndex, float newBarFill) {
    if (oldLevelIndex >= newLevelIndex) co_return;
    // Read before the big bar is shrunk, since both routines below need its full size.
    Vector3 scale = bigBar->GetObject().LocalScale();
    co_await AppearBigLevelIconRoutine(bar, bigBar, scale, oldLevelIndex);

    // The small bar is faded out here, so its drop from full to the new fill is not seen.
    bar->SetFillAmount(newBarFill, false);
    bigBar->PlayLevelUpFx();
    _isTimeToPlayerFx = true;
    co_await bigBar->SetFillAmountRoutine(newBarFill);
    _isTimeToPlayerFx = false;

    bigBar->BumpLevelText();
    bigBar->BumpPanel();
    bar->SetLevel(newLevelIndex);
    bigBar->SetLevel(newLevelIndex);
    co_await Seconds(2);
    bigBar->StopLevelUpFx();
    co_await DisappearBigLevelIconRoutine(bar, bigBar, scale);
}

Routine UIExperienceGainView::AppearBigLevelIconRoutine(Bar bar, Bar bigBar, Vector3 bigBarScale, int oldLevelIndex) {
    AlphaGroup& shade = LevelUpShade();
    KillTweens(shade); // the last level-up may still be about to switch it off
    shade.SetActive(true);
    shade.SetAlpha(0);
    FadeTo(shade, 1, 0.5f);

    bigBar->SetFillAmount(0.9f, false);
    bigBar->SetLevel(oldLevelIndex);
    bigBar->SetActive(true);
    bigBar->GetObject().SetLocalScale(bigBar->GetObject().LocalScale() * 0.3f);
    bigBar->SetAlpha(0);
    FadeBar(*bar, 0, 0.25f);
    ScaleTo(*bigBar, bigBarScale, 0.5f).With(Ease::OutBack);
    // The shade, the scale and this fade all take 0.5 seconds, so waiting for one covers the
    // three.
    co_await FadeBar(*bigBar, 1, 0.5f);
}

Routine UIExperienceGainView::DisappearBigLevelIconRoutine(Bar bar, Bar bigBar, Vector3 bigBarScale) {
    FadeBar(*bigBar, 0, 0.5f);
    ScaleTo(*bigBar, bigBarScale * 0.3f, 0.5f).With(Ease::InBack);
    // Lasts as long as the big bar's fade and shrinking, which must be over before that bar is
    // switched off below.
    co_await FadeBar(*bar, 1, 0.5f);

    AlphaGroup& shade = LevelUpShade();
    // Not waited for: the routine ends while the shade still fades, and the shade switches itself
    // off afterwards.
    FadeTo(shade, 0, 0.5f).OnComplete(shade, [&shade] { shade.SetActive(false); });
    bigBar->SetActive(false);
    // The next level-up reads this scale as the full size. Left at 0.3, the bar would then start
    // at 0.09 and grow only to 0.3.
    bigBar->GetObject().SetLocalScale(bigBarScale);
}

} // namespace Vantor
