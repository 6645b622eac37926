/*
 * Combines a weapon's flight settings with the positions and damage of one throw. The shorter
 * overload passes on the config's own kind of arc; the longer one lets the caller choose it,
 * copies what both kinds share and then fills in only the fields of that kind, leaving the others
 * at 0. The callbacks stay empty for the caller to set.
 */
#include "combat/projectiles/ThrowGrenadeContext.h"

namespace Vantor {

ThrowGrenadeContext ThrowGrenadeContext::CreateFromFlightConfig(Ref<IUnitView> source, Vector3 throwPosition, Vector3 targetPosition,
    int damage, float attackDistance, float impulse, const GrenadeFlightConfig& flightConfig) {
    return CreateFromFlightConfig(
        source, throwPosition, targetPosition, damage, attackDistance, impulse, flightConfig, flightConfig.FlightData);
}

ThrowGrenadeContext ThrowGrenadeContext::CreateFromFlightConfig(Ref<IUnitView> source, Vector3 throwPosition, Vector3 targetPosition,
    int damage, float attackDistance, float impulse, const GrenadeFlightConfig& flightConfig, FlightData data) {
    ThrowGrenadeContext context{.DataType = data,
        .Source = source,
        .ThrowPosition = throwPosition,
        .TargetPosition = targetPosition,
        .RotationSpeed = flightConfig.RotationSpeed,
        .Damage = damage,
        .ExplosionDelay = flightConfig.ExplosionDelay,
        .ExplosionRadius = flightConfig.ExplosionRadius,
        .Impulse = impulse,
        .GrenadeType = flightConfig.GrenadeType,
        .ExplosionEffectPrefab = flightConfig.ExplosionEffectPrefab.value_or(nullptr)};
    switch (data) {
    case FlightData::HeightAndTime:
        context.FlightTime = flightConfig.FlightTime;
        // The arc rises with the distance: with heights of 1 to 3 m and an attack distance of 10
        // m, a 5 m throw peaks at 2 m. Clamping keeps throws beyond full range at the maximum.
        context.ThrowHeight = Lerp(
            flightConfig.ThrowHeightMin, flightConfig.ThrowHeightMax, Clamp01(Distance(throwPosition, targetPosition) / attackDistance));
        return context;
    case FlightData::Velocity: context.HorizontalVelocity = flightConfig.HorizontalVelocity; return context;
    }
    // Reached only by a value outside the enum, since both cases return.
    throw OutOfRange("data");
}

} // namespace Vantor
