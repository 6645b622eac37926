#pragma once

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/physics/Physics.h"
#include "platform/view/Renderers.h"
#include "world/streaming/SceneReceivers.h"

#include <unordered_set>
#include <vector>

namespace Vantor {

// Knows everything in the level that can turn see-through. These things never move, so their bounds are measured once.
class CameraHiddenObjectsService final : public Owner, public IService, public IStart, public ISceneReceiver {
public:
    void OnStart() override; // registers the scenes that are open already
    void AddScene(Scene scene) override;

    // Adds the objects that have a mesh on one of the layers within the radius of the line, unless they are in the list already.
    void FindAlong(Vector3 from, Vector3 to, float radius, LayerMask layers, std::vector<Ref<IHiddenObject>>& into) const;

private:
    struct Entry {
        Box Bounds; // around all its meshes
        Ref<IHiddenObject> Thing;
        std::vector<Ref<MeshRenderer>> Meshes;
    };

    std::vector<Entry> _entries;
    std::unordered_set<uint64_t> _known; // the identities of registered objects
};

} // namespace Vantor
