#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Anything that can be damaged: a character, a car or a resource node. Its health is kept by the unit service of its kind.
class IUnitView : public Component {};

enum class DamageType { Projectile, Instant, Indirect, Melee, Farm };

enum class UnitRole { None, Player, Neutral, Enemy, Friendly };

// One hit, as passed to UnitService::TakeDamage.
struct DamageContext {
    Ref<IUnitView> Source; // may be null
    Ref<IUnitView> Receiver;
    float Damage = 0; // before the receiver's reduction
    DamageType Type = DamageType::Projectile;
    Vector3 Impulse;
    bool IsCritical = false;
};

struct HealContext {
    Ref<IUnitView> Source; // may be null
    Ref<IUnitView> Receiver;
    float Value = 0;
};

// A change of health. Delta is the amount dealt, before any reduction or clamping.
struct HealthChangedContext {
    HealthChangedContext(const DamageContext& hit, float newHealthPercentage);
    HealthChangedContext(const HealContext& heal, float newHealthPercentage);

    Ref<IUnitView> Source, Receiver;
    float Delta = 0; // negative: damage
    DamageType Type = DamageType::Indirect;
    Vector3 Impulse;
    float NewHealthPercentage = 0; // 0 to 1
};

struct DeathContext {
    DeathContext() = default;

    DeathContext(Ref<IUnitView> source, Vector3 impulse) : Source(source), Impulse(impulse) {}

    explicit DeathContext(const DamageContext& hit); // adds a random upward part to the impulse

    Ref<IUnitView> Source; // the killer
    Vector3 Impulse;
};

struct ReviveContext {
    float NewHealthPercentage = 0;
};

// The health of one unit. It raises no events; the unit services do.
class Health {
public:
    explicit Health(float max) : Max(max), Current(max) {}

    void ReceiveHit(float damage);
    void ReceiveHeal(float heal);
    void Revive();

    float Percentage() const { return Current / Max; }

    void SetDamageReducement(float part); // the share of each hit that is absorbed, at most 1

    void SetMaxHealth(float value) { Max = value; } // leaves the current health unchanged

    float Max, Current;
    bool Dead = false;

private:
    float _damageReducement = 0;
};

} // namespace Vantor
