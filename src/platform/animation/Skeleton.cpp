/*
 * Turns a flat pose of floats into positions and rotations of a body's bones. Of builds one
 * Skeleton per template: Add lists the bones, then the constructor pairs left with right and
 * AddLeg finds the legs. Apply computes the local poses from the numbers, lets Place adjust the
 * legs whose feet are positioned, and only then writes to the objects. A bone must have been
 * marked with MarkMoved before, since Apply leaves unmarked ones alone.
 */
#include "platform/animation/Skeleton.h"

#include "platform/animation/Reach.h"
#include "platform/base/Reset.h"
#include "platform/scene/Object.h"

#include <map>
#include <memory>

namespace Vantor::Platform {

namespace {

Pose operator*(const Pose& outer, const Pose& inner) {
    return {outer.Position + outer.Rotation * inner.Position, outer.Rotation * inner.Rotation};
}

Vector3 ToLocal(const Pose& frame, Vector3 point) { return Inverse(frame.Rotation) * (point - frame.Position); }

const Object* FindBelow(const Object& top, std::string_view name) {
    for (const Object* child : top.Children()) {
        if (child->Name() == name) return child;
        if (const Object* found = FindBelow(*child, name)) return found;
    }
    return nullptr;
}

} // namespace

Skeleton& Skeleton::Of(const Object& body) {
    static Renewed<std::map<const Object*, std::unique_ptr<Skeleton>>> all;
    std::unique_ptr<Skeleton>& found = all[&body];
    if (!found) found.reset(new Skeleton(body));
    return *found;
}

Skeleton::Skeleton(const Object& body) {
    for (const Object* child : body.Children()) Add(*child, -1);
    // Twins are sought once all bones are listed, because a twin may come later in the list.
    // "armLeft" loses four letters and looks for "armRight"; without a match the bone stays its
    // own twin.
    for (Bone& bone : _bones) {
        if (bone.Side == 0) continue;
        std::string twin = bone.Name.substr(0, bone.Name.size() - (bone.Side < 0 ? 4 : 5)) + (bone.Side < 0 ? "Right" : "Left");
        if (int found = FindBone(twin); found >= 0) bone.Twin = found;
    }
    AddLeg("Left");
    AddLeg("Right");
    if (_legs.size() < 2) _legs.clear(); // a single leg cannot be mirrored
}

void Skeleton::Add(const Object& object, int parent) {
    // Taken before the children are added, so a parent's number is smaller than theirs.
    auto number = int(_bones.size());
    int side = object.Name().ends_with("Left") ? -1 : object.Name().ends_with("Right") ? 1 : 0;
    _bones.push_back({object.Name(), parent, {object.LocalPosition(), object.LocalRotation()}, side, number});
    for (const Object* child : object.Children()) Add(*child, number);
}

void Skeleton::AddLeg(std::string_view side) {
    auto find = [&](std::string name) { return FindBone(name.append(side)); };
    Leg leg{find("leg"), find("knee"), find("foot"), {}};
    if (leg.Hip < 0 || leg.Knee < 0 || leg.Foot < 0) return;
    // Climbs from the foot to the body and applies each rest pose on the way, which turns the
    // foot's own origin into a point relative to the body.
    for (int bone = leg.Foot; bone >= 0; bone = _bones[size_t(bone)].Parent)
        leg.Ankle = (_bones[size_t(bone)].Rest * Pose{leg.Ankle}).Position;
    _legs.push_back(leg);
}

int Skeleton::FindBone(std::string_view name) const {
    for (size_t i = 0; i < _bones.size(); ++i)
        if (_bones[i].Name == name) return int(i);
    return -1;
}

std::pair<int, float> Skeleton::Mirrored(int number) const {
    int bones = int(_bones.size()) * PerBone;
    // With 10 bones the leg numbers start at 60, so 61, the left Up, pairs with 65. No sign
    // changes, since Place already measures Aside outwards.
    if (number >= bones) {
        int leg = (number - bones) / PerLeg;
        return {number + (leg == 0 ? PerLeg : -PerLeg), 1};
    }
    const Bone& bone = _bones[size_t(number / PerBone)];
    int part = number % PerBone;
    // X points the same way on both sides and must flip. Out and Turn flip only for middle bones,
    // because TurnOf applies the side of paired ones itself.
    bool isTurned = part == X || (bone.Side == 0 && (part == Out || part == Turn));
    return {bone.Twin * PerBone + part, isTurned ? -1.0f : 1.0f};
}

// A bone that the copy lacks becomes a null entry, which keeps the indexes aligned; Apply skips
// it.
std::vector<Ref<Object>> Skeleton::FindIn(const Object& copy) const {
    std::vector<Ref<Object>> found;
    for (const Bone& bone : _bones) found.emplace_back(const_cast<Object*>(FindBelow(copy, bone.Name)));
    return found;
}

// Paired bones hang down and the others stand upright, so "forward" turns them in opposite senses.
Quaternion Skeleton::TurnOf(const Bone& bone, const float* numbers) const {
    float forward = numbers[Forward], out = numbers[Out], turn = numbers[Turn];
    if (bone.Side == 0) return FromEuler({forward, turn, -out});
    auto side = float(bone.Side);
    Quaternion lifted = FromEuler({-forward, 0, side * out});
    return turn == 0 ? lifted : lifted * AngleAxis(-side * turn, WorldUp);
}

void Skeleton::Apply(std::span<const float> pose, std::span<const Ref<Object>> bones) const {
    // Reused from call to call, so two calls must not overlap.
    static std::vector<Pose> poses;
    poses.clear();
    for (size_t i = 0; i < _bones.size(); ++i) {
        const Bone& bone = _bones[i];
        Pose& now = poses.emplace_back(bone.Rest);
        if (!bone.IsMoved) continue;
        const float* numbers = &pose[i * PerBone];
        now.Position += Vector3(numbers[X], numbers[Y], numbers[Z]);
        now.Rotation = now.Rotation * TurnOf(bone, numbers);
    }
    // Legs come after all bones, as Place needs the finished poses of the hip's parents.
    for (size_t i = 0; i < _legs.size(); ++i) {
        const float* numbers = &pose[size_t(NumberOf(int(i), Ahead))];
        if (numbers[Placed] <= 0) continue;
        auto foot = size_t(_legs[i].Foot);
        Place(_legs[i], numbers, TurnOf(_bones[foot], &pose[foot * PerBone]), poses);
    }
    for (size_t i = 0; i < _bones.size(); ++i) {
        Object* object = _bones[i].IsMoved ? bones[i].Get() : nullptr;
        if (!object) continue;
        if (object->LocalPosition() != poses[i].Position) object->SetLocalPosition(poses[i].Position);
        if (object->LocalRotation() != poses[i].Rotation) object->SetLocalRotation(poses[i].Rotation);
    }
}

// The foot pivots on its heel when the toes are up, and on its ball when they are down.
void Skeleton::Place(const Leg& leg, const float* numbers, Quaternion sole, std::span<Pose> poses) const {
    constexpr float Heel = -0.1f, Ball = 0.16f; // metres ahead of the ankle
    bool isOnHeel = (sole * Vector3(0, 0, 1)).y > 0;
    Vector3 toPivot(0, -leg.Ankle.y, isOnHeel ? Heel : Ball);
    float side = leg.Ankle.x < 0 ? -1.0f : 1.0f;
    // Turns the ankle about the pivot, so that the pivot itself stays put. With a flat sole the
    // last two terms cancel out.
    Vector3 ankle = leg.Ankle + Vector3(side * numbers[Aside], numbers[Up], numbers[Ahead]) + toPivot - sole * toPivot;

    Pose above;
    for (int bone = _bones[size_t(leg.Hip)].Parent; bone >= 0; bone = _bones[size_t(bone)].Parent) above = poses[size_t(bone)] * above;
    Pose &hip = poses[size_t(leg.Hip)], &knee = poses[size_t(leg.Knee)], &foot = poses[size_t(leg.Foot)];
    LimbTurns turns = Reach({knee.Position, foot.Position}, ToLocal(above, ankle) - hip.Position, Bends::Back);
    // The local turn that gives the foot the rotation of sole relative to the body, once hip and
    // knee are turned as solved.
    Quaternion flat = Inverse(above.Rotation * turns.Upper * turns.Lower) * sole;
    hip.Rotation = Slerp(hip.Rotation, turns.Upper, numbers[Placed]);
    knee.Rotation = Slerp(knee.Rotation, turns.Lower, numbers[Placed]);
    foot.Rotation = Slerp(foot.Rotation, flat, numbers[Placed]);
}

} // namespace Vantor::Platform
