/*
 * Looks up districts by id, throwing for an unknown one, and reports ids that the config holds
 * more than once.
 */
#include "world/districts/DistrictConfigs.h"

namespace Vantor {

const DistrictConfigs::IdBinding& DistrictConfigs::GetIdBinding(std::string_view districtId) const {
    const IdBinding* binding = FindBy(IdBindings, districtId, &IdBinding::DistrictId);
    if (!binding) throw InvalidOperation("No district " + std::string(districtId));
    return *binding;
}

void Check(const DistrictConfigs& config, Problems& problems) {
    for (const DistrictConfigs::IdBinding& binding : config.IdBindings) {
        // The search yields the first match, so a different address means that an earlier binding
        // already has this id.
        if (FindBy(config.IdBindings, binding.DistrictId, &DistrictConfigs::IdBinding::DistrictId) != &binding)
            problems.Add("IdBindings", "has " + binding.DistrictId + " twice");
    }
}

} // namespace Vantor
