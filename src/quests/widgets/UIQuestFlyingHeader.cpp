/*
 * Animates a header in two steps: Appear pops it up, FlyIn sends it off and then makes it
 * transparent.
 */
#include "quests/widgets/UIQuestFlyingHeader.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

Routine UIQuestFlyingHeader::Appear(std::string title) {
    Reset();
    _titleText->SetText(title);
    _baseCanvas->SetAlpha(0);
    FadeTo(*_baseCanvas, 1, 0.2f);
    _flyingThing->SetLocalScale(Vector3(0.6f));
    co_await ScaleTo(*_flyingThing, 1, 0.45f).With(Ease::OutBack, 1.5f);
}

Routine UIQuestFlyingHeader::FlyIn(Vector3 flyInTarget) {
    // Shrinking waits 0.2 s and takes 0.3 s, so it ends together with the 0.5 s flight.
    ScaleTo(*_flyingThing, _targetScale, 0.3f).With(Ease::InQuad).Delayed(0.2f);
    co_await MoveTo(*_flyingThing, flyInTarget, 0.5f).With(Ease::InBack);
    _baseCanvas->SetAlpha(0);
}

} // namespace Vantor
