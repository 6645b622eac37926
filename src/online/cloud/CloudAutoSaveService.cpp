#include "online/cloud/CloudAutoSaveService.h"

#include "world/levels/SceneService.h"

namespace Vantor {

static constexpr float WriteCooldown = 60, RetryCooldown = 20; // seconds

static bool IsChangingLevel() { // the level that ends still writes into the saved game, which may be another one already
    auto* scenes = Services::TryGet<SceneService>();
    return scenes && scenes->IsChangingLevel();
}

Routine CloudAutoSaveService::AutoSaveRoutine() {
    for (;;) {
        co_await Seconds(WriteCooldown, TimeKind::Real);
        co_await Until([this] { return _cloudService->SaveResolved(); });
        while (_cloudService->SaveResolved()) {
            co_await Until([] { return !IsChangingLevel(); });
            if (co_await _cloudService->WriteSaveAsync({}) == TaskResult::Success) break;
            co_await Seconds(RetryCooldown, TimeKind::Real);
        }
    }
}

} // namespace Vantor
