#pragma once

#include "units/model/CharacterUnitService.h"

namespace Vantor {

class Car;

// A car's health, with its listeners in the order of subscription.
struct TransportUnit final : Owner {
    explicit TransportUnit(float maxHealth) : Health(maxHealth) {}

    Vantor::Health Health;
    Event<const HealthChangedContext&> HealthChanged;
    Event<const DeathContext&> Died; // again for every hit on the dead car
    Own<Owner> Smoke; // a listener that lives as long as the unit
};

// The health of every spawned car and motorbike. The spawn system adds and removes them.
class TransportUnitService final : public Owner, public IService, public IUnitService {
public:
    TransportUnit& CreateUnit(Car& car, float carHealth);
    void RemoveUnit(const Car& car);

    bool IsExist(const IUnitView* view) const override { return view && _units.Contains(*view); }

    bool IsDead(const IUnitView& view) const override { return _units.Get(view)->Health.Dead; }

    Vector3 GetPosition(const IUnitView& view) const override;
    Vector3 GetHitPosition(const IUnitView& view) const override;

    float GetHealth(const IUnitView& view) const override { return _units.Get(view)->Health.Current; }

    float GetMaxHealth(const IUnitView& view) const override { return _units.Get(view)->Health.Max; }

    void TakeDamage(const DamageContext& hit) override;
    void Heal(const HealContext& heal) override;

    void Push(IUnitView&, Vector3) override {}

private:
    OrderedMap<Ref<IUnitView>, Own<TransportUnit>> _units;
};

} // namespace Vantor
