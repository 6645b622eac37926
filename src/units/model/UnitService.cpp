/*
 * Passes each request to the first service in the list that holds the unit. Nothing is cached, so
 * a unit can be added or removed between two calls.
 */
#include "units/model/UnitService.h"

#include "bandits/behaviour/perks/NpcModifiersService.h"

namespace Vantor {

IUnitService& UnitService::ServiceOf(const IUnitView& view) const {
    for (IUnitService* service : _unitServices)
        if (service->IsExist(&view)) return *service;
    // A view whose unit has been removed also ends here, so whoever keeps a view for long asks
    // IsExist first.
    throw InvalidOperation("There is no such unit");
}

bool UnitService::IsExist(const IUnitView* view) const {
    return std::ranges::any_of(_unitServices, [&](const IUnitService* service) { return service->IsExist(view); });
}

void UnitService::TakeDamage(const DamageContext& hit) {
    // Comes before the receiver's service handles the hit, while its health is still the old one.
    if (auto* perks = Services::TryGet<NpcModifiersService>()) perks->ApplyHitModifier(hit); // show scenes have none
    ServiceOf(*hit.Receiver).TakeDamage(hit);
}

void UnitService::Heal(const HealContext& heal) { ServiceOf(*heal.Receiver).Heal(heal); }

void UnitService::Push(IUnitView& receiver, Vector3 push) { ServiceOf(receiver).Push(receiver, push); }

} // namespace Vantor
