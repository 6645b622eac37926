#pragma once

#include "platform/physics/Body.h"

namespace Vantor::Platform {

struct HingeMotor {
    float Velocity = 0, Force = 0;
    bool FreeSpin = false;
};

struct HingeLimits {
    float Min = 0, Max = 0, Bounce = 0, BounceFrom = 0, Distance = 0;
};

struct HingeSpring {
    float Force = 0, Damper = 0, Target = 0;
};

struct HingeSettings { // every field is saved and written back by the game
    Vector3 Axis, Anchor, ConnectedAnchor;
    bool AutoConnectedAnchor = true;
    float BreakForce = 0, BreakTorque = 0;
    bool ConnectedCollide = false, Preprocessing = true;
    float MassScale = 1, ConnectedMassScale = 1;
    HingeMotor Motor;
    HingeLimits Limits;
    HingeSpring Spring;
    bool UseMotor = false, UseLimits = false, ExtendedLimits = false, UseSpring = false, UseAcceleration = false;
};

class Joint : public Component {
public:
    Ref<Body> Connected;
}; // none: the joint does nothing

class HingeJoint : public Joint {
public:
    HingeSettings Settings() const;
    void SetSettings(const HingeSettings& settings);
};

class BoneJoint : public Joint {
public:
    Vector3 Anchor, Axis;
    float Swing1 = 0, Swing2 = 0, Twist = 0;
}; // degrees

class FixedJoint : public Joint {
public:
    Vector3 Anchor, ConnectedAnchor;
    float BreakForce = 0, BreakTorque = 0;
    bool ConnectedCollide = false;
};

class LinkJoint : public Joint {
public:
    Pose Offset;
    float ConnectedMassScale = 1;
}; // a record only: wheels, lips

} // namespace Vantor::Platform
