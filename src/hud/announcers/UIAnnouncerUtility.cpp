#include "hud/announcers/UIAnnouncerUtility.h"

#include "platform/ui/Movement.h"

namespace Vantor {

Routine UIAnnouncerUtility::FadeInRoutine(Rectangle& moveRoot, Ref<AlphaGroup> canvasGroup) {
    Vector3 scale = moveRoot.GetObject().LocalScale();
    moveRoot.GetObject().SetLocalScale(scale * 0.3f);
    canvasGroup->SetAlpha(0);
    co_await Sequence(moveRoot).Append(ScaleTo(moveRoot, scale, 0.5f).With(Ease::OutElastic, 1, 1)).Join(FadeTo(*canvasGroup, 1, 0.3f));
}

Routine UIAnnouncerUtility::FadeOutRoutine(AlphaGroup& canvasGroup) { co_await FadeTo(canvasGroup, 0, 0.7f).With(Ease::OutCirc); }

} // namespace Vantor
