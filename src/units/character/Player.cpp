/*
 * Adds to the character's setup: the stays of all colliders on the player's object are passed on
 * through one event, and the effects and listener are looked up.
 */
#include "units/character/Player.h"

namespace Vantor {

void Player::OnPrepared() {
    Character::OnPrepared();
    for (Component* part : GetObject().Components()) {
        if (auto* collider = dynamic_cast<Collider*>(part))
            collider->TriggerStays.Subscribe(*this, [this](Collider& other) { TriggerStay.Raise(other); });
    }
}

void Player::Init() {
    Character::Init();
    _fx = GetObject().Get<PlayerFx>();
    _audioListener = GetObject().GetDown<SoundListener>(Inactive::Include);
}

} // namespace Vantor
