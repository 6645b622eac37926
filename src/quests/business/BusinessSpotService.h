#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/business/BusinessSpotView.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

// Knows which businesses are unlocked, and shows a new one to the player. At level start the set follows from the passed quests.
class BusinessSpotService final : public Owner, public IService, public IStart, public ISceneReceiver {
public:
    void OnStart() override;
    void AddScene(Scene scene) override;

    Routine SpotsUnlockRoutine(BusinessId businessId); // a business without spots in this level stays locked
    void UnlockSpotInstantly(const BusinessId& businessId);

    void GetUnlockedBusinessIds(std::vector<BusinessId>& buffer) const { buffer = _unlockedIds; }

    bool BusinessEnabled() const { return false; } // whether the map shows locked businesses

    // Degrees that carry the camera to its mirror image across the spot's axis.
    static float CalculateAngleToRotate(Vector3 cameraPosition, const Pose& spot);

private:
    Routine VisitRoutine(Ref<BusinessSpotView> view);

    std::vector<Ref<BusinessSpotView>> _views;
    std::vector<BusinessId> _unlockedIds;
};

} // namespace Vantor
