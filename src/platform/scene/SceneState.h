#pragma once

#include "platform/scene/LentList.h"
#include "platform/scene/SceneIndex.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Platform {

// The data behind a Scene handle. It outlives the scene, so that an old handle can still give its name.
struct SceneState {
    uint32_t Number = 0; // unique; never reused
    std::string Path, Name;
    bool IsOpen = false; // its objects exist
    bool IsLoaded = false; // and have had their first hooks
    LentList<Object> Roots;
    std::unique_ptr<SceneIndex> Index = std::make_unique<SceneIndex>(Roots);

    void Adopt(const std::vector<Object*>& roots); // takes roots that were built outside every scene

    static SceneState& Active(); // where new objects go
    static SceneState& Kept(); // what survives changes of scene
    static LentList<Object>& Outside(); // templates, and scenes that are being built

    static SceneState& Open(std::string path);
    static SceneState* Find(uint32_t number);
    static std::span<SceneState* const> AllOpen(); // in order of opening; the kept scene comes last
    static void SetActive(SceneState& scene);
    static void End(std::span<SceneState* const> scenes); // in one step, so that no part of a level outlives its services
    static bool HasClosed(); // since the last FreeEnded
    static void FreeEnded();
};

} // namespace Vantor::Platform
