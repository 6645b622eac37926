#include "player/combat/PlayerHealBehaviour.h"

namespace Vantor {

void PlayerHealBehaviour::Update(float deltaTime) {
    constexpr float healDelay = 10; // seconds
    constexpr float healPower = 0.07f, wellEnough = 0.98f; // shares of the maximum health: healed per second; where healing stops
    if (!_isActive || _unitService->IsDead(_view)) return;
    _lastDamagedTimer += deltaTime;
    if (_lastDamagedTimer > healDelay && _unitService->GetHealthPercentage(_view) < wellEnough)
        Heal(deltaTime * healPower * _unitService->GetHealthMax(_view));
    if (_additionalHealTimer > 0) {
        _additionalHealTimer -= deltaTime;
        Heal(_additionalHealPower * deltaTime);
    }
}

void PlayerHealBehaviour::AddHeal(float amount, float seconds) {
    _additionalHealTimer = seconds;
    _additionalHealPower = amount / seconds;
}

// Skips a heal of 0, as in a paused frame, which would count as a hit.
void PlayerHealBehaviour::Heal(float amount) {
    if (amount > 0) _unitService->Heal({_view, _view, amount});
}

void PlayerHealBehaviour::OnHealthChanged(const HealthChangedContext& change) {
    if (change.Delta <= 0) _lastDamagedTimer = 0;
}

} // namespace Vantor
