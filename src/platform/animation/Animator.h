#pragma once

#include "platform/base/Event.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

struct ClipEvent {
    float Time = 0;
    std::string Method, Argument;
};

struct RootKey {
    float Time = 0;
    Vector3 Position;
    float Yaw = 0;
}; // from the clip's start, in the object's frame of that moment

struct LimbSwing {
    std::string Limb;
    Curve X, Y, Z;
}; // drawn only: degrees over the clip's time; hands and head carry what hangs on them

struct AnimationClip {
    std::string Id;
    float Length = 0;
    bool Loops = false;
    std::vector<ClipEvent> Events;
    std::vector<RootKey> Root;
    std::vector<LimbSwing> Limbs;
};
enum class ParameterKind : uint8_t { Trigger, Bool, Int, Float };
enum class ParameterTest : uint8_t { Set, Clear, Equal, Greater, Less };

struct Condition {
    std::string Parameter;
    ParameterTest Is = ParameterTest::Set;
    float Value = 0;
};

struct Transition {
    std::string From, To;
    float Blend = 0.1f;
    bool AtEnd = false;
    std::vector<Condition> When;
}; // From empty: any state

struct AnimationState {
    std::string Name;
    const AnimationClip* Clip = nullptr;
    std::string SpeedFrom;
}; // SpeedFrom: a float parameter, or none

struct AnimationLayer {
    std::string Name;
    float Weight = 1;
    std::vector<AnimationState> States;
    std::vector<Transition> Transitions;
};

struct AnimationController {
    std::string Id;
    std::vector<std::pair<std::string, ParameterKind>> Parameters;
    std::vector<AnimationLayer> Layers;
};
enum class AnimationClock : uint8_t { Frame, PhysicsStep, Unscaled };

struct RootMotion {
    Vector3 DeltaPosition;
    Quaternion DeltaRotation;
    Vector3 RootPosition;
    Quaternion RootRotation;
};
enum class ParameterId : uint32_t {};
ParameterId ParameterOf(std::string_view name); // once a name, for the whole program

class Animator : public Component {
public:
    void SetController(const AnimationController* controller);
    void SetTrigger(ParameterId id);
    void ResetTrigger(ParameterId id);
    bool IsSet(ParameterId id) const;
    bool Bool(ParameterId id) const;
    void SetBool(ParameterId id, bool value);
    int Int(ParameterId id) const;
    void SetInt(ParameterId id, int value);
    float Float(ParameterId id) const;
    void SetFloat(ParameterId id, float value);
    int LayerIndex(std::string_view name) const;
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight); // -1: no such layer
    bool IsInState(int layer, std::string_view name) const;
    bool IsInTransition(int layer) const;
    void Play(std::string_view state, int layer = 0);
    void Rebind();
    void Advance(float seconds);
    void ReplaceClip(std::string_view name, const AnimationClip* clip); // none: its own again
    std::span<const std::pair<std::string, const AnimationClip*>> Replaced() const;
    AnimationClock RunsOn = AnimationClock::Frame;
    bool KeepsStateWhenOff = false, UsesRootMotion = false;
    Event<const RootMotion&> RootMoved; // with a listener the object is left alone
};

struct LimbHold {
    Ref<Object> Tip, Target, Hint;
};

class LimbRig : public Component {
public:
    float Weight = 0;
    std::vector<LimbHold> Holds;
};

} // namespace Vantor::Platform
