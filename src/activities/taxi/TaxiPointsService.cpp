#include "activities/taxi/TaxiPointsService.h"

#include "world/districts/DistrictService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

template <class Point>
static void CopyUnlockedPoints(const std::vector<Point>& points, Vector3 Point::* position, std::vector<Point>& buffer) {
    const auto& districts = Services::Get<DistrictService>();
    buffer.clear();
    for (const Point& point : points)
        if (districts.IsPointInUnlockedDistrictView(point.*position)) buffer.push_back(point);
}

void TaxiPointsService::GetUnlockedPassengerPointSpecifications(std::vector<TaxiPassengerPointSpecification>& buffer) const {
    const auto& points = Services::Get<LevelPreprocessConfig>().TaxiPassengerPointSpecifications;
    CopyUnlockedPoints(points, &TaxiPassengerPointSpecification::Position, buffer);
}

void TaxiPointsService::GetUnlockedTargetPointSpecifications(std::vector<TaxiTargetPointSpecification>& buffer) const {
    const auto& points = Services::Get<LevelPreprocessConfig>().TaxiTargetPointSpecifications;
    CopyUnlockedPoints(points, &TaxiTargetPointSpecification::TransportTargetPosition, buffer);
}

} // namespace Vantor
