/*
 * Holds the health record of each car under the car's view, and answers requests for position,
 * damage and healing. CreateUnit has to come before damage or healing names a car, because those
 * look up its record and use it at once.
 */
#include "units/model/TransportUnitService.h"

#include "vehicles/body/Car.h"

namespace Vantor {

TransportUnit& TransportUnitService::CreateUnit(Car& car, float carHealth) { return *_units.Add(car, Make<TransportUnit>(carHealth)); }

void TransportUnitService::RemoveUnit(const Car& car) { _units.Remove(car); }

Vector3 TransportUnitService::GetPosition(const IUnitView& view) const { return dynamic_cast<const Car&>(view).GetPosition(); }

Vector3 TransportUnitService::GetHitPosition(const IUnitView& view) const { return dynamic_cast<const Car&>(view).HitRoot().Position(); }

void TransportUnitService::TakeDamage(const DamageContext& hit) {
    TransportUnit& unit = *_units.Get(hit.Receiver);
    unit.Health.ReceiveHit(hit.Damage);
    unit.HealthChanged.Raise({hit, unit.Health.Percentage()});
    // Raised after HealthChanged, so a listener to both has already seen the percentage at 0.
    if (unit.Health.Dead) unit.Died.Raise(DeathContext(hit));
}

void TransportUnitService::Heal(const HealContext& heal) {
    TransportUnit& unit = *_units.Get(heal.Receiver);
    unit.Health.ReceiveHeal(heal.Value);
    unit.HealthChanged.Raise({heal, unit.Health.Percentage()});
}

} // namespace Vantor
