#pragma once

#include "platform/base/Event.h"
#include "platform/scene/Object.h"
#include "platform/scene/SceneState.h"
#include "platform/time/Routine.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

// A handle to a scene: one part of the world with its objects. It can be copied, and compared also after the scene is unloaded.
class Scene {
public:
    Scene() = default;

    explicit Scene(const SceneState& state) : _number(state.Number) {}

    bool IsValid() const; // loaded or loading
    bool IsLoaded() const; // its objects have had their first hooks
    const std::string& Name() const; // the file's name without folder and extension
    const std::string& Path() const;
    std::span<Object* const> Roots() const; // in stored order, inactive ones too; throws if not loaded
    template <class T> std::span<T* const> Components(Inactive inactive) const; // hierarchy order, from the index

    uint64_t Identity() const { return _number; } // still valid after unloading; use it as a map key

    friend bool operator==(Scene, Scene) = default;

private:
    friend struct Scenes;
    SceneState& State() const; // throws if the scene is not open
    uint32_t _number = 0;
};

// A handle to a load or unload; copies refer to the same one. A withheld load is abandoned when its last handle is dropped.
class SceneOperation {
public:
    SceneOperation() = default; // counts as done

    float Progress() const;
    bool IsDone() const;
    bool HasFailed() const;
    void ThrowIfFailed() const; // throws the error that made it fail
    bool MayActivate() const;
    void AllowActivation();
    Wait operator co_await() const; // throws what made it fail

private:
    friend struct Scenes;

    explicit SceneOperation(std::shared_ptr<struct SceneWork> work) : _work(std::move(work)) {}

    std::shared_ptr<SceneWork> _work;
};

struct SceneRequest {
    std::string Path;
    bool EndsOthers = false;
    bool IsWithheld = false; // until AllowActivation
};

// Loads, unloads and searches scenes.
struct Scenes {
    static bool IsInList(std::string_view path);
    static SceneOperation Load(SceneRequest request);
    static SceneOperation Unload(std::vector<std::string> paths); // as one step: a level's services go first
    static std::vector<Scene> Open();
    static Scene Find(std::string_view path);
    static Scene Active(); // the scene that new objects are created in
    static void SetActive(Scene scene);
    // Appends the components of all open scenes and of objects that survive scene changes, as T* or Ref<T>.
    template <class Entry> static void FindAll(std::vector<Entry>& into, Inactive inactive);
    template <class T> static std::vector<T*> FindAll(Inactive inactive); // the same as a new list
    static inline Event<Scene> Loaded, Unloaded;

    static void RunOperations(); // the frame's second step; scenes open and close only here
};

template <class T> std::span<T* const> Scene::Components(Inactive inactive) const { return State().Index->Find<T>(inactive); }

template <class Entry> void Scenes::FindAll(std::vector<Entry>& into, Inactive inactive) {
    using T = std::remove_reference_t<decltype(*std::declval<Entry&>())>;
    for (SceneState* scene : SceneState::AllOpen())
        for (T* found : scene->Index->Find<T>(inactive)) into.emplace_back(found);
}

template <class T> std::vector<T*> Scenes::FindAll(Inactive inactive) {
    std::vector<T*> found;
    FindAll(found, inactive);
    return found;
}

} // namespace Vantor::Platform
