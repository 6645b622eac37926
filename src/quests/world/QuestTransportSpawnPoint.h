#pragma once

#include "city_life/population/TrafficTransportSpawnPoint.h"

namespace Vantor {

// The place of a car that quests and jobs ask for by its id. Nothing stands there until one does.
class QuestTransportSpawnPoint final : public ITransportSpawnPoint {
public:
    const std::string& Id() const { return _id; }

    const Car& CarPrefab() const override { return *_config->CarPreset.CarPrefab; }

    const Object& CarDestroyedPrefab() const override { return *_config->CarPreset.CarDestroyedPrefab; }

    bool GuaranteeSpawn() const override { return true; }

    float Health() const override { return _config->Health; }

    bool ShouldHaveHealthBar() const override { return _config->WithHealthBar; }

    std::shared_ptr<Material> TryGetFixedMaterial() const override { return _material; }

    bool IsForceSpawn() const override { return _isForceSpawn; }

    static void Describe(Describer<QuestTransportSpawnPoint>& type) {
        using Point = QuestTransportSpawnPoint;
        type.Fields<&Point::_id, &Point::_config, &Point::_isForceSpawn>().Optional<&Point::_material>();
    }

private:
    std::string _id;
    const TrafficSpawnPointConfig* _config = nullptr;
    std::shared_ptr<Material> _material; // none: a random paint
    bool _isForceSpawn = false;
};

} // namespace Vantor
