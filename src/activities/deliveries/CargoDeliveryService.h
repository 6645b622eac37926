#pragma once

#include "world/districts/DistrictService.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <vector>

namespace Vantor {

class Pile;

struct CargoDeliveryAssets {
    const Pile* SimplePilePrefab = nullptr;
};

// Lists the places from which cargo can be fetched.
class CargoDeliveryService final : public Owner, public IService {
public:
    void GetUnlockedTargetPoints(std::vector<CargoDeliverySourcePointConfig>& buffer) const {
        buffer.clear();
        for (const CargoDeliverySourcePointConfig& point : Services::Get<LevelPreprocessConfig>().CargoDeliverySourcePointConfigs)
            if (Services::Get<DistrictService>().IsPointInUnlockedDistrictView(point.Position)) buffer.push_back(point);
    }
};

} // namespace Vantor
