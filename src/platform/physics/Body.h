#pragma once

#include "platform/physics/Collider.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>

namespace Vantor::Platform {

struct Rigid;
enum class Interpolation : uint8_t { None, Blend };
enum class Detection : uint8_t { Discrete, Continuous };
enum class Force : uint8_t { Continuous, Impulse }; // N over the next step; N s at once

enum Lock : uint8_t { PositionX = 1, PositionY = 2, PositionZ = 4, RotationX = 8, RotationY = 16, RotationZ = 32 };

// Makes a body a person: upright, without friction or bounce, standing on what the game calls footing. Its capsule begins a step's height
// above the ground, so that kerbs and seams never touch it.
struct Feet {
    float Radius = 0.25f, Step = 0.3f; // m
    float Slope = 50; // degrees; steeper ground does not carry
    float Push = 800; // N: no more do other bodies feel
};

// Carries a car. The points are where the tyres of the standing car touch the ground, in the body's frame.
struct Springs {
    std::array<Vector3, 4> Points;
    float Travel = 0.08f; // how deep the standing car has sunk into them, m
};

struct ContactPoint {
    Vector3 Position, Normal; // the normal leads from the other collider to mine
    Ref<Collider> Mine, Other;
};

// What a body or standing collider hears of another object that it touches. It lives as long as the call that brings it.
struct Contact {
    Ref<Object> OtherObject;
    Ref<Body> OtherBody;
    Ref<Collider> OtherCollider; // one of them
    Vector3 Impulse; // N s of this step, summed over the points
    Vector3 RelativeVelocity; // before the blow
    std::span<const ContactPoint> Points;
    template <class T> T* FindOther() const; // as Hit::Find
};

// Whoever walks a body about on top of its own velocity, and knows the ground it walks on.
class BodyGuide {
public:
    virtual Vector3 WalkingVelocity() = 0; // for the coming step
    virtual Vector3 GroundAt(Vector3 position) = 0; // after it: the nearest place where the body may stand

protected:
    ~BodyGuide() = default;
};

// Moves its object, and with it all below, by the laws of physics. A new one: 1 kg, dynamic, with gravity.
class Body : public Component {
public:
    Body();
    ~Body() override;

    // The pose of the last step, while frames see the object up to one step late.
    Vector3 Position() const;
    Quaternion Rotation() const;
    void Move(Vector3 by); // in the course of the next step; writing the object's position places it at once

    Vector3 Velocity() const; // m/s; one that is written counts from the next step
    void SetVelocity(Vector3 velocity);
    Vector3 Spin() const; // rad/s, about the world's axes
    void SetSpin(Vector3 spin);
    Vector3 VelocityBeforeStep() const; // for whoever hears of a contact: the blow is not in it
    void Push(Vector3 force, Force kind); // at the center of mass
    void PushSpin(Vector3 torque, Force kind);
    void Wake();

    float Mass() const;
    void SetMass(float mass);
    Vector3 CenterOfMass() const; // in its object's frame; unless it is set: the middle of the colliders
    void SetCenterOfMass(Vector3 center);
    float Drag() const;
    void SetDrag(float drag);
    float SpinDrag() const;
    void SetSpinDrag(float drag);
    uint8_t Locks() const; // of Lock
    void SetLocks(uint8_t locks);
    void IgnoreLayers(LayerMask layers); // beyond the table; 0 restores

    bool IsKinematic() const; // moved by the game alone; others still bump into it
    void SetKinematic(bool kinematic);
    bool UsesGravity() const;
    void SetUsesGravity(bool uses);
    bool Collides() const;
    void SetCollides(bool collides);
    Interpolation GetInterpolation() const;
    void SetInterpolation(Interpolation value);
    Detection GetDetection() const;
    void SetDetection(Detection value); // only kept: nothing that moves passes walls or ground anyway

    const std::optional<Feet>& GetFeet() const;
    void SetFeet(std::optional<Feet> feet);
    const std::optional<Springs>& GetSprings() const;
    void SetSprings(std::optional<Springs> springs);
    bool IsOnGround() const; // with feet or springs

    Event<const Contact&> ContactBegan, ContactStays, ContactEnded;

    // For the platform's own parts:
    void SetGuide(BodyGuide* guide); // none: it moves by itself again

    static void Describe(Describer<Body>& type);
    void OnEnabled() override;
    void OnDisabled() override;
    void OnGone() override;
    void OnWorldChanged() override;
    void OnRegrouped() override;
    void OnPlaced(uint8_t what) override;

private:
    friend class Collider;
    friend struct Rigid;
    void Join(); // the physics world, with its colliders
    void Leave();
    template <class T> void Change(T& setting, const T& value); // one that the physics world keeps too

    float _mass = 1, _drag = 0, _spinDrag = 0.05f;
    std::optional<Vector3> _centerOfMass;
    Vector3 _velocity, _spin; // while it is out of the physics world
    uint8_t _locks = 0;
    bool _isKinematic = false, _usesGravity = true, _collides = true, _isOn = false;
    Interpolation _interpolation = Interpolation::None;
    Detection _detection = Detection::Discrete;
    LayerMask _ignoredLayers = 0;
    std::optional<Feet> _feet;
    std::optional<Springs> _springs;
    BodyGuide* _guide = nullptr;
    std::unique_ptr<Rigid> _rigid; // while it is in the physics world
};

template <class T> T* Contact::FindOther() const {
    if (OtherCollider) return OtherCollider->Find<T>();
    return OtherObject ? OtherObject->FindUp<T>(Inactive::Include) : nullptr;
}

} // namespace Vantor::Platform
