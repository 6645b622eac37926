#pragma once

#include "units/model/UnitService.h"

namespace Vantor {

// Regenerates the player's health after a while without damage, and applies healing over time from food and talents.
class PlayerHealBehaviour final : public Owner {
public:
    explicit PlayerHealBehaviour(Character& view) : _view(view) {}

    void Update(float deltaTime);
    void AddHeal(float amount, float seconds);

    void SetActive(bool isActive) { _isActive = isActive; }

    void OnHealthChanged(const HealthChangedContext& change);

private:
    void Heal(float amount);

    Character& _view;
    Uses<UnitService> _unitService;
    float _lastDamagedTimer = 0; // seconds since the last damage
    float _additionalHealTimer = 0, _additionalHealPower = 0; // seconds left; health per second
    bool _isActive = true;
};

} // namespace Vantor
