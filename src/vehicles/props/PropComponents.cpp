/*
 * Lets props and bushes answer events with sound and motion. The sound components subscribe when
 * they start and share one Play, while the bush ties its particle effect and a scale tween to its
 * trigger.
 */
#include "vehicles/props/PropComponents.h"

#include "platform/tweens/Tween.h"
#include "vehicles/props/PhysicsEventsTransmitter.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void PlaySoundById::Play() const { Services::Get<SoundService>().PlayBreakProps(GetObject().Position(), SoundId); }

void PlaySoundOnBreak::OnStarted() {
    GetObject().Get<IBreakable>().Broken.Subscribe(*this, [this] { Play(); });
}

void PlaySoundOnCollision::OnStarted() {
    if (auto contacts = ContactsOf(GetObject())) contacts->Began.Subscribe(*this, [this] { Play(); });
}

void Bush::OnCreated() {
    constexpr float scaleFactor = 1.05f;
    auto scaleTo = [this](Vector3 scale, float seconds, Ease ease) {
        // Ends the tween still running, or a quick exit after an entry would leave two tweens
        // pulling at the same scale.
        KillTweens(GetObject());
        ScaleTo(*this, scale, seconds).With(ease);
    };
    auto& trigger = GetObject().Get<Collider>();
    // Taken once and copied into both handlers, so repeated visits do not add up: a scale of 1
    // goes to 1.05 and back to 1, even if a tween was cut short.
    Vector3 scale = GetObject().LocalScale();
    trigger.TriggerEntered.Subscribe(*this, [=, this] {
        _effect->Play();
        scaleTo(scale * scaleFactor, 0.3f, Ease::InOutBack);
    });
    trigger.TriggerExited.Subscribe(*this, [=] { scaleTo(scale, 0.6f, Ease::OutElastic); });
}

} // namespace Vantor
