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

// One part of the world with its objects. A small value, comparable also after the unload.
class Scene {
public:
    Scene() = default;

    explicit Scene(const SceneState& state) : _number(state.Number) {}

    bool IsValid() const; // it stands, or is just coming
    bool IsLoaded() const; // its objects have had their first hooks
    const std::string& Name() const; // its file's, without folder and ending
    const std::string& Path() const;
    std::span<Object* const> Roots() const; // stored order, inactive ones too; not loaded: throws
    template <class T> std::span<T* const> Components(Inactive inactive) const; // hierarchy order, from the index

    uint32_t Number() const { return _number; }

    uint64_t Identity() const { return _number; } // what tables go by

    friend bool operator==(Scene, Scene) = default;

private:
    friend struct Scenes;
    SceneState& State() const; // not open: throws
    uint32_t _number = 0;
};

// A light handle; all copies mean the same load or unload. A withheld load is given up when its last handle is dropped.
class SceneOperation {
public:
    SceneOperation() = default; // over

    float Progress() const;
    bool IsDone() const;
    bool HasFailed() const;
    void ThrowIfFailed() const; // what made it fail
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
    std::string Level; // its scenes join the searches, physics and navigation together, when one of them is made the active one
    bool EndsOthers = false;
    bool IsWithheld = false; // until AllowActivation
};

struct Scenes {
    static bool IsInList(std::string_view path);
    static SceneOperation Load(SceneRequest request);
    static SceneOperation Unload(std::vector<std::string> paths); // as one step: a level's services go first
    static std::vector<Scene> Open();
    static Scene Find(std::string_view path);
    static Scene Active(); // where new objects go
    static void SetActive(Scene scene);
    // Adds those of all open scenes, and what survives their changes; T* or Ref<T>.
    template <class Entry> static void FindAll(std::vector<Entry>& into, Inactive inactive);
    static inline Event<Scene> Loaded, Unloaded;

    static void RunOperations(); // the frame's second step: nothing opens or ends anywhere else
};

template <class T> std::span<T* const> Scene::Components(Inactive inactive) const { return State().Index->Find<T>(inactive); }

template <class Entry> void Scenes::FindAll(std::vector<Entry>& into, Inactive inactive) {
    using T = std::remove_reference_t<decltype(*std::declval<Entry&>())>;
    for (SceneState* scene : SceneState::AllOpen()) {
        if (!scene->IsJoined) continue;
        for (T* found : scene->Index->Find<T>(inactive)) into.emplace_back(found);
    }
}

} // namespace Vantor::Platform
