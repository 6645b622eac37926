#include "online/cloud/CloudAutoSaveService.h"

#include "app/scenes/SceneService.h"
#include "player/input/RawInput.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static constexpr float WriteCooldown = 60, RetryCooldown = 20; // seconds

Routine CloudAutoSaveService::AutoSaveRoutine() {
    for (;;) {
        co_await Seconds(WriteCooldown, TimeKind::Real);
        co_await Until([this] { return _cloudService->SaveResolved(); });
        while (_cloudService->SaveResolved()) {
            TaskResult result = co_await _cloudService->WriteSaveAsync({});
            if (result == TaskResult::Success) break;
            if (result == TaskResult::CloudConflict) co_await ResolveConflict();
            co_await Seconds(RetryCooldown, TimeKind::Real);
        }
    }
}

// The player walks about, and no window is open.
static bool IsQuietMoment() {
    if (!Services::TryGet<UISystem>() || Services::Get<SceneService>().IsChangingLevel() || Clock::Scale() == 0) return false;
    auto* input = Services::TryGet<RawInput>();
    return input && input->CanSteer() && !UISystem::Instance().IsAnyWindowOpened();
}

Routine CloudAutoSaveService::ResolveConflict() {
    LoadSaveResult loaded = co_await _cloudService->LoadSaveAsync({});
    if (loaded.TaskResult != TaskResult::Success) co_return; // the next write meets the same conflict
    Ref<UICloudResolveView> view;
    if (!_cloudService->HasWritten(loaded)) { // otherwise only the answer to a write was lost
        co_await Until(IsQuietMoment);
        view = UISystem::Get<UICloudResolveView>();
    }
    // Not awaited: if the level ends while the player decides, it never ends, and the player can sign in again.
    StartTask(_cloudService->ResolveSave(std::move(loaded), view, false, {}));
}

} // namespace Vantor
