#include "online/cloud/CloudService.h"

#include "app/boot/SaveRepairService.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/CityLoadService.h"
#include "core/utility/TaskUtils.h"
#include "platform/data/Node.h"

#include <algorithm>

namespace Vantor {

// Any JSON object reads as a record full of defaults, which would be a new game. A real record names these fields.
template <class T> static std::shared_ptr<T> ReadCloudRecord(const std::string& text, std::initializer_list<std::string_view> fields) {
    NodeTree tree(text, NodeTree::Roots::One);
    auto hasField = [&](std::string_view field) {
        const Node* value = tree.Things()[0].Find(field);
        return value && !value->IsWord("null");
    };
    return !tree.Things().empty() && std::ranges::all_of(fields, hasField) ? TryReadJson<T>(text) : nullptr;
}

Task<LoadSaveResult> CloudService::LoadSaveAsync(CancellationToken token) {
    std::vector<std::string> keys{CloudConstants::GameStateKey, CloudConstants::AnalyticsStateKey};
    std::map<std::string, std::string> entries;
    try {
        entries = co_await TaskUtils::AwaitWithTimeout(_cloudSave->Load(keys), RequestTimeout);
        token.ThrowIfCancelled();
    } catch (...) {
        co_return LoadSaveResult{CloudSaveError()};
    }
    auto found = std::ranges::count_if(keys, [&](const std::string& key) { return entries.contains(key); });
    if (found < std::ssize(keys)) co_return LoadSaveResult{.TaskResult = TaskResult::CloudNoSave, .IsPartial = found > 0};

    auto game = ReadCloudRecord<GameState>(entries[CloudConstants::GameStateKey], {"Version", "PlayerState", "QuestLineState"});
    auto analytics = ReadCloudRecord<AnalyticsState>(entries[CloudConstants::AnalyticsStateKey], {"Guid"});
    co_return LoadSaveResult{game && analytics ? TaskResult::Success : TaskResult::CloudJsonParseError, game, analytics};
}

Task<TaskResult> CloudService::WriteSaveAsync(CancellationToken token) {
    auto save = [this] {
        return _cloudSave->Save({{CloudConstants::GameStateKey, WriteJson(_gameStateService->GetGameState())},
            {CloudConstants::AnalyticsStateKey, WriteJson(_analyticsStateService->GetAnalyticsState())}});
    };
    return RunRequest(save, CloudSaveError, std::move(token));
}

Task<TaskResult> CloudService::LoadSaveAndResolve(Ref<UICloudResolveView>, bool isBoot, CancellationToken token) {
    co_return ResolveSave(co_await LoadSaveAsync(token), isBoot);
}

// Half a cloud save stays unresolved, or the next automatic write would destroy the half that is left.
TaskResult CloudService::ResolveSave(const LoadSaveResult& loaded, bool isBoot) {
    if (loaded.TaskResult == TaskResult::Success) OverrideLocalState(loaded, isBoot);
    _saveResolved = loaded.TaskResult == TaskResult::Success || (loaded.TaskResult == TaskResult::CloudNoSave && !loaded.IsPartial);
    return _saveResolved ? TaskResult::Success : loaded.TaskResult;
}

void CloudService::OverrideLocalState(const LoadSaveResult& loaded, bool isBoot) {
    PutLocalStateAside();
    _gameStateService->OverrideState(loaded.GameState);
    _analyticsStateService->OverrideState(loaded.AnalyticsState);
    SaveRepairService::Repair(_gameStateService->GetGameState(), _analyticsStateService->GetAnalyticsState());
    if (isBoot) return;

    // As at the app's start, a mission that was under way is over, and an unknown city is replaced by the first.
    auto& cities = Services::Get<CityLoadService>();
    int& city = loaded.GameState->CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = loaded.GameState->RobberyMissionsState.HomeCityIndex;
    if (city < 0 || !cities.HasCity(city)) city = 1;

    // The old level plays on while the screen fades. What it writes into the new record meanwhile is discarded.
    cities.ReloadAndRunActiveCity([state = loaded.GameState, untouched = *loaded.GameState] { *state = untouched; });
}

// Earlier copies are never overwritten. If the files can't be written, the error ends the resolve before anything is replaced.
void CloudService::PutLocalStateAside() const {
    auto copyOf = [](const auto& service, int number) {
        return Files::Persistent() / std::string_view(Format("{0}.replaced{1}", service->File().filename().string(), number));
    };
    int number = 1;
    while (std::filesystem::exists(copyOf(_gameStateService, number))) ++number;
    Files::Replace(copyOf(_gameStateService, number), WriteJson(_gameStateService->GetGameState()));
    Files::Replace(copyOf(_analyticsStateService, number), WriteJson(_analyticsStateService->GetAnalyticsState()));
}

static Task<CloudManualResolveResult> CloudManualResolveProcess(
    Ref<UICloudResolveView> view, CloudResolveModel model, CancellationToken token) {
    view->SetModel(model);
    view->Show();
    Undo hide([view] {
        if (view) view->Hide();
    });
    Owner subscriptions;
    CompletionSource<CloudManualResolveResult> choice;
    view->LocalButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult(CloudManualResolveResult::LocalSaveChosen); });
    view->CloudButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult(CloudManualResolveResult::CloudSaveChosen); });
    co_return co_await choice.Result(token);
}

Task<TaskResult> CloudService::ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    if (loaded.TaskResult != TaskResult::Success) co_return ResolveSave(loaded, isBoot); // there is nothing to choose from
    _saveResolved = false; // no automatic write while the player decides
    CloudResolveModel model{{_gameStateService->GetGameState().PlayerState.MaxRespect}, {loaded.GameState->PlayerState.MaxRespect}};
    if (co_await CloudManualResolveProcess(view, model, token) == CloudManualResolveResult::CloudSaveChosen)
        OverrideLocalState(loaded, isBoot);
    else
        co_await WriteSave(token);
    _saveResolved = true;
    co_return TaskResult::Success;
}

Task<> CloudService::WriteSave(CancellationToken token) {
    while (co_await WriteSaveAsync(token) != TaskResult::Success) co_await TaskAfter(1, TimeKind::Real, token);
}

} // namespace Vantor
