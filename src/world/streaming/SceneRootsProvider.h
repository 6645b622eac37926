#pragma once

#include "core/Core.h"
#include "platform/scene/Scenes.h"

#include <algorithm>
#include <vector>

namespace Vantor {

// Lets a component choose which objects of its tree are switched with the part, instead of SceneRootsProvider splitting the tree.
struct ISceneRootHost {
    virtual ~ISceneRootHost() = default;
    virtual void AddSceneRoots(std::vector<Object*>& buffer) = 0;
};

// Lists the objects of a part for activation in batches, so that no frame has to activate a whole part. Every part has one, on a root
// object that is active from the start; all other roots start inactive.
class SceneRootsProvider final : public Component {
public:
    int GetRootCount() const { return static_cast<int>(_roots.size()); }

    void SetActive(int rootIndex, bool isActive);

    void AddRoots(std::vector<const Object*>& buffer) const {
        for (const Ref<Object>& root : _roots) buffer.push_back(root.Get());
    }

    void OnPrepared() override;

    static void Describe(Describer<SceneRootsProvider>&) {}

private:
    std::vector<Ref<Object>> _roots; // parents before their children
};

// Finds components in the whole level, also in inactive parts. Objects that the content itself has deactivated are left out.
template <class T> std::vector<T*> FindAllPlaced() {
    std::vector<SceneRootsProvider*> providers;
    Scenes::FindAll(providers, Inactive::Include);
    std::vector<const Object*> asleep;
    for (const SceneRootsProvider* provider : providers) provider->AddRoots(asleep);
    std::ranges::sort(asleep);
    std::vector<T*> found;
    Scenes::FindAll(found, Inactive::Include);
    std::erase_if(found, [&](const T* part) {
        for (const Object* object = &part->GetObject(); object; object = object->Parent())
            if (!object->IsActiveSelf() && !std::ranges::binary_search(asleep, object)) return true;
        return false;
    });
    return found;
}

// The same for one part.
template <class T> std::vector<T*> FindAllPlaced(Scene scene) {
    std::vector<T*> found = FindAllPlaced<T>();
    std::erase_if(found, [&](const T* part) { return part->GetObject().GetScene() != scene; });
    return found;
}

} // namespace Vantor
