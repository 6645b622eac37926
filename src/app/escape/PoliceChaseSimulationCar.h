#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// Settings of the police cars that chase the player in an escape.
struct PoliceChaseSimulationConfig {
    const class PoliceChaseSimulationCar* CarPrefab = nullptr;
    float CarSpawnInterval = 2; // seconds
    int CarLimit = 4;
    float RotationSpeedLimit = 120; // degrees a second
    float MaxSpeed = 25, Acceleration = 12; // m/s; m/s²
    Curve PlayerVelocityWeight, TargetDotSpeedMultiplier;
};

// A driverless police car of an escape. Its owner sets its velocity and rotation directly.
class PoliceChaseSimulationCar final : public Component {
public:
    void Init() {
        for (const Ref<MeshRenderer>& renderer : _renderers) renderer->SetMaterials({_material});
    }

    Vector3 Velocity() const { return _rigidbody->Velocity(); }

    void SetVelocity(Vector3 velocity) { _rigidbody->SetVelocity(velocity); }

    Vector3 Position() const { return _rigidbody->Position(); }

    void SetPosition(Vector3 position) { GetObject().SetPosition(position); }

    Quaternion Rotation() const { return _rigidbody->Rotation(); }

    void MoveRotation(Quaternion rotation) { _nextRotation = rotation; } // at the next physics step

    void OnPhysicsStep() override {
        if (_nextRotation) GetObject().SetRotation(*std::exchange(_nextRotation, std::nullopt));
    }

    static void Describe(Describer<PoliceChaseSimulationCar>& type) {
        type.Fields<&PoliceChaseSimulationCar::_rigidbody, &PoliceChaseSimulationCar::_material, &PoliceChaseSimulationCar::_renderers>();
    }

private:
    std::optional<Quaternion> _nextRotation;
    Ref<Body> _rigidbody;
    std::shared_ptr<Material> _material;
    std::vector<Ref<MeshRenderer>> _renderers;
};

} // namespace Vantor
