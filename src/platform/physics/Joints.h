#pragma once

#include "platform/physics/Body.h"

#include <memory>

namespace Vantor::Platform {

struct HingeMotor {
    float Velocity = 0, Force = 0; // degrees/s, N m
    bool FreeSpin = false;
};

struct HingeLimits {
    float Min = 0, Max = 0; // degrees, from the pose in which it was joined
    float Bounce = 0, BounceFrom = 0, Distance = 0;
};

struct HingeSpring {
    float Force = 0, Damper = 0, Target = 0; // N m a degree, N m s a degree, degrees
};

// The settings of a HingeJoint. Those that Joints.cpp does not read are only stored: joints never break by force, for example.
struct HingeSettings {
    Vector3 Axis{1, 0, 0}, Anchor, ConnectedAnchor;
    bool AutoConnectedAnchor = true;
    float BreakForce = 0, BreakTorque = 0;
    bool ConnectedCollide = false, Preprocessing = true;
    float MassScale = 1, ConnectedMassScale = 1;
    HingeMotor Motor;
    HingeLimits Limits;
    HingeSpring Spring;
    bool UseMotor = false, UseLimits = false, ExtendedLimits = false, UseSpring = false, UseAcceleration = false;
};

struct Hold;

// Ties its object's body to another one. It does nothing until Connected is set.
class Joint : public Component {
public:
    Joint();
    ~Joint() override;

    Ref<Body> Connected;

    // Internal to the platform:
    virtual bool KeepsApart() const { return true; } // whether collisions between the two bodies are off

    void Renew(); // in each step: the other body may have changed
    void LetGo();
    bool Holds(const Rigid& rigid) const;

    static void Describe(Describer<Joint>& type);
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    virtual std::unique_ptr<Hold> Make(Rigid& mine, Rigid& other) const = 0;

    virtual void Press(Hold&) const {} // in each step

private:
    std::unique_ptr<Hold> _hold;
};

// Turns about one axis, like a door or a bonnet.
class HingeJoint final : public Joint {
public:
    const HingeSettings& Settings() const { return _settings; }

    void SetSettings(const HingeSettings& settings);

    bool KeepsApart() const override { return !_settings.ConnectedCollide; }

    static void Describe(Describer<HingeJoint>& type);

private:
    std::unique_ptr<Hold> Make(Rigid& mine, Rigid& other) const override;
    void Press(Hold& hold) const override;

    HingeSettings _settings;
};

// A ragdoll joint: turns in every direction, within the limits of a human limb.
class BoneJoint final : public Joint {
public:
    Vector3 Anchor, Axis{0, 1, 0}; // the axis runs along the limb
    Vector3 Middle; // degrees: the limb's rotation against the other one in the middle of its range
    float Swing1 = 0, Swing2 = 0, Twist = 0; // degrees; with Swing2 alone it only bends about its x axis, like an elbow

    static void Describe(Describer<BoneJoint>& type);

private:
    std::unique_ptr<Hold> Make(Rigid& mine, Rigid& other) const override;
};

// Holds two bodies rigidly together.
class FixedJoint final : public Joint {
public:
    Vector3 Anchor, ConnectedAnchor;
    float BreakForce = 0, BreakTorque = 0;
    bool ConnectedCollide = false;

    bool KeepsApart() const override { return !ConnectedCollide; }

    static void Describe(Describer<FixedJoint>& type);

private:
    std::unique_ptr<Hold> Make(Rigid& mine, Rigid& other) const override;
};

// Holds data only: wheels and lips are part of their car's body, and this remembers how they were mounted.
class LinkJoint final : public Joint {
public:
    Pose Offset;
    float ConnectedMassScale = 1;

    static void Describe(Describer<LinkJoint>& type);

private:
    std::unique_ptr<Hold> Make(Rigid&, Rigid&) const override;
};

} // namespace Vantor::Platform
