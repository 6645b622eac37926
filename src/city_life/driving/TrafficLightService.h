#pragma once

#include "city_life/driving/TrafficLights.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

#include <span>
#include <vector>

namespace Vantor {

// Starts the traffic lights that are on when the level begins, and tells NPC drivers whether one of them stops them.
class TrafficLightService final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override;
    bool IsProhibited(Vector3 position, Vector3 direction) const;

    std::span<const TrafficLightLogic* const> Logics() const { return _logics; }

private:
    std::vector<const TrafficLightLogic*> _logics; // lights live as long as the level
};

} // namespace Vantor
