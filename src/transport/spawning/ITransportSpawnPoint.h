#pragma once

#include "core/Core.h"
#include "platform/look/Material.h"
#include "platform/scene/Object.h"

#include <memory>
#include <string>

namespace Vantor {

class Car;

// A place in a scene at which a `TransportSpawnSystem` makes cars. A point on a lane also derives from `IBezierPoint`.
class ITransportSpawnPoint : public Component {
public:
    virtual const Car& CarPrefab() const = 0;
    virtual const Object& CarDestroyedPrefab() const = 0; // the wreck
    virtual bool GuaranteeSpawn() const = 0; // also in view of the camera and next to the player
    virtual float Health() const = 0;
    virtual bool ShouldHaveHealthBar() const = 0;
    virtual std::shared_ptr<Material> TryGetFixedMaterial() const = 0; // null: a random paint

    virtual const std::string* TryGetId() const { return nullptr; } // the id by which a traffic point can be switched off

    virtual bool IsForceSpawn() const { return false; } // also where a car or a character stands: then beside that car

    Vector3 Position() const { return GetObject().Position(); }

    Quaternion Rotation() const { return GetObject().Rotation(); }
};

} // namespace Vantor
