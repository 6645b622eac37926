#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Object;

// The bones of a template, and the index of each bone's numbers in a pose. A pose is a flat list of floats, so blending is plain
// arithmetic.
class Skeleton {
public:
    static Skeleton& Of(const Object& body); // shared by all copies of that template

    struct Bone {
        std::string Name;
        int Parent; // -1: the body itself
        Pose Rest;
        int Side; // -1: a left one, 1: a right one, 0: in the middle
        int Twin; // the matching bone on the other side; a middle bone is its own twin
        bool IsMoved = false; // by any clip
    };

    enum BoneNumber { Forward, Out, Turn, X, Y, Z }; // degrees; metres

    // A leg that a clip can pose by its foot's position instead of by angles.
    struct Leg {
        int Hip, Knee, Foot;
        Vector3 Ankle; // at rest, relative to the body
    };

    enum LegNumber { Ahead, Up, Aside, Placed }; // Placed is 1 if the clip positions the foot

    int FindBone(std::string_view name) const; // -1 if there is none

    int NumberOf(int bone, BoneNumber number) const { return bone * PerBone + number; }

    int NumberOf(int leg, LegNumber number) const { return int(_bones.size()) * PerBone + leg * PerLeg + number; }

    int Count() const { return int(_bones.size()) * PerBone + int(_legs.size()) * PerLeg; }

    // The index of a number in the mirrored pose, and its factor there.
    std::pair<int, float> Mirrored(int number) const;

    std::span<const Bone> Bones() const { return _bones; }

    std::span<const Leg> Legs() const { return _legs; } // left, right

    void MarkMoved(int bone) { _bones[size_t(bone)].IsMoved = true; }

    std::vector<Ref<Object>> FindIn(const Object& copy) const; // the copy's bones, in the order of Bones()
    void Apply(std::span<const float> pose, std::span<const Ref<Object>> bones) const;

private:
    static constexpr int PerBone = 6, PerLeg = 4;

    explicit Skeleton(const Object& body);
    void Add(const Object& object, int parent);
    void AddLeg(std::string_view side);
    Quaternion TurnOf(const Bone& bone, const float* numbers) const;
    void Place(const Leg& leg, const float* numbers, Quaternion sole, std::span<Pose> poses) const;

    std::vector<Bone> _bones; // parents first
    std::vector<Leg> _legs;
};

} // namespace Vantor::Platform
