#pragma once

#include "core/services/Hooks.h"
#include "online/cloud/CloudService.h"

namespace Vantor {

// Copies the saved game to the cloud about once a minute, from the moment that the cloud save is resolved. If another device has written
// meanwhile, the two games are resolved again.
class CloudAutoSaveService final : public Owner, public IService, public IAwake {
public:
    void OnAwake() override { StartRoutine(AutoSaveRoutine()); }

private:
    Routine AutoSaveRoutine();
    Routine ResolveConflict();

    Uses<CloudService> _cloudService;
};

} // namespace Vantor
