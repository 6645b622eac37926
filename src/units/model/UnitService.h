/*
 * Gives callers one way to reach units whose health is kept by different services. Each query
 * finds the service that holds the unit and forwards to it. Apart from IsExist and IsAlive, the
 * queries throw for a unit that no service holds.
 */
#pragma once

#include "units/model/CharacterUnitService.h"

namespace Vantor {

class FarmUnitService;
class TransportUnitService;

// The entry point for damage, healing and pushes on any kind of unit.
class UnitService final : public Owner, public IService {
public:
    using ComesAfter = ServiceList<CharacterUnitService, TransportUnitService, FarmUnitService>; // it is made with them

    // The services are not owned, so they have to outlive this one. Their order decides which is
    // asked first.
    explicit UnitService(std::vector<IUnitService*> unitServices) : _unitServices(std::move(unitServices)) {}

    bool IsExist(const IUnitView* view) const;
    void TakeDamage(const DamageContext& hit);
    void Heal(const HealContext& heal);
    void Push(IUnitView& receiver, Vector3 push);

    bool IsDead(const IUnitView& view) const { return ServiceOf(view).IsDead(view); }

    // Existence is tested first because IsDead would throw for a unit that is already removed;
    // such a unit counts as not alive.
    bool IsAlive(const IUnitView* view) const { return IsExist(view) && !IsDead(*view); }

    Vector3 GetPosition(const IUnitView& view) const { return ServiceOf(view).GetPosition(view); }

    Vector3 GetHitPosition(const IUnitView& view) const { return ServiceOf(view).GetHitPosition(view); }

    float GetHealth(const IUnitView& view) const { return ServiceOf(view).GetHealth(view); }

    float GetHealthMax(const IUnitView& view) const { return ServiceOf(view).GetMaxHealth(view); }

    // A unit with 30 of 120 health gives 0.25.
    float GetHealthPercentage(const IUnitView& view) const { return GetHealth(view) / GetHealthMax(view); }

private:
    IUnitService& ServiceOf(const IUnitView& view) const; // throws if no service holds it

    std::vector<IUnitService*> _unitServices;
};

} // namespace Vantor
