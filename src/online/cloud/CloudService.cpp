#include "online/cloud/CloudService.h"

#include "app/boot/SaveRepairService.h"
#include "app/flow/AutoSaveService.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/CityLoadService.h"
#include "core/time/GameTimeService.h"
#include "core/time/SystemClock.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "core/utility/StringExt.h"
#include "core/utility/TaskUtils.h"
#include "economy/progression/RespectConfig.h"
#include "platform/data/Node.h"
#include "player/progress/QuestLineLevelCalculator.h"

#include <algorithm>

namespace Vantor {

// Any JSON object reads as a record full of defaults, which would be a new game. A real record names these fields.
template <class T> static std::shared_ptr<T> ReadRecord(const std::string& text, std::initializer_list<std::string_view> fields) {
    NodeTree tree(text, NodeTree::Roots::One);
    auto hasField = [&](std::string_view field) {
        const Node* value = tree.Things()[0].Find(field);
        return value && !value->IsWord("null");
    };
    int lost = 0; // of a damaged copy, what is left counts
    return !tree.Things().empty() && std::ranges::all_of(fields, hasField) ? SalvageJson<T>(text, lost) : nullptr;
}

static std::shared_ptr<GameState> ReadGame(const std::string& text) {
    return ReadRecord<GameState>(text, {"Version", "PlayerState", "QuestLineState"});
}

static std::shared_ptr<AnalyticsState> ReadAnalytics(const std::string& text) { return ReadRecord<AnalyticsState>(text, {"Guid"}); }

// A fingerprint of what the player has. Where the player stands, and what passing time changes, does not count.
static int64_t ProgressOf(GameState game) {
    game.CloudState = {};
    game.PlayerState.LatestCityPositions = {};
    game.AppSessionsState = {};
    game.QualityState = {};
    return static_cast<int64_t>(std::hash<std::string>()(WriteJson(game)));
}

static bool HasProgress(const GameState& game) { // since it last met the cloud
    return game.CloudState.Revision.empty() || ProgressOf(game) != game.CloudState.Progress;
}

// The player has gone on from this very game, and nothing was earned here since.
static bool IsContainedIn(const GameState& later, const GameState& game) {
    return !HasProgress(game) && game.CloudState.Choice == later.CloudState.Choice;
}

static int64_t DeviceTime() { return DateTimeOffsetToTimestamp(Clock::DeviceUtc()); }

Task<LoadSaveResult> CloudService::LoadSaveAsync(CancellationToken token) {
    std::vector<std::string> keys{CloudConstants::GameStateKey, CloudConstants::AnalyticsStateKey};
    CloudRecords records;
    try {
        records = co_await TaskUtils::AwaitWithTimeout(_cloudSave->Load(keys), RequestTimeout);
        token.ThrowIfCancelled();
    } catch (...) {
        co_return LoadSaveResult{CloudSaveError()};
    }
    auto& entries = records.Entries;
    LoadSaveResult loaded{.Revision = records.Revision};
    auto found = std::ranges::count_if(keys, [&](const std::string& key) { return entries.contains(key); });
    if (found < std::ssize(keys)) {
        loaded.TaskResult = TaskResult::CloudNoSave;
        loaded.IsPartial = found > 0;
        co_return loaded;
    }
    loaded.GameState = ReadGame(entries[CloudConstants::GameStateKey]);
    loaded.AnalyticsState = ReadAnalytics(entries[CloudConstants::AnalyticsStateKey]);
    if (loaded.GameState && IsOfNewerVersion(*loaded.GameState))
        loaded.TaskResult = TaskResult::CloudNewerVersion;
    else if (!loaded.GameState || !loaded.AnalyticsState)
        loaded.TaskResult = TaskResult::CloudJsonParseError;
    co_return loaded;
}

// A game that lies open beside the device that the player has gone on with writes nothing, or the two would conflict every minute.
// The name of a new copy is saved on the device first. So the game knows its own copy again, even if it ends before the answer comes.
Task<TaskResult> CloudService::WriteSaveAsync(CancellationToken token) {
    std::shared_ptr<GameState> game = _gameStateService->HoldState();
    if (!HasProgress(*game)) co_return TaskResult::Success;
    CloudState& cloud = game->CloudState;
    if (cloud.Attempt.empty()) cloud.Attempt = NewGuid() + DateTimeIdGenerator::Generate(); // neither is unique across devices alone
    cloud.PlayedTimeStamp = DeviceTime();
    if (auto* autoSave = Services::TryGet<AutoSaveService>()) autoSave->SaveGameSoon();

    CloudWrite write{{{CloudConstants::GameStateKey, WriteJson(*game)},
                         {CloudConstants::AnalyticsStateKey, WriteJson(_analyticsStateService->GetAnalyticsState())}},
        cloud.Revision, cloud.Attempt};
    int64_t progress = ProgressOf(*game);
    auto save = [this, write] { return _cloudSave->Save(write); };
    TaskResult result = co_await RunRequest(save, CloudSaveError, std::move(token));
    if (result == TaskResult::Success) {
        cloud.Revision = write.Revision;
        cloud.Attempt = {};
        cloud.Progress = progress;
    }
    co_return result;
}

Task<TaskResult> CloudService::LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    LoadSaveResult loaded = co_await LoadSaveAsync(token);
    co_return co_await ResolveSave(std::move(loaded), view, isBoot, token);
}

bool CloudService::HasWritten(const LoadSaveResult& loaded) const {
    const CloudState& own = _gameStateService->GetGameState().CloudState;
    return !loaded.Revision.empty() && (loaded.Revision == own.Revision || loaded.Revision == own.Attempt);
}

// Half a cloud save stays unresolved, or the next automatic write would destroy the half that is left.
Task<TaskResult> CloudService::ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    bool isEmpty = loaded.TaskResult == TaskResult::CloudNoSave && !loaded.IsPartial;
    _saveResolved = false;
    if (loaded.TaskResult != TaskResult::Success && !isEmpty) co_return loaded.TaskResult;

    GameState& game = _gameStateService->GetGameState();
    if (isEmpty) game.CloudState.Choice = NewGuid(); // a game that begins in another empty cloud is another one
    if (isEmpty || HasWritten(loaded)) {
        game.CloudState.Revision = loaded.Revision;
        if (game.CloudState.Attempt == loaded.Revision) game.CloudState.Attempt = {}; // it has arrived
    } else if (IsContainedIn(*loaded.GameState, game)) {
        OverrideLocalState(loaded, isBoot);
    } else {
        co_return co_await ManualResolve(std::move(loaded), view, isBoot, token);
    }
    _saveResolved = true;
    co_return TaskResult::Success;
}

void CloudService::OverrideLocalState(const LoadSaveResult& loaded, bool isBoot) {
    SavedText choice = loaded.GameState->CloudState.Choice;
    if (!IsContainedIn(*loaded.GameState, _gameStateService->GetGameState())) PutRunningAside();
    SaveRepairService::Repair(*loaded.GameState, *loaded.AnalyticsState);
    loaded.GameState->CloudState = {.Revision = loaded.Revision, .Progress = ProgressOf(*loaded.GameState), .Choice = choice};
    PlayOn(loaded, isBoot);
}

void CloudService::PlayOn(const LoadSaveResult& loaded, bool isBoot) {
    _gameStateService->OverrideState(loaded.GameState);
    _analyticsStateService->OverrideState(loaded.AnalyticsState);
    if (isBoot) return;
    Guarded("Saving the chosen game", [&] { _gameStateService->Save(); }); // the app may end during the reload

    // As at the app's start, a mission that was under way is over, and an unknown city is replaced by the first.
    auto& cities = Services::Get<CityLoadService>();
    int& city = loaded.GameState->CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = loaded.GameState->RobberyMissionsState.HomeCityIndex;
    if (city < 0 || !cities.HasCity(city)) city = 1;

    // The old level plays on while the screen fades. What it writes into the new record meanwhile is discarded.
    cities.ReloadAndRunActiveCity([state = loaded.GameState, untouched = *loaded.GameState] { *state = untouched; });
}

static std::string ReplacedName(const std::filesystem::path& file) { return file.filename().string() + ".replaced"; }

static std::map<int, std::filesystem::path> FindReplaced(const std::filesystem::path& file) {
    std::string beginning = ReplacedName(file);
    std::map<int, std::filesystem::path> copies;
    std::error_code ignored; // no folder, no copies
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), ignored)) {
        std::string name = entry.path().filename().string();
        if (!name.starts_with(beginning)) continue;
        if (auto number = TryConvert<int>(name.substr(beginning.size()))) copies[*number] = entry.path();
    }
    return copies;
}

// Keeps a text beside the file, as "save.dat.replaced3", and the one before it. An error ends the resolve before anything is replaced.
static void KeepReplaced(const std::filesystem::path& file, const std::string& text) {
    constexpr int kept = 2;
    std::map<int, std::filesystem::path> copies = FindReplaced(file);
    int latest = copies.empty() ? 1 : copies.rbegin()->first + 1;
    Files::Replace(file.parent_path() / (ReplacedName(file) + std::to_string(latest)), text);
    std::error_code ignored;
    for (const auto& [number, copy] : copies)
        if (number <= latest - kept) std::filesystem::remove(copy, ignored);
}

void CloudService::PutAside(const GameState& game, const AnalyticsState& analytics) const {
    KeepReplaced(_gameStateService->File(), WriteJson(game));
    KeepReplaced(_analyticsStateService->File(), WriteJson(analytics));
}

void CloudService::PutRunningAside() const {
    GameState& game = _gameStateService->GetGameState();
    game.CloudState.PlayedTimeStamp = DeviceTime();
    PutAside(game, _analyticsStateService->GetAnalyticsState());
}

static std::string ReadReplaced(const std::filesystem::path& file) {
    auto copies = FindReplaced(file);
    return copies.empty() ? "" : Files::Read(copies.rbegin()->second);
}

bool CloudService::HasPutAside() const { return !FindReplaced(_gameStateService->File()).empty(); }

static std::string AgoText(int64_t unixSeconds) {
    int64_t minutes = (DeviceTime() - unixSeconds) / 60, hours = minutes / 60, days = hours / 24;
    if (unixSeconds <= 0) return "EARLIER";
    if (days > 1) return Format("{0} DAYS AGO", days);
    if (hours > 1) return Format("{0} HOURS AGO", hours);
    return minutes > 1 ? Format("{0} MINUTES AGO", minutes) : "JUST NOW";
}

static SaveModel SummaryOf(const GameState& game, SavePlace place, int64_t playedTimeStamp) {
    int city = game.CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = game.RobberyMissionsState.HomeCityIndex;
    auto chapters = Content::Only<QuestLineConfig>().GetCityChapters(city);
    LevelQuestLineState line = game.QuestLineState.StatesByCityIndex.ValueOr(city);
    QuestLineLevelCalculator calculator(chapters, line);
    calculator.UpdateLevelState();
    size_t chapter = std::min(size_t(std::max(line.ChapterIndex, 0)), chapters.size() - 1); // the last one stays when all are done
    return {
        .Place = place,
        .Respect = Content::Only<RespectConfig>().GetRank(game.PlayerState.MaxRespect) + 1, // as on the HUD
        .Level = calculator.Level + 1,
        .Chapter = chapters.empty() ? 0 : chapters[chapter]->ChapterNumber,
        .Dollars = game.ResourcesState.GetResource(ResourceType::Dollar),
        .Played = AgoText(playedTimeStamp),
    };
}

// The game stands still while the player decides.
static Task<CloudManualResolveResult> CloudManualResolveProcess(
    Ref<UICloudResolveView> view, CloudResolveModel model, CancellationToken token) {
    Owner subscriptions;
    auto* time = Services::TryGet<GameTimeService>();
    Undo resumed = time ? time->PauseFor(subscriptions) : Undo();
    view->SetModel(model);
    view->Show();
    Undo hide([view] {
        if (view) view->Hide();
    });
    CompletionSource<CloudManualResolveResult> choice;
    view->LocalButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult(CloudManualResolveResult::LocalSaveChosen); });
    view->CloudButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult(CloudManualResolveResult::CloudSaveChosen); });
    co_return co_await choice.Result(token);
}

Task<TaskResult> CloudService::ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    if (loaded.TaskResult != TaskResult::Success) co_return co_await ResolveSave(loaded, view, isBoot, token); // there is no choice
    _saveResolved = false; // no automatic write while the player decides
    if (!view) co_return TaskResult::CloudConflict; // nobody can be asked, so both games stay as they are
    const GameState& cloudGame = *loaded.GameState;
    CloudResolveModel model{SummaryOf(_gameStateService->GetGameState(), SavePlace::Device, DeviceTime()),
        SummaryOf(cloudGame, SavePlace::Cloud, cloudGame.CloudState.PlayedTimeStamp)};
    if (co_await CloudManualResolveProcess(view, model, token) == CloudManualResolveResult::CloudSaveChosen) {
        OverrideLocalState(loaded, isBoot);
    } else {
        PutAside(cloudGame, *loaded.AnalyticsState);
        _gameStateService->GetGameState().CloudState = {.Revision = loaded.Revision, .Choice = NewGuid()};
        for (TaskResult result; (result = co_await WriteSaveAsync(token)) != TaskResult::Success;) {
            if (result == TaskResult::CloudConflict) co_return co_await LoadSaveAndResolve(view, isBoot, token); // it has changed again
            co_await TaskAfter(1, TimeKind::Real, token);
        }
    }
    _saveResolved = true;
    co_return TaskResult::Success;
}

// The cloud's copy is not touched here. It is the running game, which is put aside, so the next write may replace it.
Task<TaskResult> CloudService::ChooseAgain(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    LoadSaveResult kept{.GameState = ReadGame(ReadReplaced(_gameStateService->File())),
        .AnalyticsState = ReadAnalytics(ReadReplaced(_analyticsStateService->File()))};
    if (!kept.GameState) co_return TaskResult::CloudJsonParseError;
    if (IsOfNewerVersion(*kept.GameState)) co_return TaskResult::CloudNewerVersion;
    if (!kept.AnalyticsState) kept.AnalyticsState = std::make_shared<AnalyticsState>();
    CloudResolveModel model{SummaryOf(_gameStateService->GetGameState(), SavePlace::Running, DeviceTime()),
        SummaryOf(*kept.GameState, SavePlace::Kept, kept.GameState->CloudState.PlayedTimeStamp)};
    if (co_await CloudManualResolveProcess(view, model, token) == CloudManualResolveResult::LocalSaveChosen) co_return TaskResult::Success;
    PutRunningAside();
    SaveRepairService::Repair(*kept.GameState, *kept.AnalyticsState);
    const CloudState& cloud = _gameStateService->GetGameState().CloudState;
    kept.GameState->CloudState = {.Revision = cloud.Revision, .Attempt = cloud.Attempt, .Choice = NewGuid()};
    PlayOn(kept, isBoot);
    co_return TaskResult::Success;
}

} // namespace Vantor
