#pragma once

#include "platform/animation/Controller.h"
#include "platform/animation/Property.h"
#include "platform/base/Event.h"
#include "platform/data/Type.h"
#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/view/Listed.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

enum class AnimationClock : uint8_t { Frame, PhysicsStep, Unscaled };

struct RootMotion {
    Vector3 DeltaPosition;
    Quaternion DeltaRotation;
    Vector3 RootPosition; // where the object would stand
    Quaternion RootRotation;
};

// Plays the clips of a controller on the bones below its object. What it does is the same with and without a window.
class Animator : public Listed<Animator> {
public:
    void SetController(const AnimationController* controller);

    const AnimationController* Controller() const { return _controller; }

    void SetTrigger(ParameterId id); // stays until a state takes it; dropped while the object is off
    void ResetTrigger(ParameterId id);
    bool IsSet(ParameterId id) const;
    bool Bool(ParameterId id) const;
    void SetBool(ParameterId id, bool value);
    int Int(ParameterId id) const;
    void SetInt(ParameterId id, int value);
    float Float(ParameterId id) const;
    void SetFloat(ParameterId id, float value);

    int LayerIndex(std::string_view name) const; // -1: no such layer, which every call below bears
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight); // at 0 a layer rests: it moves nothing and takes no trigger
    bool IsInState(int layer, std::string_view name) const; // while one state fades into another: the old one
    bool IsInTransition(int layer) const;

    void Play(std::string_view state, int layer = 0); // at once
    void Rebind(); // from the beginning, with what its clips have moved as it was
    void Advance(float seconds); // 0: what was set shows now

    void ReplaceClip(std::string_view name, const AnimationClip* clip); // none: its own again

    std::span<const std::pair<std::string, const AnimationClip*>> Replaced() const { return _replaced; }

    AnimationClock RunsOn = AnimationClock::Frame;
    bool KeepsStateWhenOff = false, UsesRootMotion = false;
    float GroundSpeedShare = 1; // of its speed over the ground that counts as "Ground speed": 0 while it is pushed or carried
    Event<const RootMotion&> RootMoved; // with a listener the object is left alone

    static void Describe(Describer<Animator>& type);
    static void AdvanceAll(AnimationClock clock, float seconds);

    void OnEnabled() override;

private:
    struct Playing {
        int State = 0;
        float Part = 0; // of its clips that has passed, 0 to 1
        bool HasEnded = false; // a clip that does not loop
    };

    struct Layer {
        float Weight = 1;
        Playing Now, Next;
        float Faded = 0; // seconds since Next began to take over
        bool IsFading = false;

        Playing& Newest() { return IsFading ? Next : Now; }
    };

    struct Mix { // the two clips between which the parameter lies
        const ControllerPlan::Clip* Clips[2]{};
        float Weights[2]{};
    };

    struct Moved {
        const PropertyTrack* Track;
        std::optional<Property> Place; // none: it leads nowhere, which has been logged
    };

    using State = ControllerPlan::State;
    using Tests = std::vector<ControllerPlan::Test>;

    void Prepare() const; // what needs the content to be complete
    float* Find(ParameterId id);
    float Read(ParameterId id) const;

    float Parameter(int place, float without) const { return place < 0 ? without : _parameters[size_t(place)]; }

    bool Holds(const Tests& tests) const;
    void Restart();

    const State& StateOf(size_t layer, const Playing& playing) const { return _plan->Layers[layer].States[size_t(playing.State)]; }

    bool IsMirrored(const State& state) const { return state.Source->Mirrored != (Parameter(state.MirroredBy, 0) != 0); }

    void Choose(size_t layer);
    void GoTo(size_t layer, int state);
    Mix MixOf(const State& state) const;
    const ClipMotion& MotionOf(const ControllerPlan::Clip& clip) const;
    float RateOf(const State& state, const Mix& mix) const;
    void Move(size_t layer, float seconds, std::vector<const ClipEvent*>& due);
    void MeasureGround(float seconds);
    void MoveRoot();
    void Show();
    void AddPose(const State& state, const Playing& playing, float weight);
    void MoveProperties(const AnimationClip& clip, float time);
    void Call(const ClipEvent& event);

    const AnimationController* _controller = nullptr;
    mutable const ControllerPlan* _plan = nullptr;
    mutable std::vector<float> _parameters;
    mutable std::vector<Layer> _layers;
    std::vector<int> _taken; // triggers, in this update: several layers may go by one
    std::vector<std::pair<std::string, const AnimationClip*>> _replaced;
    std::vector<Ref<Object>> _bones;
    std::vector<Moved> _moved;
    Vector3 _rootWay; // in this update, seen from the object
    float _rootTurn = 0;
    Vector3 _lastPlace;
    float _groundSpeed = 0; // metres a second, smoothed
};

void Check(const Animator& animator, Problems& problems);

} // namespace Vantor::Platform
