#pragma once

#include "core/persistence/StateServices.h"
#include "core/utility/TaskResult.h"
#include "platform/outside/Accounts.h"
#include "ui/widgets/UICloudResolveView.h"

namespace Vantor {

struct CloudConstants {
    static constexpr const char *GameStateKey = "GameState", *AnalyticsStateKey = "AnalyticsState";
};

struct LoadSaveResult {
    Vantor::TaskResult TaskResult = TaskResult::Success;
    std::shared_ptr<Vantor::GameState> GameState = nullptr;
    std::shared_ptr<Vantor::AnalyticsState> AnalyticsState = nullptr;
    std::string Revision = {}; // the copy's name
    bool IsPartial = false; // with CloudNoSave: one of the two entries exists
};

enum class CloudManualResolveResult { LocalSaveChosen, CloudSaveChosen };

// Loads and writes the signed-in player's cloud copy of the saved game, and decides which of the two games goes on. Every copy has a name,
// and the saved game knows the copy that it goes on from. So a copy that another device has written since is never replaced unseen.
class CloudService final : public Owner, public IService {
public:
    explicit CloudService(Own<ICloudSave> cloudSave) : _cloudSave(std::move(cloudSave)) {}

    bool SaveResolved() const { return _saveResolved; } // the device's game may be written to the cloud; false at every start of the app

    Task<LoadSaveResult> LoadSaveAsync(CancellationToken token);

    // CloudConflict: another device has written since. Then nothing is replaced, and the player has to sign in again.
    Task<TaskResult> WriteSaveAsync(CancellationToken token);

    Task<TaskResult> LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    // The device's game goes on if it knows the cloud's copy, or if the cloud is empty. The cloud's game takes the place of a new one.
    // Else the player chooses. When the device's game is replaced, the city is reloaded unless `isBoot`.
    Task<TaskResult> ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    void OverrideLocalState(const LoadSaveResult& loaded, bool isBoot);

private:
    Task<TaskResult> AutoResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);
    Task<TaskResult> ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    Own<ICloudSave> _cloudSave;
    bool _saveResolved = false;
    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
