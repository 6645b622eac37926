#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/physics/Body.h"
#include "units/character/CarEnterType.h"

#include <vector>

namespace Vantor::Platform {
class NavAgent;
class NavObstacle;
} // namespace Vantor::Platform

namespace Vantor {

class CarDoors;
class CarOutline;
class CarTrunk;
class MeshDeformer;

// The car's footprint: a box 1 m high, in the frame of its body.
struct CarCollisionShape {
    Vector2 Size; // metres: width, length
    Vector3 Shift;
};

// Marks the object that carries a car's sparks.
class CarHitRootProvider final : public Component {
public:
    static void Describe(Describer<CarHitRootProvider>&) {}
};

// The moving part of a car: its body, hull and anchors. Its origin lies on the ground, between the wheels. Read it through Car.
class CarBase final : public Component {
public:
    void OnCreated() override;
    static void Describe(Describer<CarBase>& type);

private:
    friend class Car;
    friend class CarPhysics;

    float _questPointYOffset = 0; // metres
    Ref<Body> _rigidbody;
    Ref<Collider> _collider;
    CarEnterType _enterType = CarEnterType::Light;
    Ref<Object> _enterBubblePivot, _centerBottomPivot, _smokeTransform, _healthBarTransform;
    Ref<CarTrunk> _trunk;
    Ref<CarDoors> _doors;
    CarCollisionShape _collisionShape;
    Ref<NavAgent> _agent;
    Ref<NavObstacle> _navMeshObstacle;
    Ref<CarOutline> _outline;
    std::vector<Ref<Collider>> _lipColliders, _simplifiedLips; // extra colliders; the latter only in simplified physics
    std::vector<Ref<MeshDeformer>> _meshDeformers;
};

} // namespace Vantor
