#include "online/cloud/CloudAutoSaveService.h"

namespace Vantor {

Routine CloudAutoSaveService::AutoSaveRoutine() {
    constexpr float writeCooldown = 60, retryCooldown = 20; // seconds
    for (;;) {
        co_await Seconds(writeCooldown, TimeKind::Real);
        co_await Until([this] { return _cloudService->SaveResolved(); });
        while (_cloudService->SaveResolved()) {
            if (co_await _cloudService->WriteSaveAsync({}) == TaskResult::Success) break;
            co_await Seconds(retryCooldown, TimeKind::Real);
        }
    }
}

} // namespace Vantor
