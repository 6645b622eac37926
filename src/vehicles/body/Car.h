/*
 * Gives the rest of the game one front for a car and passes most calls on. Pose and velocity come
 * from the body of `CarBase`, anchors and many parts from its fields, while mass, physics material
 * and simplification go to `CarPhysics`. The order of calls is `OnCreated`, `Init`, then use, with
 * `RestoreDefaultState` before each return to the pool. Parts that a car may lack are returned as
 * pointers, which callers must test.
 */
#pragma once

#include "units/model/Unit.h"
#include "vehicles/body/CarBase.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/CarPhysics.h"
#include "vehicles/body/TransformBackup.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

// Declared only, so that this header doesn't pull in the parts' own headers; code that uses a part
// must include its header.
class BreakablePartBase;
class CarColorChooser;
class CarLightEffectProvider;
class CarLightRendererProvider;
class TransportAudioSources;

// The root of every car and motorbike. The root object stays where the car was spawned: only its base moves, so use GetPosition(). Cars are
// pooled by TransportFactory, and their logic is run by TransportService. A Lease<Car> becomes null once the car is back in the pool.
class Car : public IUnitView {
public:
    // `OnlyBaseDisable` switches off the `CarBase` component alone; `WithFullStop` also makes the
    // body kinematic.
    enum class DisableType { OnlyBaseDisable, WithFullStop };

    // Forwarded from the contacts of the base's body, starting with `OnCreated`. The first
    // argument is this car.
    Event<Car&, const Contact&> CollisionEnter, CollisionStay, CollisionExit;

    // Until this has run, `HitRoot` and `AudioSources` have nothing to refer to, and the lists of
    // breakable parts and trail anchors are empty.
    void Init(); // once, right after the template was copied
    // Also makes the body non-kinematic, whichever way the base was disabled.
    void EnableBase();
    void DisableBase(DisableType disableType);
    // An override must call this version too, or the pose, dents, sounds and wheels keep their
    // last state.
    virtual void RestoreDefaultState(); // on the way back to the pool

    // Tells nothing about the body, which can be kinematic or not in either case.
    bool BaseEnabled() const { return _base->IsEnabled(); }

    // Pose
    Object& BaseTransform() const { return BaseBody().GetObject(); }

    Vector3 GetPosition() const { return BaseTransform().Position(); }

    Quaternion GetRotation() const { return BaseTransform().Rotation(); }

    // Different angles can describe the same rotation, so compare rotations rather than these.
    Vector3 GetEulerAngles() const { return ToEuler(GetRotation()); }

    // Relative to the parent of the base, unlike `GetEulerAngles`.
    Vector3 GetLocalEulerAngles() const { return ToEuler(BaseTransform().LocalRotation()); }

    Vector3 Forward() const { return BaseTransform().Forward(); }

    Vector3 Up() const { return BaseTransform().Up(); }

    Vector3 Right() const { return BaseTransform().Right(); }

    // Body
    Body& BaseBody() const { return *_base->_rigidbody; }

    Platform::Collider& Collider() const { return *_base->_collider; }

    Vector3 Velocity() const { return BaseBody().Velocity(); }

    void SetVelocity(Vector3 velocity) { BaseBody().SetVelocity(velocity); }

    Vector3 AngularVelocity() const { return BaseBody().Spin(); }

    void SetAngularVelocity(Vector3 spin) { BaseBody().SetSpin(spin); }

    bool IsKinematic() const { return BaseBody().IsKinematic(); }

    // `EnableBase` and a full stop write the same flag, so a value set here may be replaced by
    // them. Forces don't move a kinematic body.
    void SetKinematic(bool isKinematic) { BaseBody().SetKinematic(isKinematic); }

    bool UseGravity() const { return BaseBody().UsesGravity(); } // not used in this city

    void SetUseGravity(bool usesGravity) { BaseBody().SetUsesGravity(usesGravity); }

    void AddForce(Vector3 direction, Force forceMode) { BaseBody().Push(direction, forceMode); }

    void AddTorque(Vector3 torque, Force forceMode) { BaseBody().PushSpin(torque, forceMode); }

    // This and the calls below that go to `_carPhysics` need `OnCreated` to have run, as it
    // creates that object.
    void SetSimplifiedPhysics(bool isSimplified) { _carPhysics->SetSimplifiedPhysics(isSimplified); }

    void SetMassScale(float scale) { _carPhysics->SetMassScale(scale); }

    void SetBaseMass(float mass) { _carPhysics->SetBaseMass(mass); }

    void RestoreMass() { _carPhysics->RestoreMass(); }

    void SetPhysicMaterial(const PhysicsMaterial* material) { _carPhysics->SetPhysicMaterial(material); }

    void RestorePhysicMaterial() { _carPhysics->RestorePhysicMaterial(); }

    void SetCenterOfMassShift(Vector3 shift) { _carPhysics->SetCenterOfMassShift(shift); }

    void StopRigidBody() { _carPhysics->StopRigidBody(); }

    // Anchors and parts
    const CarCollisionShape& CollisionShape() const { return _base->_collisionShape; }

    CarEnterType EnterType() const { return _base->_enterType; }

    float QuestPointYOffset() const { return _base->_questPointYOffset; }

    Object& EnterBubblePivot() const { return *_base->_enterBubblePivot; } // not used in this city

    Object& CenterBottomPivot() const { return *_base->_centerBottomPivot; }

    Object& SmokeTransform() const { return *_base->_smokeTransform; }

    Object& HealthBarTransform() const { return *_base->_healthBarTransform; }

    // The object that carries the `CarHitRootProvider`, looked up in `Init`.
    Object& HitRoot() const { return *_hitRoot; }

    // Null if the car has no agent; the same holds for the obstacle below.
    NavAgent* Agent() const { return _base->_agent.Get(); }

    NavObstacle* NavMeshObstacle() const { return _base->_navMeshObstacle.Get(); }

    CarDoors& Doors() const { return *_base->_doors; }

    // Null for a car without a trunk.
    CarTrunk* Trunk() const { return _base->_trunk.Get(); }

    TransportAudioSources& AudioSources() const { return *_audioSources; }

    CarOutline& Outline() const { return *_base->_outline; }

    // Null before `Init`, and afterwards if the car has no chooser.
    CarColorChooser* TryGetColorChooser() const { return _colorChooser.Get(); }

    std::span<const Ref<Platform::Collider>> LipColliders() const { return _base->_lipColliders; }

    std::span<const Ref<Platform::Collider>> SimplifiedLipColliders() const { return _base->_simplifiedLips; } // not used in this city

    // A view of the base's own list, not a copy; it must not outlive the car or a change to that
    // list.
    std::span<const Ref<MeshDeformer>> MeshDeformers() const { return _base->_meshDeformers; }

    // The position of a wheel in this list also selects its trail anchor.
    std::span<const Ref<Wheel>> Wheels() const { return _wheels; }

    // Holds the parts that `Init` found on active objects; a part that was inactive then is
    // missing.
    std::span<const Ref<BreakablePartBase>> GetBreakableParts() const { return _breakableParts; }

    // Collected in `OnCreated`, so both lists of light providers are ready before `Init`, again
    // without inactive objects.
    std::span<const Ref<CarLightRendererProvider>> LightRendererProviders() const { return _lightRendererProviders; }

    std::span<const Ref<CarLightEffectProvider>> LightEffectProviders() const { return _lightEffectProviders; }

    // Leaves the enabled flag of the base and the kinematic state of the body alone.
    void SetVisualActive(bool isActive) { _visual->SetActive(isActive); }

    // Throws `KeyNotFound` if the wheel isn't one of this car's.
    Object& GetWheelTrailParent(const Wheel& wheel) const;
    // The offset is in world axes and is added to the wheel's center at the time of the call, so a
    // turning car needs repeated calls.
    void SetWheelTrailParentWorldOffset(const Wheel& wheel, Vector3 offset);
    // True as soon as one of the car's deformers reports such a deformation.
    bool IsMeshDeformedNear(Vector3 position, float maxDistance, float deformedMinimum) const;

    void OnCreated() override;
    static void Describe(Describer<Car>& type);

private:
    // This field and the three below are filled through `Describe`; the others are set at run
    // time.
    Ref<CarBase> _base;
    Ref<Object> _visual;
    // Handed to `CarPhysics` when it is created, so a later change here may have no effect.
    bool _neverSimplify = false;
    std::vector<Ref<Wheel>> _wheels;

    // Both are taken once, in `OnCreated`, and reused for each return to the pool.
    TransformBackup _baseBackup, _visualBackup;
    std::vector<Ref<BreakablePartBase>> _breakableParts;
    std::vector<Ref<Object>> _wheelTrailParents; // in the order of the wheels
    std::vector<Ref<CarLightRendererProvider>> _lightRendererProviders;
    std::vector<Ref<CarLightEffectProvider>> _lightEffectProviders;
    Ref<CarColorChooser> _colorChooser;
    // Optional because it can be built only when the described fields are known, which is later
    // than the car's constructor.
    std::optional<CarPhysics> _carPhysics;
    // Searched below the base, inactive objects included.
    Ref<TransportAudioSources> _audioSources;
    Ref<Object> _hitRoot;
};

} // namespace Vantor
