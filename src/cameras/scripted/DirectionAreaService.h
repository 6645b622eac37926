#pragma once

#include "cameras/scripted/DirectionArea.h"
#include "core/services/Services.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Knows the direction areas of all parts.
class DirectionAreaService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;
    DirectionArea* TryGetEnteredArea(Vector3 point) const; // one that is active

    // The look for a player who has just come in there: the area's, unless he comes along it. Then he sees where he goes.
    static Vector2 CalculateDirectionXZ(const DirectionArea& area, Vector3 point);

private:
    std::vector<Ref<DirectionArea>> _areas;
};

} // namespace Vantor
