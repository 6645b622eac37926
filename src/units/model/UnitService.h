#pragma once

#include "units/model/CharacterUnitService.h"

namespace Vantor {

// The way in for every hit, heal and push, whatever it meets.
class UnitService final : public Owner, public IService {
public:
    UnitService();

    bool IsExist(const IUnitView* view) const;
    void TakeDamage(const DamageContext& hit);
    void Heal(const HealContext& heal);
    void Push(IUnitView& receiver, Vector3 push);

    bool IsDead(const IUnitView& view) const;
    Vector3 GetPosition(const IUnitView& view) const;
    Vector3 GetHitPosition(const IUnitView& view) const;
    float GetHealth(const IUnitView& view) const;
    float GetHealthMax(const IUnitView& view) const;
    float GetHealthPercentage(const IUnitView& view) const;

private:
    IUnitService& ServiceOf(const IUnitView& view) const; // nobody holds it: throws

    std::vector<IUnitService*> _unitServices;
};

} // namespace Vantor
