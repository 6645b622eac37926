#pragma once

#include "core/persistence/StateServices.h"
#include "online/TaskResult.h"
#include "online/cloud/Earnings.h"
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

// What becomes of the device's game when it meets the cloud's copy.
enum class CloudMeeting {
    GoesOn, // the copy holds nothing new
    Follows, // the copy takes its place: everything that it holds was known there, or is there, too
    Asks, // each holds something that the other has not
};

// Whether the account holds the device's game, as far as the device knows.
enum class CloudStanding { Unknown, Kept, Unsent, OtherIsNewer };

// The cloud's copy that the device's game goes on from, saved as "account_copy.json". What either side has earned since can be told by it.
struct KnownCopy {
    std::string Revision, Choice;
    Earnings Earned;
};

// Loads and writes the signed-in player's cloud copy of the saved game, and decides which of the two games goes on. Every copy has a name,
// and the device's game remembers which copy it goes on from. So a copy that another device has written since is never replaced unseen.
class CloudService final : public Owner, public IService, public IAwake {
public:
    Event<> Chosen; // the device's game goes on, and not the cloud's, which doesn't know it yet

    explicit CloudService(Own<ICloudSave> cloudSave) : _cloudSave(std::move(cloudSave)) {}

    bool SaveResolved() const { return _saveResolved; } // the device's game may be written to the cloud; false at every start of the app

    // The player is choosing, or wants to do so later: by CHOOSE in the settings, at the next start, or after another chapter.
    bool IsPutOff() const;

    bool HasNews() const; // the cloud lacks something that was earned on this device, and may have it

    CloudStanding Standing() const; // for a resolved game

    const std::optional<std::string>& SeenCopy() const { return _seen; } // its name; none while the account has not been reached

    void Doubt(); // another device may have written, so it is unknown whether the account still holds this game

    void OnAwake() override;

    Task<LoadSaveResult> LoadSaveAsync(CancellationToken token);

    // Writes the records if they hold anything new. CloudConflict: another device has written since, and nothing is replaced.
    Task<TaskResult> WriteSaveAsync(CancellationToken token);

    Task<TaskResult> LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    CloudMeeting Meet(const LoadSaveResult& loaded) const; // what ResolveSave will do

    // Whether the device's game is kept when the account's game takes its place. It is if something was earned since the two last met, even
    // if the other one has more of it, and if the player has decided against it on another device.
    bool WillKeepOwn(const LoadSaveResult& loaded) const;

    // The game that contains the other one goes on. If each holds something that the other has not, the player chooses. A choice counts on
    // every device that has earned nothing since, and is not asked again before something was earned. When the device's game is replaced,
    // the city is reloaded unless `isBoot`. An empty cloud changes nothing.
    Task<TaskResult> ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    // The player chooses between the two games. The other one is kept beside the device's game.
    Task<TaskResult> ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

    void OverrideLocalState(const LoadSaveResult& loaded, bool isBoot); // keeps the device's game beside the other one

    bool HasPutAside() const; // there is a game that was not chosen

    // The player compares the running game with those that were put aside, the last one first, and may exchange it for one of them.
    // A player who keeps the running game, while another device's game waits to take its place, chooses between these two.
    // A kept game that the player takes while a question is put off answers that question, too.
    Task<TaskResult> ChooseAgain(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token);

private:
    bool HasWritten(const LoadSaveResult& loaded) const; // the device's game goes on from this copy
    bool WasJustRefused(const LoadSaveResult& loaded) const; // the other device has played on while the player decided against its game
    bool HoldsTheSame(const LoadSaveResult& loaded) const; // so it doesn't matter which of the two goes on
    void GoOn(const LoadSaveResult& loaded);
    void Follow(const LoadSaveResult& loaded, bool isBoot);
    void Replace(const LoadSaveResult& loaded, bool isBoot);
    bool PlayOn(const LoadSaveResult& loaded, bool isBoot);
    void Know(KnownCopy copy);
    void Know(const LoadSaveResult& loaded);
    Earnings EarnedHere() const;
    bool HasEarnedHere() const;

    struct KeptGame {
        int Number = 0;
        std::shared_ptr<GameState> Game;
        std::shared_ptr<AnalyticsState> Analytics;
    };

    void KeepOwn(const LoadSaveResult& loaded);
    void Settle(); // it is decided which game goes on: no question is open

    void PutAside(const GameState& game, const AnalyticsState& analytics, int exchanged = 0) const;
    void PutRunningAside(int exchanged = 0) const;
    void RemoveReplaced(int number) const;
    bool HasKeptMore(const SaveModel& local, const SaveModel& cloud) const; // than both
    std::vector<KeptGame> ReadKept(TaskResult& problem) const; // the latest first; the problem is that of an unreadable one

    Own<ICloudSave> _cloudSave;
    bool _saveResolved = false;
    std::optional<int> _putOffIn; // the chapters that were done then
    KnownCopy _known;
    std::optional<std::string> _seen;
    std::string _refusedChoice; // of the account's game that the player decided against last
    double _refusedTime = 0; // seconds of real time
    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
