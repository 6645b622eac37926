#pragma once

#include "platform/animation/Property.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor::Platform {

class Object;
class Problems;
class Reading;
class Skeleton;
struct Node;

// One moment of a clip. What it does not name is on its way from one moment that does to the next.
//     {Time: 0.2, chest: 10, arm: [30, 5], elbowLeft: 60, hipsAt: [0, -0.1, 0], step: [0.3, 0], foot: 15}
// A bone has up to three angles: forward, outward, turned inward; in the middle of the body the last two go to the right. Forward is where
// the bone's far end goes: a raised arm has 90, a bent knee -60. `armLeft` is the left one, `arm` both. `hipsAt` shifts a bone by metres.
// `step` puts the foot on a place, and the leg follows: so many metres ahead of where it stands at rest, so high, so far out. The foot's
// own angle then counts from the ground. Between two moments on the ground it moves evenly, as the ground does under a walking body.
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

// Where the whole object is by then, seen from where it was when the clip began.
struct RootKey {
    float Time = 0;
    Vector3 Position;
    float Yaw = 0;
};

struct AnimationClip {
    std::string Id;
    const Object* Body = nullptr; // the template whose bones it poses
    float Length = 1; // seconds
    bool Loops = false;
    bool Alternates = false; // the right side does what the left one does, half a loop later
    std::vector<PoseKey> Poses;
    std::vector<ClipEvent> Events;
    std::vector<RootKey> Root;
    std::vector<PropertyTrack> Tracks;
};

void Check(const AnimationClip& clip, Problems& problems);

// A clip as it is played.
struct ClipMotion {
    const AnimationClip* Clip = nullptr;

    struct Part {
        int Number, Mirrored; // in a pose
        float MirroredBy;
        Curve Value;
    };

    Skeleton* Body = nullptr;
    std::vector<Part> Parts;
    float Pace = 0; // metres a second at which its feet stand still on the ground; 0: it does not walk

    static const ClipMotion& Of(const AnimationClip& clip);
};

RootKey RootAt(const AnimationClip& clip, float time);

} // namespace Vantor::Platform
