#pragma once

#include "platform/animation/Property.h"
#include "platform/math/Math.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor::Platform {

class Object;
class Problems;
class Reading;
class Skeleton;
struct Node;

// One key frame of a clip. Values that it does not name are interpolated between the keys that do.
// {Time: 0.2, chest: 10, arm: [30, 5], elbowLeft: 60, hipsAt: [0, -0.1, 0], step: [0.3, 0], foot: 15}
// A bone has up to three angles: forward, outward, and inward twist; for bones in the middle of the body the last two turn to the right.
// Forward is where the bone's far end goes: a raised arm has 90, a bent knee -60. `armLeft` is the left arm, `arm` both. `hipsAt` shifts a
// bone by metres. `step` places the foot and the leg follows: metres ahead of its rest position, up, and outward. The foot's own angle is
// then relative to the ground. Between two keys on the ground the foot moves at constant speed, so that it does not slide.
struct PoseKey {
    struct Value {
        std::string Name;
        std::vector<float> Numbers;
        int Line = 0;
    };

    float Time = 0;
    std::vector<Value> Values;
};

void ReadValue(PoseKey& key, const Node& node, Reading& reading);

// Calls a method of the components beside the animator.
struct ClipEvent {
    float Time = 0;
    std::string Method, Argument;
};

// A key of root motion: the object's pose relative to its pose at the start of the clip.
struct RootKey {
    float Time = 0;
    Vector3 Position;
    float Yaw = 0;
};

struct AnimationClip {
    std::string Id;
    std::optional<const Object*> Body; // the template whose bones it poses
    float Length = 1; // seconds
    bool Loops = false;
    bool Alternates = false; // the right side does what the left one does, half a loop later
    std::vector<PoseKey> Poses;
    std::vector<ClipEvent> Events;
    std::vector<RootKey> Root;
    std::vector<PropertyTrack> Tracks;
};

void Check(const AnimationClip& clip, Problems& problems);

// A clip compiled into curves for playback.
struct ClipMotion {
    const AnimationClip* Clip = nullptr;

    struct Part {
        int Number, Mirrored; // indexes into a pose
        float MirroredBy;
        Curve Value;
    };

    Skeleton* Body = nullptr;
    std::vector<Part> Parts;
    float Pace = 0; // the speed, in m/s, at which its feet do not slide; 0 if it is not a walk

    static const ClipMotion& Of(const AnimationClip& clip);
};

RootKey RootAt(const AnimationClip& clip, float time);

} // namespace Vantor::Platform
