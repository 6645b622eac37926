#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// The visible part of a pooled bullet or grenade. Its service moves it; it has no body in the physics world.
class Projectile final : public Component {
public:
    float DeathTime = 2; // seconds from the end of the flight to the return to the pool

    Vector3 Position() const { return GetObject().Position(); }

    void ActivateTrail();
    void SaveScale();
    void ResetScale();

    void MultiplyTrailScale(float multiplier) { _trail->WidthFactor *= multiplier; }

    Routine DestroyRoutine(); // hides it and lets the trail fade

    // Moves the colors of the tail towards the head as the fraction goes from 0 to 1.
    static void ShiftGradient(const Gradient& original, float fraction, Gradient& shifted);

    static void Describe(Describer<Projectile>& type) {
        type.Fields<&Projectile::DeathTime, &Projectile::_trail, &Projectile::_shine, &Projectile::_trailDisableTime>();
    }

private:
    Ref<TrailRenderer> _trail;
    Ref<Object> _shine; // the bullet or grenade itself
    float _trailDisableTime = 0; // s

    Vector3 _startScale{1};
    float _startTrailScale = 1;
    Gradient _savedGradient;
};

} // namespace Vantor
