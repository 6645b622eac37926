#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

class TransportDeliveryDestinationView;

// Knows where deliveries start and end, and opens and closes the doors of their garages.
class TransportDeliveryService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;

    std::vector<std::string> GetQuestTransportSpawnPointIds() const; // not used in this city
    Pose GetDeliveryTargetPlacement(const std::string& businessId) const; // of its first spot; throws if it has none
    Object& GetDeliveryTransform(const std::string& viewId) const; // an unknown id: KeyNotFound; not used in this city

    // The door of an active garage opens while the player is near. Switching one off stops the doors of all.
    void SetActiveDestinationView(const std::string& destinationViewId, bool isActive, float doorOpenDistance);
    Routine PlayerGarageExitingRoutine(std::string destinationViewId); // throws KeyNotFound unless the garage is active
    void MovePlayerOutsideClosedGarage(const std::string& destinationViewId);

private:
    Routine DriveDoorRoutine(std::string id, float doorOpenDistance);

    OrderedMap<std::string, Ref<TransportDeliveryDestinationView>> _pointsById, _activeDestinationView;
    OrderedSet<std::string> _activatingDestinationViews;
};

} // namespace Vantor
