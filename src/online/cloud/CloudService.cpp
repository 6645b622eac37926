#include "online/cloud/CloudService.h"

#include "app/boot/SaveRepairService.h"
#include "core/time/GameTimeService.h"
#include "core/utility/TaskUtils.h"
#include "online/cloud/AutoSaveService.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "story/QuestConfig.h"
#include "world/levels/AppScenes.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/LoadingViewService.h"

#include <algorithm>

namespace Vantor {

Task<LoadSaveResult> CloudService::LoadSaveAsync(CancellationToken token) {
    std::vector<std::string> keys{CloudConstants::GameStateKey, CloudConstants::AnalyticsStateKey};
    CloudRecords records;
    try {
        records = co_await TaskUtils::AwaitWithTimeout(_cloudSave->Load(keys), RequestTimeout);
        token.ThrowIfCancelled();
    } catch (...) {
        co_return LoadSaveResult{CloudSaveError()};
    }
    LoadSaveResult loaded{.Revision = records.Revision};
    if (records.Entries.size() < keys.size()) {
        loaded.TaskResult = TaskResult::CloudNoSave;
        loaded.IsPartial = !records.Entries.empty();
        co_return loaded;
    }
    int lost = 0; // of a damaged copy, what is left counts
    loaded.GameState = SalvageJson<GameState>(records.Entries[CloudConstants::GameStateKey], lost);
    loaded.AnalyticsState = SalvageJson<AnalyticsState>(records.Entries[CloudConstants::AnalyticsStateKey], lost);
    bool isReadable = loaded.GameState && loaded.AnalyticsState && !IsOfNewerVersion(*loaded.GameState);
    if (!isReadable) loaded.TaskResult = TaskResult::CloudJsonParseError;
    co_return loaded;
}

// Each copy in the cloud gets a new name, and a saved game that knows a copy's name holds all that is in that copy. The device begins to
// save the name before the copy is sent. So if the answer gets lost or the app ends, the next start still knows the copy as its own.
Task<TaskResult> CloudService::WriteSaveAsync(CancellationToken token) {
    std::shared_ptr<GameState> game = _gameStateService->HoldState();
    CloudState& cloud = game->CloudState;
    try {
        if (!cloud.Attempt.empty()) { // the last write had no answer
            CloudRecords found = co_await TaskUtils::AwaitWithTimeout(_cloudSave->Load({}), RequestTimeout);
            if (found.Revision == cloud.Attempt) cloud.Revision = found.Revision;
        }
        cloud.Attempt = NewGuid();
        _gameStateService->SaveSoon();
        CloudWrite write{{{CloudConstants::GameStateKey, WriteJson(*game)},
                             {CloudConstants::AnalyticsStateKey, WriteJson(_analyticsStateService->GetAnalyticsState())}},
            cloud.Revision, cloud.Attempt};
        co_await TaskUtils::AwaitWithTimeout(_cloudSave->Save(std::move(write)), RequestTimeout);
        cloud.Revision = std::exchange(cloud.Attempt, {});
        token.ThrowIfCancelled();
        co_return TaskResult::Success;
    } catch (...) {
        TaskResult result = CloudSaveError();
        if (result == TaskResult::CloudConflict) _saveResolved = false;
        co_return result;
    }
}

Task<TaskResult> CloudService::LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    LoadSaveResult loaded = co_await LoadSaveAsync(token);
    co_return co_await ResolveSave(std::move(loaded), view, isBoot, token);
}

Task<TaskResult> CloudService::ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    TaskResult result = co_await AutoResolve(std::move(loaded), view, isBoot, token);
    _saveResolved = result == TaskResult::Success;
    co_return result;
}

static std::vector<QuestOfLine> ListNamedQuests(int city, const LevelQuestLineState& line) { // without what prepares a chapter
    std::vector<QuestOfLine> quests;
    for (const QuestOfLine& each : ListQuests(Content::Only<QuestLineConfig>().GetCityChapters(city), line))
        if (!each.Quest.VisualName.empty()) quests.push_back(each);
    return quests;
}

static bool IsNewGame(const GameState& game) { // its first quest is not done
    return std::ranges::none_of(game.QuestLineState.StatesByCityIndex,
        [](const auto& entry) { return std::ranges::any_of(ListNamedQuests(entry.Key, entry.Value), &QuestOfLine::IsDone); });
}

// Half a cloud save stays unresolved, or the next automatic write would destroy the half that is left.
Task<TaskResult> CloudService::AutoResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    GameState& game = _gameStateService->GetGameState();
    bool isEmpty = loaded.TaskResult == TaskResult::CloudNoSave && !loaded.IsPartial;
    if (loaded.TaskResult != TaskResult::Success && !isEmpty) co_return loaded.TaskResult;
    bool isKnown = loaded.Revision == game.CloudState.Revision || loaded.Revision == game.CloudState.Attempt;
    if (isEmpty || (isKnown && !loaded.Revision.empty())) {
        game.CloudState = {.Revision = loaded.Revision};
    } else if (IsNewGame(game)) {
        OverrideLocalState(loaded, isBoot);
    } else {
        co_return co_await ManualResolve(std::move(loaded), view, isBoot, token);
    }
    co_return TaskResult::Success;
}

// The city reloads from the cloud's game. The old level plays on while the screen fades; what it writes meanwhile is discarded.
void CloudService::OverrideLocalState(const LoadSaveResult& loaded, bool isBoot) {
    std::shared_ptr<GameState> game = loaded.GameState;
    SaveRepairService::Repair(*game, *loaded.AnalyticsState);
    game->CloudState = {.Revision = loaded.Revision};
    _gameStateService->OverrideState(game);
    _analyticsStateService->OverrideState(loaded.AnalyticsState);
    if (isBoot) return;
    auto& cities = Services::Get<CityLoadService>();
    int& city = game->CityLoadState.ActiveCityIndex;
    if (!cities.HasCity(city)) city = 1;
    if (auto* autoSave = Services::TryGet<AutoSaveService>()) autoSave->SetEnabled(false);
    cities.ReloadAndRunActiveCity([game, untouched = *game] { *game = untouched; });
}

static SaveModel SummaryOf(const GameState& game) {
    int city = game.CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = game.RobberyMissionsState.HomeCityIndex;
    LevelQuestLineState line = game.QuestLineState.StatesByCityIndex.ValueOr(city);
    std::vector<QuestOfLine> quests = ListNamedQuests(city, line);
    auto next = std::ranges::find(quests, false, &QuestOfLine::IsDone);
    return {.Respect = game.PlayerState.MaxRespect,
        .Quest = next != quests.end() ? next->Quest.VisualName : std::string(),
        .EndlessQuest = line.LoopState.CompletedQuestCount + 1};
}

// The game stands still while the player decides.
static Task<CloudManualResolveResult> CloudManualResolveProcess(
    Ref<UICloudResolveView> view, CloudResolveModel model, CancellationToken token) {
    Owner process;
    auto* time = Services::TryGet<GameTimeService>();
    Undo resumed = time ? time->Pause() : Undo();
    CompletionSource<CloudManualResolveResult> choice;
    view->LocalButtonClicked.Subscribe(process, [&] { choice.TrySetResult(CloudManualResolveResult::LocalSaveChosen); });
    view->CloudButtonClicked.Subscribe(process, [&] { choice.TrySetResult(CloudManualResolveResult::CloudSaveChosen); });
    view->SetModel(model);
    view->Show();
    Undo hide([view] {
        if (view) view->Hide();
    });
    co_return co_await choice.Result(token);
}

// The game that was not chosen is kept beside the saved one. If that fails, nothing is replaced.
Task<TaskResult> CloudService::ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    // The black screen would cover the choice, and the pause would stop its fade for good.
    auto* covers = Services::TryGet<LoadingViewService>();
    while (!isBoot && covers && covers->IsBlackScreenActive()) co_await TaskAfter(0.1f, TimeKind::Real, token);

    std::shared_ptr<GameState> game = _gameStateService->HoldState();
    CloudResolveModel model{.LocalSave = SummaryOf(*game), .CloudSave = SummaryOf(*loaded.GameState)};
    bool isCloudChosen = co_await CloudManualResolveProcess(view, model, token) == CloudManualResolveResult::CloudSaveChosen;
    std::filesystem::path kept = _gameStateService->File();
    Files::Replace(kept += ".replaced", WriteJson(isCloudChosen ? *game : *loaded.GameState));
    if (isCloudChosen) {
        OverrideLocalState(loaded, isBoot);
        co_return TaskResult::Success;
    }
    game->CloudState = {.Revision = loaded.Revision};
    TaskResult result;
    while ((result = co_await WriteSaveAsync(token)) != TaskResult::Success && result != TaskResult::CloudConflict)
        co_await TaskAfter(1, TimeKind::Real, token);
    co_return result;
}

} // namespace Vantor
