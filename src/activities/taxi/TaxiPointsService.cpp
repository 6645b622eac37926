/*
 * Filters the level's baked taxi points by district and copies the matches into the caller's
 * buffer, so it needs no loaded scene objects.
 */
#include "activities/taxi/TaxiPointsService.h"

#include "world/districts/DistrictService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void TaxiPointsService::GetUnlockedPassengerPointSpecifications(std::vector<TaxiPassengerPointSpecification>& buffer) const {
    const auto& points = Services::Get<LevelPreprocessConfig>().TaxiPassengerPointSpecifications;
    Services::Get<DistrictService>().GetUnlocked(points, &TaxiPassengerPointSpecification::Position, buffer);
}

void TaxiPointsService::GetUnlockedTargetPointSpecifications(std::vector<TaxiTargetPointSpecification>& buffer) const {
    const auto& points = Services::Get<LevelPreprocessConfig>().TaxiTargetPointSpecifications;
    // The place where the taxi stops decides the district, even if the passenger's final position
    // lies across a border.
    Services::Get<DistrictService>().GetUnlocked(points, &TaxiTargetPointSpecification::TransportTargetPosition, buffer);
}

} // namespace Vantor
