#pragma once

#include "platform/physics/Joints.h"
#include "platform/view/Renderers.h"
#include "vehicles/body/TransformBackup.h"

#include <memory>
#include <vector>

namespace Vantor {

class Car;

enum class BreakablePartSide { FrontL, Front, FrontR, Left, Right, BackL, Back, BackR };

// A part of a car that gives way in crashes. BreakablePartController keeps its health; the part only shows it.
class BreakablePartBase : public Component {
public:
    Event<BreakablePartBase&, const Contact&> CollisionEnter; // contacts of the part's own body

    BreakablePartSide Side() const { return _side; }

    float HealthMax() const { return _healthMax; }

    float DamageThreshold() const { return _damageThreshold; }

    virtual void Init(Car&) {} // once per car object

    virtual void OnStart(float /*healthPercentage*/) {} // at every spawn

    virtual void OnUpdate(float /*deltaTime*/) {}

    virtual void OnDamage(float /*healthPercentage*/, Vector3 /*impulse*/) {} // after a hit that it survives

    virtual void OnDeath(Vector3 /*latestDamageImpulse*/) {}

    virtual void OnStop() {} // on the way back to the pool

    virtual bool ShouldCollideSelf() const { return false; } // it takes damage from its own contacts, not from the car's

    virtual void SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) = 0;

    static void Describe(Describer<BreakablePartBase>& type) {
        type.Fields<&BreakablePartBase::_side, &BreakablePartBase::_healthMax, &BreakablePartBase::_damageThreshold>();
    }

private:
    BreakablePartSide _side = BreakablePartSide::Front;
    float _healthMax = 100;
    float _damageThreshold = 0; // a single hit must be harder than this to count
};

// A panel that bends towards another shape as its health drops.
class BlendShapeBreakablePart final : public BreakablePartBase {
public:
    float Weight() const { return _weight; } // 0 to 100

    void Init(Car& car) override;

    void OnStart(float healthPercentage) override { Bend(healthPercentage); }

    void OnDamage(float healthPercentage, Vector3) override { Bend(healthPercentage); }

    void SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) override;
    static void Describe(Describer<BlendShapeBreakablePart>& type);

private:
    void Bend(float healthPercentage);

    std::shared_ptr<Mesh> _shape; // fully bent; the same vertices as the renderer's mesh
    Ref<MeshRenderer> _meshRenderer;
    Curve _valueFromDamage; // share of the shape over the share of health lost

    std::shared_ptr<Mesh> _intact;
    float _weight = 0;
};

// Objects that disappear when the part dies: glass, mirrors.
class RootHideBreakablePart final : public BreakablePartBase {
public:
    void OnStart(float healthPercentage) override { SetRootsActive(healthPercentage > 0); }

    void OnDeath(Vector3) override { SetRootsActive(false); }

    void SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) override;
    static void Describe(Describer<RootHideBreakablePart>& type);

private:
    void SetRootsActive(bool isActive);

    std::vector<Ref<Object>> _roots;
};

// A door or bumper that first dangles from its hinge and then falls off. While it is firmly attached, its body, hinge and colliders are
// switched off: it rides on the car at no cost to the physics.
class HingeBreakablePart final : public BreakablePartBase {
public:
    enum class Status { Connected, Hinged, Detached };

    Status GetStatus() const { return _status; }

    void Init(Car& car) override;
    void OnStart(float healthPercentage) override;
    void OnUpdate(float deltaTime) override;
    void OnDamage(float healthPercentage, Vector3 impulse) override;
    void OnDeath(Vector3 latestDamageImpulse) override;
    void OnStop() override;

    bool ShouldCollideSelf() const override { return _status == Status::Hinged; }

    void SetCollisionsIgnored(Collider& otherCollider, bool isIgnored) override;
    static void Describe(Describer<HingeBreakablePart>& type);

private:
    void SetStatus(Status status);
    void SetCollidersEnabled(bool isEnabled);
    void Detach();
    void AutoDetach();
    Routine DisappearRoutine(float delay);

    float _hingePercentage = 0; // share of health below which it dangles
    float _autoDetachTime = 0; // seconds of dangling until it falls off; 0: never
    float _autoDetachPower = 0, _autoDetachRotation = 0; // m/s and rad/s that it then gets
    Ref<Body> _partBody;
    Ref<HingeJoint> _partHinge;
    bool _noColliderWhileOnCar = false;
    bool _changeMesh = false;
    float _meshChangePercentage = 0; // share of health below which the renderers show the new mesh
    std::shared_ptr<Mesh> _newMesh;
    std::vector<Ref<MeshRenderer>> _meshFilters;
    std::vector<Ref<Collider>> _partColliders;

    Ref<Car> _car;
    std::vector<std::shared_ptr<Mesh>> _meshBackups;
    TransformBackup _partBodyTransformBackup;
    Status _status = Status::Connected;
    float _autoDetachTimeElapsed = 0;
};

} // namespace Vantor
