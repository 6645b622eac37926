#pragma once

#include "combat/projectiles/ShootBulletContext.h"
#include "platform/view/ParticleEffect.h"

#include <functional>
#include <optional>

namespace Vantor {

enum class GrenadeType { EnemyFrag, Frag, Molotov, SubBarrel, SubBarrelToxic, Cluster, FlameDroplet };

struct GrenadeFlightConfig;

// One throw for `GrenadeService`.
struct ThrowGrenadeContext {
    enum class FlightData { HeightAndTime, Velocity }; // what the arc is computed from

    FlightData DataType = FlightData::HeightAndTime;
    Ref<IUnitView> Source;
    Vector3 ThrowPosition, TargetPosition;
    float RotationSpeed = 0; // degrees per second
    int Damage = 0; // to every character in the radius
    float FlightTime = 0, ThrowHeight = 0; // s, m; for HeightAndTime
    float HorizontalVelocity = 0; // m/s; for Velocity
    float ExplosionDelay = 0; // s after landing
    float ExplosionRadius = 0; // m
    float Impulse = 0;
    Vantor::GrenadeType GrenadeType = Vantor::GrenadeType::EnemyFrag;
    const ParticleEffect* ExplosionEffectPrefab = nullptr; // may be null
    HitAction OnHit;
    Function<void(Vector3 position)> OnLand, OnExplode;

    static ThrowGrenadeContext CreateFromFlightConfig(Ref<IUnitView> source, Vector3 throwPosition, Vector3 targetPosition, int damage,
        float attackDistance, float impulse, const GrenadeFlightConfig& flightConfig);
    static ThrowGrenadeContext CreateFromFlightConfig(Ref<IUnitView> source, Vector3 throwPosition, Vector3 targetPosition, int damage,
        float attackDistance, float impulse, const GrenadeFlightConfig& flightConfig, FlightData data);
};

// How the grenades of one weapon or attack fly and explode.
struct GrenadeFlightConfig {
    ThrowGrenadeContext::FlightData FlightData = ThrowGrenadeContext::FlightData::HeightAndTime;
    float FlightTime = 0; // s
    float ThrowHeightMin = 0, ThrowHeightMax = 0; // m: for a throw at the thrower's feet, and at full range
    float HorizontalVelocity = 0; // m/s
    float RotationSpeed = 0; // degrees per second
    float ExplosionDelay = 0; // s after landing
    float ExplosionRadius = 0; // m
    Vantor::GrenadeType GrenadeType = Vantor::GrenadeType::EnemyFrag;
    std::optional<const ParticleEffect*> ExplosionEffectPrefab;
};

} // namespace Vantor
