/*
 * Collects the cargo source points of the preprocessed level that lie in unlocked districts.
 */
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
    // The district filter runs anew on each call because nothing is cached here, so a district
    // unlocked since the last call is covered.
    void GetUnlockedTargetPoints(std::vector<CargoDeliverySourcePointConfig>& buffer) const {
        const auto& points = Services::Get<LevelPreprocessConfig>().CargoDeliverySourcePointConfigs;
        Services::Get<DistrictService>().GetUnlocked(points, &CargoDeliverySourcePointConfig::Position, buffer);
    }
};

} // namespace Vantor
