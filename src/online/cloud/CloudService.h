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
    std::string Revision = {}; // the copy's name
    bool IsPartial = false; // with CloudNoSave: one of the two entries exists
};

enum class CloudManualResolveResult { LocalSaveChosen, CloudSaveChosen, Closed };

// Loads and writes the signed-in player's cloud copy of the saved game, and decides which of the two games goes on. Every copy has a name,
// and the device's game remembers which copy it goes on from. So a copy that another device has written since is never replaced unseen.
class CloudService final : public Owner, public IService {
public:
    Event<> Chosen; // the player has preferred the device's game to another one, and the cloud doesn't know it yet

    explicit CloudService(Own<ICloudSave> cloudSave) : _cloudSave(std::move(cloudSave)) {}

    bool SaveResolved() const { return _saveResolved; } // the device's game may be written to the cloud; false at every start of the app

    bool IsPutOff() const { return _isPutOff; } // the player wants to choose later: by SIGN IN, or at the next start

    bool HasNews() const; // the cloud lacks something that was earned on this device, and may have it

    Task<LoadSaveResult> LoadSaveAsync(CancellationToken token);

    // Writes the records if they hold anything new. CloudConflict: another device has written since, and nothing is replaced.
    Task<TaskResult> WriteSaveAsync(CancellationToken token);

    Task<TaskResult> LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    // The game that contains the other one goes on. If each holds something that the other has not, the player chooses. A choice that was
    // made on another device counts here, too, unless this device's game is further on. When the device's game is replaced, the city is
    // reloaded unless `isBoot`. An empty cloud changes nothing.
    Task<TaskResult> ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    bool HasWritten(const LoadSaveResult& loaded) const; // the device's game goes on from this copy

    // The player chooses between the two games. The other one is kept beside the device's game.
    Task<TaskResult> ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    void OverrideLocalState(const LoadSaveResult& loaded, bool isBoot);

    bool HasPutAside() const; // there is a game that was not chosen

    // The player compares the running game with those that were put aside, the last one first, and may exchange it for one of them.
    Task<TaskResult> ChooseAgain(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

private:
    bool PlayOn(const LoadSaveResult& loaded, bool isBoot);
    bool IsBehind(const LoadSaveResult& loaded) const; // the device's game is further on

    struct KeptGame {
        int Number = 0;
        std::shared_ptr<GameState> Game;
        std::shared_ptr<AnalyticsState> Analytics;
    };

    void Refuse(const GameState& game);
    bool HasRefused(const GameState& game) const;
    void KeepOwn(const LoadSaveResult& loaded);

    void PutAside(const GameState& game, const AnalyticsState& analytics, int exchanged = 0) const;
    void PutRunningAside(int exchanged = 0) const;
    void RemoveReplaced(int number) const;
    bool HasKeptMore(const SaveModel& local, const SaveModel& cloud) const; // than both
    std::vector<KeptGame> ReadKept(TaskResult& problem) const; // the latest first; the problem is that of an unreadable one

    Own<ICloudSave> _cloudSave;
    bool _saveResolved = false, _isPutOff = false;
    std::string _refused; // the choice on which the other game rested
    double _refusedUntil = 0; // real time
    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
