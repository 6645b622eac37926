#pragma once

#include "platform/physics/Collider.h"
#include "platform/view/ParticleEffect.h"
#include "units/character/Character.h"

namespace Vantor {

// Raises an event for each character that enters its trigger. Not used in this city.
class HitTrigger final : public Component {
public:
    Event<Character&> Hitted;

    void OnPrepared() override;

    static void Describe(Describer<HitTrigger>&) {}
};

// Reports the characters that a bat touches during a swing. The holder's animation events switch it on and off. Not used in this city.
class BatTriggerListener final : public Component {
public:
    Event<Character&> Crossed; // on both entering and leaving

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
