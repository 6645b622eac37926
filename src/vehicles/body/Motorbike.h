#pragma once

#include "units/character/CharacterRig.h"
#include "vehicles/body/Car.h"

#include <span>
#include <vector>

namespace Vantor {

// Where a rider sits on a motorbike and what the rider's limbs hold on to.
class MotorbikeRigPoints final : public Component {
public:
    Ref<Object> SitPoint; // moved between the two poses below
    Ref<Object> SitMinSpeed, SitMaxSpeed;
    std::vector<RigPoint> RigPoints;

    Object& GetRigPoint(BodyPart bodyPart) const;

    static void Describe(Describer<MotorbikeRigPoints>& type) {
        type.Fields<&MotorbikeRigPoints::SitPoint, &MotorbikeRigPoints::SitMinSpeed, &MotorbikeRigPoints::SitMaxSpeed,
            &MotorbikeRigPoints::RigPoints>();
    }
};

// Keeps a motorbike upright, leans it into turns and shifts the rider's seat. It is on the bike's body, with the rig points.
class MotorbikeAnimationsAndStabilize final : public Component {
public:
    float GetAngularVelocityValue() const; // the lean: -1 left to 1 right

    void OnCreated() override;
    void OnPhysicsStep() override;
    static void Describe(Describer<MotorbikeAnimationsAndStabilize>& type);

private:
    void MoveSitBySpeed(float speedShare, float lean);
    void LeanInTurns(float speedShare, float lean);
    void StandUpMotorbike();

    Ref<Body> _rigidbody;
    float _stability = 0.3f; // how far ahead the upright correction looks
    float _speed = 9, _bigUpSpeed = 60; // gains of the correction: spinning faster than 1 rad/s, and slower
    float _maxSpeedValue = 10; // m/s
    float _maxAngVelocity = 2; // rad/s of yaw that count as full lean
    float _maxAngle = 60; // degrees of tilt
    float _sideForce = 600; // N
    float _sitPointSideMaxOffset = 0.2f; // metres
    bool _isDebug = false; // poses the seat by the two values below
    float _debugLeanValue = 0, _debugSpeedValue = 0;

    Ref<MotorbikeRigPoints> _rigPoints;
};

// A car with a handlebar, and a rider in place of doors.
class Motorbike final : public Car {
public:
    Object& GetSitPoint() const { return *_rigPoints->SitPoint; }

    Object& GetRigPoint(BodyPart bodyPart) const { return _rigPoints->GetRigPoint(bodyPart); } // not used in this city

    std::span<const RigPoint> RigPoints() const { return _rigPoints->RigPoints; }

    void OnPhysicsStep() override;
    static void Describe(Describer<Motorbike>& type);

private:
    Ref<MotorbikeRigPoints> _rigPoints;
    Ref<Object> _frontWheel, _steer;
    bool _isDebug = false; // holds the handlebar at the heading below
    float _steerValue = 0; // degrees
};

} // namespace Vantor
