#pragma once

#include "platform/sound/Sound.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/Character.h"

namespace Vantor {

// The effects that play on the player.
class PlayerFx final : public Component {
public:
    void PlayLevelUpEffect() { _levelUpEffect->Play(); }

    static void Describe(Describer<PlayerFx>& type) { type.Fields<&PlayerFx::_levelUpEffect>(); }

private:
    Ref<ParticleEffect> _levelUpEffect;
};

class Player final : public Character {
public:
    void Init() override;

    bool CanPushOutOfCars() const override { return true; }

    Object& OverheadBubbleAnchor() const { return *_overheadBubbleAnchor; } // for the speech bubble

    PlayerFx& Fx() const { return *_fx; }

    SoundListener& AudioListener() const { return *_audioListener; }

    Event<Collider&> TriggerStay; // in every physics step, for each collider in one of the player's triggers

    void OnPrepared() override;

    static void Describe(Describer<Player>& type) { type.Base<Character>().Fields<&Player::_overheadBubbleAnchor>(); }

private:
    Ref<Object> _overheadBubbleAnchor;
    Ref<PlayerFx> _fx;
    Ref<SoundListener> _audioListener;
};

} // namespace Vantor
