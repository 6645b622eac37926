/*
 * Swaps the visual for the effect and the sound, then pushes the bodies in range away from the
 * center.
 */
#include "combat/projectiles/Bomb.h"

#include "platform/physics/Body.h"
#include "world/sound/SoundService.h"

#include <array>

namespace Vantor {

void Bomb::Explode() {
    Vector3 center = GetObject().Position();
    if (_visual) _visual->SetActive(false);
    if (_boombFx) _boombFx->Play();
    if (_needSound) Services::Get<SoundService>().PlayExplode(center);

    std::array<Ref<Collider>, 128> buffer;
    for (const Ref<Collider>& collider : Physics::Overlap(Shape::Sphere(_range), {center}, _mask, buffer)) {
        auto* body = collider->GetObject().Find<Body>();
        if (!body) continue;
        Vector3 outward = body->Position() - center;
        // The curve sets the strength: a body 3 m away with a range of 6 m reads it at 0.5.
        body->Push(Normalize(outward) * (_effectPower.At(outward.Length() / _range) * _forceMultiplier), Force::Impulse);
    }
}

} // namespace Vantor
