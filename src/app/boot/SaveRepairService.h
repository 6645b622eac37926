#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

struct AnalyticsState;
struct GameState;

// Brings the saved records into range before any other service reads them. A file can be readable and still hold values that the game
// never writes, after an edit or damage. Only those values change; the rest of the progress is kept. The bag has a repair of its own
// (RepairInventory).
class SaveRepairService final : public Owner, public IService, public IAwake {
public:
    static void Repair(GameState& game, AnalyticsState& analytics); // also for the cloud's copies

    void OnAwake() override;
};

} // namespace Vantor
