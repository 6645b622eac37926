#include "units/model/UnitService.h"

#include "core/services/ServiceMakers.h"

namespace Vantor {

IUnitService& UnitService::ServiceOf(const IUnitView& view) const {
    for (IUnitService* service : _unitServices)
        if (service->IsExist(&view)) return *service;
    throw InvalidOperation("There is no such unit");
}

bool UnitService::IsExist(const IUnitView* view) const {
    return std::ranges::any_of(_unitServices, [&](const IUnitService* service) { return service->IsExist(view); });
}

void UnitService::TakeDamage(const DamageContext& hit) {
    NotYet("NpcModifiersService"); // what the perks of the source do with a hit
    ServiceOf(*hit.Receiver).TakeDamage(hit);
}

void UnitService::Heal(const HealContext& heal) { ServiceOf(*heal.Receiver).Heal(heal); }

void UnitService::Push(IUnitView& receiver, Vector3 push) { ServiceOf(receiver).Push(receiver, push); }

} // namespace Vantor
