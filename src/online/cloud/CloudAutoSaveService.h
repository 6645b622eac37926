#pragma once

#include "core/services/Hooks.h"
#include "online/cloud/CloudService.h"

namespace Vantor {

// Copies the saved game to the cloud every minute, from the moment that the player has signed in.
class CloudAutoSaveService final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override { StartRoutine(AutoSaveRoutine()); }

private:
    Routine AutoSaveRoutine();

    Uses<CloudService> _cloudService;
};

} // namespace Vantor
