#pragma once

#include "platform/physics/Collider.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/Character.h"

namespace Vantor {

// Tells whom its trigger touches.
class HitTrigger final : public Component {
public:
    Event<Character&> Hitted;

    void OnPrepared() override;

    static void Describe(Describer<HitTrigger>&) {}
};

// On a bat: tells whom it crosses while it is swung. What its holder's clips say switches it on and off.
class BatTriggerListener final : public Component {
public:
    Event<Character&> Crossed; // coming and going

    void OnPrepared() override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Describer<BatTriggerListener>& type) {
        type.Fields<&BatTriggerListener::_collider>().Optional<&BatTriggerListener::_effect>();
    }

private:
    void Tell(const Collider& other);

    Ref<Collider> _collider;
    Ref<ParticleEffect> _effect;
};

} // namespace Vantor
