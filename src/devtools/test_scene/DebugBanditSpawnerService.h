#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

class DebugPointsController;

struct IDebugBanditSpawnerService : IService, ISceneReceiver {};

// Used without the developer switch: no zone is collected, and the spawn window never opens.
class StubDebugBanditSpawnerService final : public Owner, public IDebugBanditSpawnerService {
public:
    void AddScene(Scene) override {}
};

// Runs the zones of the test level: opens the spawn window while the player stands in one, and spawns what was chosen.
class DebugBanditSpawnerService final : public Owner, public IDebugBanditSpawnerService, public IStart, public IUpdate {
public:
    DebugBanditSpawnerService();
    ~DebugBanditSpawnerService() override;

    void AddScene(Scene scene) override;
    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<Own<DebugPointsController>> _controllers; // bandits, battle areas, weapons
};

} // namespace Vantor
