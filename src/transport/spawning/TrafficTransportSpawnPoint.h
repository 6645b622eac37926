#pragma once

#include "core/random/RandomExtensions.h"
#include "transport/spawning/ITransportSpawnPoint.h"
#include "transport/spawning/SplineCullObjectMover.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

class Character;

struct CarPreset {
    const Car* CarPrefab = nullptr;
    const Object* CarDestroyedPrefab = nullptr; // the wreck
    std::vector<const Character*> PossibleCharacters; // none: the car stands empty
};

// What appears at a spawn point of traffic, quests or races.
struct TrafficSpawnPointConfig {
    std::string Id;
    Vantor::CarPreset CarPreset;
    bool WithHealthBar = true;
    float Health = 100;

    bool HasDriver() const { return !CarPreset.PossibleCharacters.empty(); }

    const Character& GetCarDriverPrefab() const { return *Next(GameRandom(), CarPreset.PossibleCharacters); }
};

// The base of the spawn points whose car is described by one TrafficSpawnPointConfig.
class ConfiguredTransportSpawnPoint : public ITransportSpawnPoint {
public:
    const TrafficSpawnPointConfig& Config() const { return *_config; }

    const Car& CarPrefab() const override { return *_config->CarPreset.CarPrefab; }

    const Object& CarDestroyedPrefab() const override { return *_config->CarPreset.CarDestroyedPrefab; }

    bool GuaranteeSpawn() const override { return true; }

    float Health() const override { return _config->Health; }

    bool ShouldHaveHealthBar() const override { return _config->WithHealthBar; }

    std::shared_ptr<Material> TryGetFixedMaterial() const override { return _material; }

    static void Describe(Describer<ConfiguredTransportSpawnPoint>& type) {
        type.Fields<&ConfiguredTransportSpawnPoint::_config>().Optional<&ConfiguredTransportSpawnPoint::_material>();
    }

private:
    const TrafficSpawnPointConfig* _config = nullptr;
    std::shared_ptr<Material> _material; // null: a random paint
};

// The spawn point of one traffic car: on a lane with a driver, or parked and empty. Nothing appears while its object is off: a quest
// may switch it on.
class TrafficTransportSpawnPoint final : public ConfiguredTransportSpawnPoint, public IBezierPoint {
public:
    bool GuaranteeSpawn() const override { return _guranteeRespawn; }

    const std::string* TryGetId() const override { return _id.empty() ? nullptr : &_id; }

    BezierSpline* TryGetSpline() const override { return _spline.Get(); }

    static void Describe(Describer<TrafficTransportSpawnPoint>& type) {
        using Point = TrafficTransportSpawnPoint;
        type.Base<ConfiguredTransportSpawnPoint>().Fields<&Point::_id, &Point::_guranteeRespawn>().Optional<&Point::_spline>();
    }

private:
    Ref<BezierSpline> _spline;
    std::string _id; // quests switch the point on and off by it; may be empty
    bool _guranteeRespawn = false; // spawns even while the camera sees the point
};

} // namespace Vantor
