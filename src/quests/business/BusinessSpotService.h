#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/business/BusinessSpotView.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

// Tracks the unlocked businesses and presents a newly unlocked one with the camera. At level start the set is rebuilt from the finished
// quests.
class BusinessSpotService final : public Owner, public IService, public IStart, public ISceneReceiver {
public:
    void OnStart() override;
    void AddScene(Scene scene) override;

    Routine SpotsUnlockRoutine(BusinessId businessId); // a business without spots in this level stays locked
    void UnlockSpotInstantly(const BusinessId& businessId);

    void GetUnlockedBusinessIds(std::vector<BusinessId>& buffer) const { buffer = _unlockedIds; }

    bool BusinessEnabled() const { return false; } // whether the map shows locked businesses

    // The orbit angle, in degrees, that moves the camera to the mirrored position on the other side of the spot's forward axis.
    static float CalculateAngleToRotate(Vector3 cameraPosition, const Pose& spot);

private:
    Routine VisitRoutine(Ref<BusinessSpotView> view);

    std::vector<Ref<BusinessSpotView>> _views;
    std::vector<BusinessId> _unlockedIds;
};

} // namespace Vantor
