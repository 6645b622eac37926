#pragma once

#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"

#include <vector>

namespace Vantor {

// Every car template that can be spawned, with its settings.
struct TransportConfig {
    struct SceneCarConfigBinding {
        const Car* CarPrefab = nullptr;
        const CarConfig* Config = nullptr;
    };

    std::vector<SceneCarConfigBinding> SceneCarConfigs;

    const CarConfig& GetPrefabCarConfig(const Car& carPrefab) const; // throws InvalidOperation if it is not listed
};

void Check(const TransportConfig& config, Problems& problems);

} // namespace Vantor
