#pragma once

#include "cameras/scripted/DirectionArea.h"
#include "core/services/Services.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Registers the direction areas of all parts.
class DirectionAreaService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;
    DirectionArea* TryGetEnteredArea(Vector3 point) const; // only active areas count

    // The camera direction for a player who enters at this point: the area's own, or the direction of entry if that is roughly parallel to
    // it.
    static Vector2 CalculateDirectionXZ(const DirectionArea& area, Vector3 point);

private:
    std::vector<Ref<DirectionArea>> _areas;
};

} // namespace Vantor
