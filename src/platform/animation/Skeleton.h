#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Object;

// The bones of a template, and where a pose keeps the numbers of each: a pose is one plain list of them, so that mixing two is arithmetic.
class Skeleton {
public:
    static Skeleton& Of(const Object& body); // shared by all copies of that template

    struct Bone {
        std::string Name;
        int Parent; // -1: the body itself
        Pose Rest;
        int Side; // -1: a left one, 1: a right one, 0: in the middle
        int Twin; // the same one of the other side; in the middle: itself
        bool IsMoved = false; // by any clip
    };

    enum BoneNumber { Forward, Out, Turn, X, Y, Z }; // degrees; metres

    // A leg that a clip puts on a place instead of turning its bones.
    struct Leg {
        int Hip, Knee, Foot;
        Vector3 Ankle; // at rest, seen from the body
    };

    enum LegNumber { Ahead, Up, Aside, Placed }; // Placed: 1, if the clip does so. How the foot is turned, its bone tells

    int FindBone(std::string_view name) const; // none: -1

    int NumberOf(int bone, BoneNumber number) const { return bone * PerBone + number; }

    int NumberOf(int leg, LegNumber number) const { return int(_bones.size()) * PerBone + leg * PerLeg + number; }

    int Count() const { return int(_bones.size()) * PerBone + int(_legs.size()) * PerLeg; }

    // Where a number stands in the pose seen in a mirror, and by what it is multiplied there.
    std::pair<int, float> Mirrored(int number) const;

    std::span<const Bone> Bones() const { return _bones; }

    std::span<const Leg> Legs() const { return _legs; } // left, right

    void MarkMoved(int bone) { _bones[size_t(bone)].IsMoved = true; }

    std::vector<Ref<Object>> FindIn(const Object& copy) const; // its bones, in this order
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
