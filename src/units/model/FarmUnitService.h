#pragma once

#include "units/model/CharacterUnitService.h"

namespace Vantor {

class FarmUnitView;

// A resource node's health, and its listeners in the order of subscription.
struct FarmUnit {
    explicit FarmUnit(float maxHealth) : Health(maxHealth) {}

    Vantor::Health Health;
    Event<const HealthChangedContext&> HealthChanged;
    Event<const DeathContext&> Died;
    Event<const ReviveContext&> Revived;
};

// The health of all resource nodes. Only hits of the type Farm hurt them.
class FarmUnitService final : public Owner, public IService, public IUnitService {
public:
    void CreateFarmUnit(FarmUnitView& view, float maxHealth, const Function<void(FarmUnit& unit)>& addListeners);

    bool IsExist(const IUnitView* view) const override { return view && _farmUnits.Contains(*view); }

    bool IsDead(const IUnitView& view) const override { return HealthOf(view).Dead; }

    Vector3 GetPosition(const IUnitView& view) const override { return view.GetObject().Position(); }

    Vector3 GetHitPosition(const IUnitView& view) const override { return GetPosition(view); }

    float GetHealth(const IUnitView& view) const override { return HealthOf(view).Current; }

    float GetMaxHealth(const IUnitView& view) const override { return HealthOf(view).Max; }

    bool IsDamaged(const IUnitView& view) const { return HealthOf(view).Percentage() < 0.99f; } // not used in this city

    void TakeDamage(const DamageContext& hit) override;
    void Heal(const HealContext& heal) override; // throws
    void Push(IUnitView& view, Vector3 push) override; // throws
    void Revive(FarmUnitView& view);

private:
    const Health& HealthOf(const IUnitView& view) const { return _farmUnits.Get(view).Health; }

    Uses<HealthBarService> _healthBars;
    Uses<HealthChangeToastService> _toasts;
    OrderedMap<Ref<IUnitView>, FarmUnit> _farmUnits;
};

} // namespace Vantor
