/*
 * Keeps the health of resource nodes and drives their views through events. A Farm hit lowers the
 * health, then the view and the bar react, then the number appears, and Died comes last. Death is
 * read straight from Health.Dead, with no separate record as characters have.
 */
#include "units/model/FarmUnitService.h"

#include "units/bars/HealthBarService.h"
#include "units/feedback/HealthChangeToastService.h"
#include "units/model/FarmUnitView.h"

namespace Vantor {

void FarmUnitService::CreateFarmUnit(FarmUnitView& view, float maxHealth, const Function<void(FarmUnit& unit)>& addListeners) {
    FarmUnit& unit = _farmUnits.Add(view, maxHealth);
    view.Respawn();
    unit.HealthChanged.Subscribe(view, &FarmUnitView::OnHealthChanged);
    unit.HealthChanged.Subscribe(view, [this](FarmUnitView& node, const HealthChangedContext& change) {
        // The bar is made at the first change of health, so an untouched node has none.
        if (!_healthBars->TryGetHealthBar(node)) _healthBars->CreateFarm(node, node.HealthBarParent(), 1);
        _healthBars->OnChangeHealth(node, change);
    });
    if (addListeners) addListeners(unit);
    // Subscribed after the caller's listeners, so those run before the bar is hidden.
    unit.Died.Subscribe(view, [this](FarmUnitView& node) { _healthBars->HideBarOnDeath(node, true); });
}

void FarmUnitService::TakeDamage(const DamageContext& hit) {
    if (hit.Type != DamageType::Farm) return;
    FarmUnit& unit = _farmUnits.Get(hit.Receiver);
    if (unit.Health.Dead) return;
    unit.Health.ReceiveHit(hit.Damage);
    unit.HealthChanged.Raise({hit, unit.Health.Percentage()});
    if (int shown = ToInt(hit.Damage); shown > 0) _toasts->ShowFarmDamage(GetPosition(*hit.Receiver), shown, hit.IsCritical);
    // By now the view has already received a share of zero and broken, and IsDead is true.
    if (unit.Health.Dead) unit.Died.Raise(DeathContext(hit));
}

void FarmUnitService::Heal(const HealContext&) { throw InvalidOperation("A resource node cannot be healed"); }

void FarmUnitService::Push(IUnitView&, Vector3) { throw InvalidOperation("A resource node cannot be pushed"); }

void FarmUnitService::Revive(FarmUnitView& view) {
    FarmUnit& unit = _farmUnits.Get(view);
    unit.Health.Revive();
    // Brings back the whole stage and the colliders before the Revived listeners run.
    view.Respawn();
    unit.Revived.Raise({unit.Health.Percentage()});
}

} // namespace Vantor
