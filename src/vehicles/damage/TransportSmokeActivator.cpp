/*
 * Adds up health changes, capped at the starting health, and clones the smoke once, when the share
 * left falls below the threshold.
 */
#include "vehicles/damage/TransportSmokeActivator.h"

namespace Vantor {

void TransportSmokeActivator::OnHealthChanged(const HealthChangedContext& change) {
    _currentHealth = std::min(_currentHealth + change.Delta, _startHealth);
    if (_hasSmoke || !CanActivateSmoke()) return;
    _hasSmoke = true;
    _smokeFx = Clone(_smokePrefab, &*_smokeTransform);
    _smokeFx->Play();
}

void TransportSmokeActivator::OnDeath() {
    if (_smokeFx) _smokeFx->GetObject().Destroy();
}

} // namespace Vantor
