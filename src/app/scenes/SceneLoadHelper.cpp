/*
 * Loads a level as a series of part scenes, and keeps for each level its parts and a list of the
 * loaded ones. A part is requested, then its scene is opened, then its activators run one after
 * another. Whole levels go through LoadScenesRoutine or ReloadScenesRoutine and then
 * FinalizeLoading; single parts can be begun, sped up or stopped separately. The loading routines
 * share a limit on scenes that open at once and the flag _isActivating, which spread the work of
 * several parts over the frames.
 */
#include "app/scenes/SceneLoadHelper.h"

#include "app/flow/GameplayServicesInitter.h"
#include "app/scenes/AppScenes.h"
#include "core/logging/Logger.h"
#include "core/time/GameTimeService.h"
#include "platform/data/Content.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

static constexpr int MostActivatingScenes = 2; // opening a part runs its first hooks, which is slow
static constexpr float ReadyToActivate = 0.9f;
static constexpr double CoveredTimeLimit = 0.5; // seconds; long frames do not matter behind the black screen

// Whole levels

Routine SceneLoadHelper::LoadScenesRoutine(int levelIndex, Function<void()> onLastEnded) {
    // Comes before the unloading, because the new parts' paths decide which open scenes may stay.
    // RequestOpening later finds those loaded and does not request them again.
    BeginLevel(levelIndex);
    std::vector<std::string> leaving;
    for (Scene scene : Scenes::Open()) leaving.push_back(scene.Path());
    for (const Own<Part>& part : _levels.Get(levelIndex).Parts) std::erase(leaving, part->Path);
    co_await Scenes::Unload(std::move(leaving));
    EndLevelsExcept(levelIndex);
    // Runs when the old scenes are gone and before any part of the new level is requested.
    if (onLastEnded) onLastEnded();
    co_await LoadPartsRoutine(levelIndex, [this](int partIndex) { return IsOnFromStart(partIndex); });
}

Routine SceneLoadHelper::ReloadScenesRoutine(int levelIndex) {
    std::string main = GetMainPartScenePath(levelIndex);
    // Unlike in LoadScenesRoutine, the main scene is loaded before the parts are listed anew, and
    // every part is activated, also those that a city would otherwise leave off at the start.
    co_await Scenes::Load({.Path = main, .Level = main, .EndsOthers = true});
    EndLevelsExcept(levelIndex);
    BeginLevel(levelIndex);
    co_await LoadPartsRoutine(levelIndex, [](int) { return true; });
}

void SceneLoadHelper::FinalizeLoading(int levelIndex) {
    TimerScope timer(Format("FinalizeLoading {0}", levelIndex));
    Scene main = Scenes::Find(GetMainPartScenePath(levelIndex));
    Scenes::SetActive(main);
    auto initters = main.Components<GameplayServicesInitter>(Inactive::Include);
    if (initters.empty()) throw InvalidData(main.Path() + " has no GameplayServicesInitter");
    // Reset before the services start, so that a time scale left by the previous level does not
    // carry over into them.
    Services::Get<GameTimeService>().ResetTimeScale();
    initters.front()->Run();
}

// Discards what is left from an earlier visit to the level.
void SceneLoadHelper::BeginLevel(int levelIndex) {
    EndLevel(levelIndex);
    if (!HasLevel(levelIndex)) throw FileNotFound("There is no " + GetMainPartScenePath(levelIndex));
    std::vector<Own<Part>>& parts = _levels[levelIndex].Parts;
    // Parts are numbered from 0 without gaps: with 0, 1 and 3 in the scene list, the loop stops at
    // 2 and never sees 3. A part's index is therefore its place in the vector, which FindPart
    // relies on.
    for (;;) {
        int index = static_cast<int>(parts.size());
        std::string path = AppScenes::GetPartPath(_levelType, levelIndex, index);
        if (!Scenes::IsInList(path)) break;
        parts.push_back(Make<Part>(levelIndex, index, std::move(path)));
    }
}

void SceneLoadHelper::EndLevel(int levelIndex) {
    if (Level* level = _levels.Find(levelIndex)) {
        // The routines are stopped first, because they refer to the parts that Remove destroys.
        for (const Own<Part>& part : level->Parts) part->Loading.Stop();
    }
    _levels.Remove(levelIndex);
}

void SceneLoadHelper::EndLevelsExcept(int levelIndex) {
    for (const auto& [other, level] : _levels) {
        if (other != levelIndex) EndLevel(other);
    }
}

// The parts are read in parallel and opened in order.
Routine SceneLoadHelper::LoadPartsRoutine(int levelIndex, Function<bool(int partIndex)> isWanted) {
    Ref factory(*_sceneRootsActivatorFactory);
    // The covered limit applies until this routine ends, and then the usual one returns. The
    // factory may be gone by then, hence the check.
    Undo restore([factory, usual = std::exchange(factory->ActivationTimeLimit, CoveredTimeLimit)] {
        if (factory) factory->ActivationTimeLimit = usual;
    });
    const std::vector<Own<Part>>& parts = _levels.Get(levelIndex).Parts;
    for (const Own<Part>& part : parts) RequestOpening(*part);
    for (const Own<Part>& part : parts) {
        // An unwanted part is opened and gets its activators, but they do not run and it is not
        // listed as loaded. BeginPartLoading can do the rest later.
        if (isWanted(part->Index))
            co_await PartLoadingRoutine(*part);
        else
            co_await OpenRoutine(*part);
    }
}

bool SceneLoadHelper::IsOnFromStart(int partIndex) const {
    if (_levelType != LevelType::City) return true;
    const auto& world = Content::Only<WorldPreprocessConfig>();
    // A city starts with its constant parts and those of the first pack, so the config needs at
    // least one pack.
    return Contains(world.ConstantLevelIndexes, partIndex) || Contains(world.LevelsPacks.front().LevelIndexes, partIndex);
}

// Single parts

void SceneLoadHelper::BeginPartLoading(int levelIndex, int partIndex) {
    Part* part = FindPart(levelIndex, partIndex);
    if (!part || part->Loading.IsRunning() || TryGetLoadedPartSpecification(levelIndex, partIndex)) return;
    part->Loading = StartRoutine(PartLoadingRoutine(*part));
}

void SceneLoadHelper::SpeedUpPartLoading(int levelIndex, int partIndex) {
    Part* part = FindPart(levelIndex, partIndex);
    // A running load is left at its own pace; to speed it up, StopPartLoading has to come first.
    if (!part || part->Loading.IsRunning() || TryGetLoadedPartSpecification(levelIndex, partIndex)) return;
    part->Loading = StartRoutine(SpeedUpPartLoadingRoutine(*part));
}

// The opening and the remaining activators are kept, so a later BeginPartLoading goes on from
// there instead of starting over.
void SceneLoadHelper::StopPartLoading(int levelIndex, int partIndex) {
    Part* part = FindPart(levelIndex, partIndex);
    if (!part) return;
    part->Loading.Stop();
    for (const Own<SceneRootsActivator>& activator : part->Activators) activator->Stop();
}

Routine SceneLoadHelper::PartLoadingRoutine(Ref<Part> part) {
    co_await OpenRoutine(part);
    co_await RunSceneRootsActivatorsRoutine(part);
    _levels.Get(part->LevelIndex).Loaded.push_back({part->Index, Scenes::Find(part->Path)});
}

// A scene that was requested before is marked as loaded by the next loading routine, which finds it ready. Any other is marked here.
Routine SceneLoadHelper::SpeedUpPartLoadingRoutine(Ref<Part> part) {
    // Read before RequestOpening, after which it would be true for a fresh part as well.
    bool wasRequested = !part->Opening.IsDone() || Scenes::Find(part->Path).IsLoaded();
    RequestOpening(*part);
    // Goes past the limit on activating scenes: OpenRoutine finds the permission given and skips
    // its waiting loop.
    part->Opening.AllowActivation();
    co_await OpenRoutine(part);
    for (const Own<SceneRootsActivator>& activator : part->Activators) activator->Complete();
    if (!wasRequested) _levels.Get(part->LevelIndex).Loaded.push_back({part->Index, Scenes::Find(part->Path)});
}

void SceneLoadHelper::RequestOpening(Part& part) const {
    // A part that is on its way or already open is not requested twice, so each routine may call
    // this without asking first.
    if (!part.Opening.IsDone() || Scenes::Find(part.Path).IsLoaded()) return;
    part.Opening = Scenes::Load({.Path = part.Path, .Level = GetMainPartScenePath(part.LevelIndex), .IsWithheld = true});
}

Routine SceneLoadHelper::OpenRoutine(Ref<Part> part) {
    RequestOpening(*part);
    // With two scenes already activating, 2 < 2 fails and this part tries again in the next frame.
    while (!part->Opening.MayActivate() && !part->Opening.IsDone()) {
        if (part->Opening.Progress() >= ReadyToActivate && CountActivating() < MostActivatingScenes)
            part->Opening.AllowActivation();
        else
            co_await NextFrame();
    }
    co_await part->Opening;
    // The flag is set as it is read, so a part gets its activators once. An empty list could not
    // tell this, because running the activators empties it too.
    if (std::exchange(part->HasActivators, true)) co_return;
    part->Activators = _sceneRootsActivatorFactory->Create(Scenes::Find(part->Path), false);
}

// Counts over all levels of this helper, so parts of different levels share the limit.
int SceneLoadHelper::CountActivating() const {
    int count = 0;
    for (const auto& [index, level] : _levels) {
        count += static_cast<int>(std::ranges::count_if(
            level.Parts, [](const Own<Part>& part) { return !part->Opening.IsDone() && part->Opening.MayActivate(); }));
    }
    return count;
}

Routine SceneLoadHelper::RunSceneRootsActivatorsRoutine(Ref<Part> part) {
    while (!part->Activators.empty()) {
        Ref<SceneRootsActivator> next = *part->Activators.front();
        if (!next->IsCompleted()) {
            while (_isActivating) co_await NextFrame();
            _isActivating = true;
            // The guard clears the flag however the routine ends; if it stayed set, the other
            // parts would wait forever.
            Undo done([this] { _isActivating = false; });
            next->Start();
            while (!next->IsCompleted()) co_await NextFrame();
        }
        // Removed only when completed, so that after a stop the unfinished activator is still at
        // the front.
        part->Activators.erase(part->Activators.begin());
    }
}

// Queries

SceneLoadHelper::Part* SceneLoadHelper::FindPart(int levelIndex, int partIndex) const {
    const Level* level = _levels.Find(levelIndex);
    return level && partIndex < std::ssize(level->Parts) ? level->Parts[partIndex].get() : nullptr;
}

std::optional<LevelPartSpecification> SceneLoadHelper::TryGetLoadedPartSpecification(int levelIndex, int partIndex) const {
    const Level* level = _levels.Find(levelIndex);
    const LevelPartSpecification* part = level ? FindBy(level->Loaded, partIndex, &LevelPartSpecification::PartIndex) : nullptr;
    // An entry whose scene has been unloaded since gives nothing, just like a part that was never
    // loaded.
    return part && part->Scene.IsLoaded() ? std::optional(*part) : std::nullopt;
}

void SceneLoadHelper::GetLoadedPartSpecifications(int levelIndex, std::vector<LevelPartSpecification>& buffer) const {
    // Cleared first, so that an unknown level leaves an empty buffer and not the results of an
    // earlier call.
    buffer.clear();
    if (const Level* level = _levels.Find(levelIndex)) buffer = level->Loaded;
    std::erase_if(buffer, [](const LevelPartSpecification& part) { return !part.Scene.IsLoaded(); }); // unloaded by a level change
}

int SceneLoadHelper::CountParts(int levelIndex) const {
    const Level* level = _levels.Find(levelIndex);
    return level ? static_cast<int>(level->Parts.size()) : 0;
}

std::string SceneLoadHelper::GetMainPartScenePath(int levelIndex) const {
    return AppScenes::GetPartPath(_levelType, levelIndex, AppScenes::MainLevelPartIndex);
}

} // namespace Vantor
