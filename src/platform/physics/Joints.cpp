/*
 * Turns joint components into constraints of the physics library between two bodies. Renew
 * compares the wanted pair with the current Hold: an unchanged one only gets its Press, while an
 * outdated one is let go and Make builds another. SetSettings and OnDisabled use the same LetGo,
 * so a constraint leaves the world before it is freed. Angles are in degrees here and become
 * radians on their way into the library.
 */
#include "platform/physics/Joints.h"

#include "platform/physics/Footing.h"
#include "platform/physics/World.h"
#include "platform/time/Clock.h"

#include <utility>

namespace Vantor::Platform {

// LetGo wakes both bodies through these references, so they must still exist when it runs.
struct Hold {
    Rigid &Mine, &Other;
    std::unique_ptr<btTypedConstraint> Library;
    // Make passes only the first three members, so these defaults record the centers at creation
    // for Renew to compare.
    btVector3 MyCenter = Mine.Center, ItsCenter = Other.Center; // the constraint's frames depend on these
};

namespace {

// A constraint frame at an anchor of the object, with its axis `along` turned onto `axis`.
btTransform FrameAt(const Rigid& rigid, Vector3 anchor, Vector3 along, Vector3 axis) {
    Vector3 scale = rigid.Owner.GetObject().LossyScale();
    // The library measures from the center of mass, not the object's origin: anchor (0, 1, 0) at
    // scale 2 with center (0, 0.5, 0) gives (0, 1.5, 0).
    return btTransform(To(FromTo(along, Normalize(axis))), To(anchor * scale) - rigid.Center);
}

// The same frame relative to the other body, so that the current pose is the joint's rest pose.
btTransform SeenFrom(const Rigid& other, const Rigid& mine, const btTransform& frame) {
    return other.Library.getWorldTransform().inverse() * mine.Library.getWorldTransform() * frame;
}

} // namespace

Joint::Joint() = default;

Joint::~Joint() {
    // In a destructor this resolves to Joint's own version, which needs neither Make nor Press of
    // the derived class.
    if (IsOn()) OnDisabled(); // freed without its hooks, as tests do
}

void Joint::Renew() {
    const Body* body = GetObject().Find<Body>();
    const Body* partner = Connected.Get();
    Rigid *mine = body ? Rigid::Of(*body) : nullptr, *other = partner ? Rigid::Of(*partner) : nullptr;
    // The solver can move neither of two kinematic bodies, so such a pair gets no constraint.
    bool isWanted = mine && other && mine != other && !(mine->IsKinematic() && other->IsKinematic());
    if (_hold) {
        bool isSame = isWanted && &_hold->Mine == mine && &_hold->Other == other && _hold->MyCenter == mine->Center &&
                      _hold->ItsCenter == other->Center;
        // A new hold is not pressed in the step that makes it, but from the next Renew on.
        if (isSame) return Press(*_hold);
        LetGo();
    }
    if (!isWanted) return;
    _hold = Make(*mine, *other);
    mine->MarkStale(); // the joint changes its family
    if (_hold) World::Get().Library().addConstraint(_hold->Library.get());
}

// Wakes both bodies, which may now fall.
void Joint::LetGo() {
    if (!_hold) return;
    // The world keeps a plain pointer, so the constraint must leave it before the reset below
    // frees it.
    World::Get().Library().removeConstraint(_hold->Library.get());
    _hold->Mine.Library.activate(true);
    _hold->Other.Library.activate(true);
    _hold->Mine.MarkStale();
    _hold.reset();
}

bool Joint::Holds(const Rigid& rigid) const { return _hold && (&_hold->Mine == &rigid || &_hold->Other == &rigid); }

void Joint::OnEnabled() { World::Get().Add(*this); }

void Joint::OnDisabled() {
    LetGo();
    World::Get().Remove(*this);
}

void HingeJoint::SetSettings(const HingeSettings& settings) {
    _settings = settings;
    LetGo(); // the next step recreates the constraint
}

std::unique_ptr<Hold> HingeJoint::Make(Rigid& mine, Rigid& other) const {
    // The library's hinge turns about its frame's z axis, so z is turned onto the wanted axis.
    btTransform frame = FrameAt(mine, _settings.Anchor, {0, 0, 1}, _settings.Axis), its = SeenFrom(other, mine, frame);
    // Only the origin is replaced; the rotation still comes from the current pose, which thus
    // stays angle 0.
    if (!_settings.AutoConnectedAnchor) its.setOrigin(FrameAt(other, _settings.ConnectedAnchor, {0, 0, 1}, {0, 0, 1}).getOrigin());
    auto hinge = std::make_unique<btHingeConstraint>(mine.Library, other.Library, frame, its);
    const HingeLimits& limits = _settings.Limits;
    // A lower limit above the upper one, here 1 and -1, tells the library to let the hinge turn
    // freely.
    if (_settings.UseLimits)
        hinge->setLimit(limits.Min * ToRadians, limits.Max * ToRadians, 0.9f, 0.3f, limits.Bounce);
    else
        hinge->setLimit(1, -1);
    // The library wants the motor's strength as an impulse for each step: 50 N m at a step of 0.02
    // s is 1.
    hinge->enableAngularMotor(_settings.UseMotor, _settings.Motor.Velocity * ToRadians, _settings.Motor.Force * Clock::FixedStep());
    return std::make_unique<Hold>(Hold{mine, other, std::move(hinge)});
}

void HingeJoint::Press(Hold& hold) const {
    if (!_settings.UseSpring || !hold.Mine.IsAwake()) return;
    auto& hinge = static_cast<btHingeConstraint&>(*hold.Library);
    btRigidBody &mine = hold.Mine.Library, &other = hold.Other.Library;
    // Column 2 is the hinge's z axis, here in world space.
    btVector3 axis = (mine.getWorldTransform().getBasis() * hinge.getAFrame().getBasis()).getColumn(2);
    float speed = (mine.getAngularVelocity() - other.getAngularVelocity()).dot(axis) * ToDegrees;
    const HingeSpring& spring = _settings.Spring;
    // With Force 2, Target 30, Damper 0.5, an angle of 10 and a speed of 4 this is 2 * 20 - 0.5 *
    // 4 = 38 N m. The other body gets the opposite, so the pair gains no spin as a whole.
    btVector3 torque = axis * (spring.Force * (spring.Target - hinge.getHingeAngle() * ToDegrees) - spring.Damper * speed);
    if (!hold.Mine.IsKinematic()) mine.applyTorque(torque);
    if (!hold.Other.IsKinematic()) other.applyTorque(-torque);
}

// A cone limit of zero width is unstable and makes the limb whirl, so a limb that only bends gets a hinge.
std::unique_ptr<Hold> BoneJoint::Make(Rigid& mine, Rigid& other) const {
    bool onlyBends = Swing1 == 0 && Twist == 0;
    // The hinge turns about z, which is laid on the limb's x axis; the cone twists about x, which
    // is laid along the limb.
    btTransform frame = onlyBends ? FrameAt(mine, Anchor, {0, 0, 1}, {1, 0, 0}) : FrameAt(mine, Anchor, {1, 0, 0}, Axis);
    btTransform its = SeenFrom(other, mine, frame);
    // The two frames line up when the limb is rotated by Middle against the other body, so the
    // limits lie around Middle and not around the current pose.
    its.setBasis(btMatrix3x3(To(FromEuler(Middle))) * frame.getBasis());
    if (onlyBends) {
        auto hinge = std::make_unique<btHingeConstraint>(mine.Library, other.Library, frame, its);
        hinge->setLimit(-Swing2 * ToRadians, Swing2 * ToRadians);
        return std::make_unique<Hold>(Hold{mine, other, std::move(hinge)});
    }
    auto bone = std::make_unique<btConeTwistConstraint>(mine.Library, other.Library, frame, its);
    bone->setLimit(Swing1 * ToRadians, Swing2 * ToRadians, Twist * ToRadians);
    return std::make_unique<Hold>(Hold{mine, other, std::move(bone)});
}

std::unique_ptr<Hold> FixedJoint::Make(Rigid& mine, Rigid& other) const {
    // Both frames describe the current pose, so the bodies stay as they are when the constraint is
    // made.
    btTransform frame = FrameAt(mine, Anchor, {0, 0, 1}, {0, 0, 1});
    return std::make_unique<Hold>(
        Hold{mine, other, std::make_unique<btFixedConstraint>(mine.Library, other.Library, frame, SeenFrom(other, mine, frame))});
}

std::unique_ptr<Hold> LinkJoint::Make(Rigid&, Rigid&) const { return nullptr; }

} // namespace Vantor::Platform
