/*
 * Opens the part scenes of one level and then starts it. LoadScenesRoutine and ReloadScenesRoutine
 * differ in how the old scenes end and share LoadPartsRoutine, which leaves the parts in _parts
 * for TakeParts. FinalizeLoading must come after either of them, because it looks for the initter
 * in the open main part.
 */
#include "world/levels/SceneLoadHelper.h"

#include "core/logging/Logger.h"
#include "core/services/ServicesInitter.h"
#include "core/time/GameTimeService.h"
#include "platform/content/Content.h"
#include "world/levels/AppScenes.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

static constexpr int CoveredFrames = 10; // for the objects of a part; long frames do not matter behind the black screen

Routine SceneLoadHelper::LoadScenesRoutine(int levelIndex, Function<void()> onLastEnded) {
    // Checked before anything is unloaded, so a wrong index throws while the old scenes are still
    // open.
    if (!HasLevel(levelIndex)) throw FileNotFound("There is no " + GetMainPartScenePath(levelIndex));
    std::vector<std::string> leaving;
    for (Scene scene : Scenes::Open()) leaving.push_back(scene.Path());
    co_await Scenes::Unload(std::move(leaving));
    if (onLastEnded) onLastEnded();
    co_await LoadPartsRoutine(levelIndex, [this](int partIndex) { return IsOnFromStart(partIndex); });
}

Routine SceneLoadHelper::ReloadScenesRoutine(int levelIndex) {
    std::string main = GetMainPartScenePath(levelIndex);
    // Replaces the open scenes with the main part; LoadPartsRoutine then finds that one loaded and
    // opens only the others.
    co_await Scenes::Load({.Path = main, .EndsOthers = true});
    co_await LoadPartsRoutine(levelIndex, [](int) { return true; });
}

void SceneLoadHelper::FinalizeLoading(int levelIndex) {
    TimerScope timer(Format("FinalizeLoading {0}", levelIndex));
    Scene main = Scenes::Find(GetMainPartScenePath(levelIndex));
    Scenes::SetActive(main);
    auto initters = main.Components<ServicesInitter>(Inactive::Include);
    if (initters.empty()) throw InvalidData(main.Path() + " has no GameplayServicesInitter");
    Services::Get<GameTimeService>().ResetTimeScale();
    initters.front()->Run();
}

// The parts are read in parallel and opened in order.
Routine SceneLoadHelper::LoadPartsRoutine(int levelIndex, Function<bool(int partIndex)> isOnFromStart) {
    std::vector<std::pair<std::string, SceneOperation>> openings; // by path
    // Part numbers must have no gap: with files 00, 01 and 03 the loop stops at 2 and part 3 is
    // not loaded.
    for (int index = 0;; ++index) {
        std::string path = AppScenes::GetPartPath(_levelType, levelIndex, index);
        if (!Scenes::IsInList(path)) break;
        SceneOperation opening;
        // Withheld parts wait for AllowActivation in the second loop, which keeps their order
        // whichever is read first.
        if (!Scenes::Find(path).IsLoaded()) opening = Scenes::Load({.Path = path, .IsWithheld = true});
        openings.emplace_back(std::move(path), std::move(opening));
    }
    std::vector<LevelPartSpecification> parts;
    for (auto& [path, opening] : openings) {
        opening.AllowActivation();
        co_await opening;
        Scene scene = Scenes::Find(path);
        int index = static_cast<int>(parts.size());
        SceneRootsActivator& activator = parts.emplace_back(index, scene, _sceneRootsActivatorFactory->Create(scene)).Activator;
        // A part that is not on from the start is still recorded, but its activator is left where
        // it is for later streaming.
        while (isOnFromStart(index) && !activator.IsCompleted()) {
            activator.Advance(CoveredFrames);
            co_await NextFrame();
        }
    }
    // Set only once every part is open, so a load that throws leaves the former list in place.
    _parts = std::move(parts);
}

// In a city only the constant parts and those of the first pack start switched on; other level
// types start complete.
bool SceneLoadHelper::IsOnFromStart(int partIndex) const {
    if (_levelType != LevelType::City) return true;
    const auto& world = Content::Only<WorldPreprocessConfig>();
    return Contains(world.ConstantLevelIndexes, partIndex) || Contains(world.LevelsPacks.front().LevelIndexes, partIndex);
}

std::string SceneLoadHelper::GetMainPartScenePath(int levelIndex) const {
    return AppScenes::GetPartPath(_levelType, levelIndex, AppScenes::MainLevelPartIndex);
}

} // namespace Vantor
