#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// Brings the saved records into range before any other service reads them. A file can be readable and still hold values that the game
// never writes, after an edit or damage. Only those values change; the rest of the progress is kept. The bag has a repair of its own
// (RepairInventory).
class SaveRepairService final : public Owner, public IService, public IAwake {
public:
    static void Repair(); // the current records; called again when the cloud's copies replace them

    void OnAwake() override { Repair(); }
};

} // namespace Vantor
