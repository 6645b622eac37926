#pragma once

#include "core/services/Services.h"
#include "world/streaming/TaxiPointSpecifications.h"

#include <vector>

namespace Vantor {

// Lists the level's taxi points that lie in unlocked districts, in scene order. Both calls clear the buffer first.
class TaxiPointsService final : public Owner, public IService {
public:
    void GetUnlockedPassengerPointSpecifications(std::vector<TaxiPassengerPointSpecification>& buffer) const;
    void GetUnlockedTargetPointSpecifications(std::vector<TaxiTargetPointSpecification>& buffer) const;
};

} // namespace Vantor
