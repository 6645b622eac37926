#pragma once

#include "platform/view/ParticleEffect.h"
#include "units/model/Unit.h"

namespace Vantor {

// Lets a car smoke once its health is low. The spawn system makes one per car and subscribes it to the car's unit.
// Smoke that is still there when the car is parked is removed by the car.
class TransportSmokeActivator final : public Owner {
public:
    TransportSmokeActivator(const ParticleEffect& smokePrefab, Object& smokeTransform, float startHealth, float startSmokePercent)
        : _smokePrefab(smokePrefab), _smokeTransform(smokeTransform), _startHealth(startHealth), _startSmokePercent(startSmokePercent) {}

    bool CanActivateSmoke() const { return _currentHealth / _startHealth < _startSmokePercent; }

    void OnHealthChanged(const HealthChangedContext& change);
    void OnDeath();

private:
    const ParticleEffect& _smokePrefab;
    Ref<Object> _smokeTransform;
    float _startHealth, _startSmokePercent;
    float _currentHealth = _startHealth;
    Ref<ParticleEffect> _smokeFx;
    bool _hasSmoke = false;
};

} // namespace Vantor
