#pragma once

#include "platform/physics/Collider.h"
#include "world/buildings/AreaChecker.h"
#include "world/districts/WallView.h"
#include "world/streaming/SceneRootsProvider.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

// A district in a scene. Its walls, and the areas that define its ground, are objects below it.
class DistrictView final : public Component, public ISceneRootHost {
public:
    const std::string& DistrictId() const { return _districtId; }

    std::optional<Pose> UnlockCamera() const { return _cameraTransform ? std::optional(_cameraTransform->GetPose()) : std::nullopt; }

    void Init(bool isLocked);
    void CompleteUnlock(); // removes all walls

    const std::vector<Ref<Collider>>& WallColliders() const { return _wallColliders; }

    std::vector<AreaChecker*> Areas() const; // right below it: they define its ground

    void AddSceneRoots(std::vector<Object*>& buffer) override { buffer.push_back(&GetObject()); }

    static void Describe(Describer<DistrictView>& type) {
        type.Fields<&DistrictView::_districtId>().Optional<&DistrictView::_cameraTransform>();
    }

private:
    std::string _districtId;
    Ref<Object> _cameraTransform; // where the camera flies when the district opens
    std::vector<Ref<WallView>> _wallViews;
    std::vector<Ref<Collider>> _wallColliders;
};

} // namespace Vantor
