/*
 * Turns collider contacts into events that carry the Character touched; contacts with anything
 * else are dropped. The bat listener passes contacts on only while it is enabled, a state that the
 * holder's animation events set and that the optional effect follows.
 */
#include "player/tools/HitTriggers.h"

#include "units/character/CharacterAnimator.h"

namespace Vantor {

void HitTrigger::OnPrepared() {
    GetObject().Get<Collider>().TriggerEntered.Subscribe(*this, [this](Collider& other) {
        if (auto* character = other.Find<Character>()) Hitted.Raise(*character);
    });
}

void BatTriggerListener::OnPrepared() {
    _collider->TriggerEntered.Subscribe(*this, &BatTriggerListener::Tell);
    _collider->TriggerExited.Subscribe(*this, &BatTriggerListener::Tell);
}

void BatTriggerListener::OnCreated() {
    SetEnabled(false);
    StartRoutine([this]() -> Routine {
        co_await NextFrame(); // by then the holder is initialised
        auto& events = *GetObject().GetUp<Character>(Inactive::Include).Get<CharacterAnimatorEvents>();
        events.BatEventStarted.Subscribe(*this, [this] { SetEnabled(true); });
        events.BatEventEnded.Subscribe(*this, [this] { SetEnabled(false); });
    });
}

void BatTriggerListener::OnEnabled() {
    if (_effect) _effect->Play();
}

void BatTriggerListener::OnDisabled() {
    if (_effect) _effect->Stop();
}

void BatTriggerListener::Tell(const Collider& other) {
    // The subscriptions made in OnPrepared stay while the component is disabled, so this check
    // keeps contacts between swings from being reported.
    if (!IsEnabled()) return;
    if (auto* character = other.Find<Character>()) Crossed.Raise(*character);
}

} // namespace Vantor
