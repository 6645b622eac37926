/*
 * Holds the registry of scenes and moves their objects through it. Opening registers a scene,
 * Adopt brings in objects built outside, and End runs their ending in one step. Closed scenes stay
 * registered by number until the platform is reset, while FreeEnded later drops their index and
 * list memory. All static functions go through All, which creates the built-in scenes on demand.
 */
#include "platform/scene/SceneState.h"

#include "platform/base/Reset.h"
#include "platform/scene/Lifecycle.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <filesystem>
#include <memory>

namespace Vantor::Platform {

namespace {

struct AllScenes {
    std::vector<std::unique_ptr<SceneState>> Known; // by number
    std::vector<SceneState*> Open; // the last one holds what survives
    SceneState* Active = nullptr;
    std::vector<SceneState*> Closed; // in this frame; spans that their index lent may still be in use
    LentList<Object> Outside;
};

// Not put back on a reset, so a handle from before it cannot match a newer scene.
uint32_t lastNumber = 0;

// Appending with a rising number keeps Known sorted, which the binary search in Find relies on.
SceneState& Make(AllScenes& scenes, std::string path) {
    auto& scene = *scenes.Known.emplace_back(std::make_unique<SceneState>());
    scene.Number = ++lastNumber;
    scene.Path = std::move(path);
    scene.Name = std::filesystem::path(scene.Path).stem();
    scene.IsOpen = true;
    return scene;
}

// Two scenes without a path always exist: one for objects created before any load, and one for those that survive scene changes.
AllScenes& All() {
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static AllScenes& scenes = *new AllScenes;
    static bool isSetUp = false;
    if (!isSetUp) {
        isSetUp = true;
        // Objects are freed before Known is cleared, because the scenes in Known own the root
        // lists. Active is left as it is; the empty Open list makes the next call to All set it
        // again.
        OnReset([] {
            TimeWork::SetUnloading(true);
            Lifecycle::Reset();
            auto free = [](LentList<Object>& roots) {
                for (Object* root : roots.Items()) Lifecycle::Free(*root);
                roots.Clear();
            };
            for (SceneState* scene : scenes.Open) free(scene->Roots);
            free(scenes.Outside);
            scenes.Open.clear();
            scenes.Closed.clear();
            scenes.Known.clear();
            TimeWork::SetUnloading(false);
        });
    }
    if (scenes.Open.empty()) {
        for (int i = 0; i < 2; ++i) {
            SceneState& scene = Make(scenes, "");
            scene.IsLoaded = true;
            scenes.Open.push_back(&scene);
        }
        scenes.Active = scenes.Open.front();
    }
    return scenes;
}

} // namespace

SceneState& SceneState::Active() { return *All().Active; }

SceneState& SceneState::Kept() { return *All().Open.back(); }

LentList<Object>& SceneState::Outside() { return All().Outside; }

std::span<SceneState* const> SceneState::AllOpen() { return All().Open; }

SceneState* SceneState::Find(uint32_t number) {
    auto& known = All().Known;
    auto place = std::ranges::lower_bound(known, number, {}, [](const auto& scene) { return scene->Number; });
    return place != known.end() && (*place)->Number == number ? place->get() : nullptr;
}

SceneState& SceneState::Open(std::string path) {
    AllScenes& scenes = All();
    SceneState& scene = Make(scenes, std::move(path));
    // Goes in before the last entry: [first, kept] becomes [first, new, kept], so Kept can go on
    // using the back.
    scenes.Open.insert(scenes.Open.end() - 1, &scene);
    return scene;
}

void SceneState::Adopt(const std::vector<Object*>& roots) {
    for (Object* root : roots) {
        root->Leave();
        root->Join(nullptr, this);
    }
    // Runs after the loop, when all the roots have joined the scene.
    Lifecycle::Begin(roots);
}

void SceneState::SetActive(SceneState& scene) {
    All().Active = &scene;
    TimeWork::RestartLevelTime();
}

// The span must not be a view of the Open list itself, since erasing from that list would shift
// the entries under the loop. The roots are copied out first and ended together after all the
// scenes are marked closed.
void SceneState::End(std::span<SceneState* const> ending) {
    AllScenes& scenes = All();
    TimeWork::SetUnloading(true);
    Lifecycle::EndRanked(ending);

    std::vector<Object*> roots;
    for (SceneState* scene : ending) {
        roots.insert(roots.end(), scene->Roots.Items().begin(), scene->Roots.Items().end());
        if (scene->Path.empty()) continue; // the two built-in scenes stay open, but lose their objects
        scene->IsOpen = scene->IsLoaded = false;
        std::erase(scenes.Open, scene);
        scenes.Closed.push_back(scene);
    }
    // The last entry is the kept scene, so the one before it is taken. It exists because the
    // built-in scenes are never erased. Choosing it before EndAll means Active is an open scene
    // while objects end.
    if (!scenes.Active->IsOpen) scenes.Active = scenes.Open.end()[-2]; // the newest
    Lifecycle::EndAll(roots);
    TimeWork::SetUnloading(false);
}

bool SceneState::HasClosed() { return !All().Closed.empty(); }

void SceneState::FreeEnded() {
    for (SceneState* scene : All().Closed) {
        // Goes first, as the index holds a reference to Roots.
        scene->Index.reset();
        std::destroy_at(&scene->Roots); // the list is empty, but would keep its memory
        std::construct_at(&scene->Roots);
    }
    All().Closed.clear();
}

} // namespace Vantor::Platform
