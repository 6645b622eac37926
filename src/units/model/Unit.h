#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Whatever can be hurt: characters, cars, things to break. Its health lies with the service of its kind.
class IUnitView : public Component {};

enum class DamageType { Projectile, Instant, Indirect, Melee, Farm };

enum class UnitRole { None, Player, Neutral, Enemy, Friendly };

struct DamageContext {
    Ref<IUnitView> Source; // may be nobody
    Ref<IUnitView> Receiver;
    float Damage = 0; // before the receiver's reduction
    DamageType Type = DamageType::Projectile;
    Vector3 Impulse;
    bool IsCritical = false;
};

struct HealContext {
    Ref<IUnitView> Source; // may be nobody
    Ref<IUnitView> Receiver;
    float Value = 0;
};

// As it was dealt: neither reduced nor cut to what was left.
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

    explicit DeathContext(const DamageContext& hit); // thrown up a little, by chance

    Ref<IUnitView> Source; // the killer
    Vector3 Impulse;
};

struct ReviveContext {
    float NewHealthPercentage = 0;
};

class Health {
public:
    explicit Health(float max) : Max(max), Current(max) {}

    void ReceiveHit(float damage);
    void ReceiveHeal(float heal);
    void Revive();

    float Percentage() const { return Current / Max; }

    void SetDamageReducement(float part); // of each hit, at most all of it

    void SetMaxHealth(float value) { Max = value; } // the current health stays

    float Max, Current;
    bool Dead = false;

private:
    float _damageReducement = 0;
};

} // namespace Vantor
