/*
 * Answers the spawn system's questions about the player's car from one of two configs, picked by a
 * flag. SetMainConfig and SetAlternativeConfig only flip that flag, and the getters look the
 * config up anew. A switch therefore counts from the next query on and has to come before the car
 * is made.
 */
#pragma once

#include "transport/spawning/ITransportSpawnPoint.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"

namespace Vantor {

// Where the player's own car is made. A level has one; `PlayerManualSpawnCarService` moves it to the player's side.
class DynamicTransportSpawnPoint final : public ITransportSpawnPoint {
public:
    void SetMainConfig() { _isAlternative = false; } // the car

    void SetAlternativeConfig() { _isAlternative = true; } // the motorbike

    const Car& CarPrefab() const override { return *Config().CarPreset.CarPrefab; }

    const Object& CarDestroyedPrefab() const override { return *Config().CarPreset.CarDestroyedPrefab; }

    bool GuaranteeSpawn() const override { return true; }

    float Health() const override { return Config().Health; }

    bool ShouldHaveHealthBar() const override { return Config().WithHealthBar; }

    std::shared_ptr<Material> TryGetFixedMaterial() const override { return _material; }

    static void Describe(Describer<DynamicTransportSpawnPoint>& type) {
        using T = DynamicTransportSpawnPoint;
        // Both configs have to be set, whichever is in use, as Config() dereferences the one the
        // flag picks.
        type.Fields<&T::_mainConfig, &T::_alternativeConfig>().Optional<&T::_material>();
    }

private:
    const TrafficSpawnPointConfig& Config() const { return *(_isAlternative ? _alternativeConfig : _mainConfig); }

    const TrafficSpawnPointConfig *_mainConfig = nullptr, *_alternativeConfig = nullptr;
    std::shared_ptr<Material> _material;
    bool _isAlternative = false;
};

} // namespace Vantor
