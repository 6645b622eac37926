#pragma once

#include "platform/base/Event.h"
#include "platform/scene/Object.h"
#include "platform/time/Routine.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Scene {
public: // a small value, comparable also after the unload
    bool IsValid() const;
    bool IsLoaded() const;
    const std::string& Name() const;
    const std::string& Path() const;
    std::span<Object* const> Roots() const; // stored order, inactive ones too; not loaded: throws
    template <class T> std::span<T* const> Components(Inactive inactive) const; // hierarchy order, from the index
    friend bool operator==(Scene, Scene) = default;
};

class SceneOperation {
public: // a light handle; all copies mean the same load or unload
    float Progress() const;
    bool IsDone() const;
    bool HasFailed() const;
    bool MayActivate() const;
    void AllowActivation();
    Wait operator co_await() const; // throws what made it fail
};

struct SceneRequest {
    std::string Path, Level;
    bool EndsOthers = false, IsWithheld = false;
};

struct Scenes {
    static bool IsInList(std::string_view path);
    static SceneOperation Load(SceneRequest request);
    static SceneOperation Unload(std::vector<std::string> paths);
    static std::vector<Scene> Open();
    static Scene Find(std::string_view path);
    static Scene Active();
    static void SetActive(Scene scene);
    template <class Entry> static void FindAll(std::vector<Entry>& into, Inactive inactive); // over all open scenes; T* or Ref<T>
    static inline Event<Scene> Loaded, Unloaded;
};

} // namespace Vantor::Platform
