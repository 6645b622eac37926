/*
 * Builds the shared motion of the announcers out of tweens and pauses. The simple and the vertical
 * routine both put the same fade-in and fade-out around their own middle part, while ShowMultiKill
 * has its own tweens.
 */
#include "hud/announcers/UIAnnouncerUtility.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

Routine UIAnnouncerUtility::FadeInRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup) {
    // The scale found here is the one to grow back to: a root at 2 drops to 0.6 and springs up to
    // 2. It must therefore be at rest when the routine begins.
    Vector3 scale = moveRoot.GetObject().LocalScale();
    moveRoot.GetObject().SetLocalScale(scale * 0.3f);
    canvasGroup->SetAlpha(0);
    co_await Sequence(moveRoot).Append(ScaleTo(moveRoot, scale, 0.5f).With(Ease::OutElastic, 1, 1)).Join(FadeTo(*canvasGroup, 1, 0.3f));
}

Routine UIAnnouncerUtility::FadeOutRoutine(AlphaGroup& canvasGroup) { co_await FadeTo(canvasGroup, 0, 0.7f).With(Ease::OutCirc); }

Routine UIAnnouncerUtility::SimpleFadeRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup) {
    co_await FadeInRoutine(moveRoot, canvasGroup);
    co_await Seconds(1);
    co_await FadeOutRoutine(*canvasGroup);
}

Routine UIAnnouncerUtility::VerticalFadeRoutine(
    Rectangle& moveRoot, Ref<Object> startAnchor, Ref<Object> finishAnchor, Ref<AlphaGroup> canvasGroup) {
    moveRoot.GetObject().SetPosition(startAnchor->Position());
    co_await FadeInRoutine(moveRoot, canvasGroup);
    co_await Seconds(0.5f);
    // The move is not waited for. The fade starts 0.5 seconds into it and lasts 0.7, so both end
    // together at 1.2 seconds.
    MoveTo(moveRoot, finishAnchor->Position(), 1.2f);
    co_await Seconds(0.5f);
    co_await FadeOutRoutine(*canvasGroup);
}

Routine UIAnnouncerUtility::ShowMultiKill(Rectangle& rectTransform, Vector2 finalPosition, Ref<AlphaGroup> canvasGroup, float time) {
    Rectangle* banner = &rectTransform;
    Vector2 start = banner->AnchoredPosition();
    canvasGroup->SetAlpha(0);
    banner->GetObject().SetLocalScale({0.3f, 1.5f, 1});
    ScaleTo(*banner, 1, 1).With(Ease::OutElastic);
    FadeTo(*canvasGroup, 1, 0.3f).BoundTo(*banner);
    // The banner turns itself off about 1.5 seconds after the start, however long the slide takes.
    FadeTo(*canvasGroup, 0, 0.5f).Delayed(1).BoundTo(*banner).OnComplete(*banner, [banner] { banner->SetActive(false); });
    co_await SlideTo(*banner, finalPosition, time, AxisY).With(Ease::OutCubic).OnComplete(*banner, [banner, start] {
        banner->SetAnchoredPosition(start);
    });
}

} // namespace Vantor
