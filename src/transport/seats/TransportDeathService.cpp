/*
 * Replaces an exploding car with an effect and a wreck, which stay in the scene until Cleanup
 * destroys them. PlayWithExplosion schedules the exit of the occupants, pushes the car up, hides
 * and disables it, and files the two new objects under the car, where Cleanup finds them.
 */
#include "transport/seats/TransportDeathService.h"

#include "platform/view/ParticleEffect.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void TransportDeathService::PlayWithExplosion(Car& car, const Object& destroyedCarPrefab) {
    Services::Get<CharacterTransportService>().ScheduleInstantExit(car, 0, 0);
    const CarExplosionConfig& config = Services::Get<TransportService>().GetExplosionConfig(car);
    car.AddForce(WorldUp * config.ExplosionImpulseUp, Force::Impulse);

    ParticleEffect& fx = Clone(*config.ExplosionPrefab, &car.BaseTransform());
    fx.GetObject().SetLocalPosition(config.ExplosionLocalPosition);
    fx.Play();
    Services::Get<SoundService>().PlayExplode(car.GetPosition());

    Object& pivot = car.CenterBottomPivot();
    Object& wreck = Clone(destroyedCarPrefab, &pivot);
    // The wreck is cloned at the pivot to get its pose, then made a sibling of the pivot's parent,
    // so that it no longer follows that parent.
    wreck.SetParent(pivot.Parent()->Parent(), Keep::World);

    car.SetVisualActive(false);
    car.DisableBase(Car::DisableType::WithFullStop);
    _contexts.Add(car, Remains{fx.GetObject(), wreck});
}

void TransportDeathService::Cleanup(const Car& car) {
    auto [fx, wreck] = _contexts.Take(car);
    if (fx) fx->Destroy();
    if (wreck) wreck->Destroy();
}

} // namespace Vantor
