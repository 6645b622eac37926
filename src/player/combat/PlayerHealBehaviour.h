#pragma once

#include "units/model/UnitService.h"

namespace Vantor {

// The player recovers once nobody has hurt him for a while. Food and talents heal him besides, over some time.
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
    float _lastDamagedTimer = 0; // seconds since
    float _additionalHealTimer = 0, _additionalHealPower = 0; // seconds left; health a second
    bool _isActive = true;
};

} // namespace Vantor
