#pragma once

#include "core/persistence/StateServices.h"
#include "online/TaskResult.h"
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
    bool IsPartial = false; // with CloudNoSave: one of the two entries exists
};

enum class CloudManualResolveResult { LocalSaveChosen, CloudSaveChosen };

// Loads and writes the signed-in player's cloud copy of the saved game, and decides which of the two games goes on.
class CloudService final : public Owner, public IService {
public:
    explicit CloudService(Own<ICloudSave> cloudSave) : _cloudSave(std::move(cloudSave)) {}

    bool SaveResolved() const { return _saveResolved; } // the device's game may be written to the cloud; false at every start of the app

    Task<LoadSaveResult> LoadSaveAsync(CancellationToken token);
    Task<TaskResult> WriteSaveAsync(CancellationToken token); // the records as they are at the call

    // A readable cloud copy replaces the device's game, and unless `isBoot` the city is reloaded. An empty cloud changes nothing.
    Task<TaskResult> LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);
    TaskResult ResolveSave(const LoadSaveResult& loaded, bool isBoot);

    // The same, except that the player chooses between the two games. No window of the game offers this.
    Task<TaskResult> ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

private:
    void OverrideLocalState(const LoadSaveResult& loaded, bool isBoot);
    void PutLocalStateAside() const;
    Task<> WriteSave(CancellationToken token); // tries again until it succeeds

    Own<ICloudSave> _cloudSave;
    bool _saveResolved = false;
    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
