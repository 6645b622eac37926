#pragma once

#include "platform/animation/Controller.h"
#include "platform/animation/Property.h"
#include "platform/base/Event.h"
#include "platform/data/Type.h"
#include "platform/math/Math.h"
#include "platform/scene/Listed.h"
#include "platform/scene/Object.h"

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

// Plays the clips of a controller on the bones below its object. It behaves the same with and without a window.
class Animator : public Listed<Animator> {
public:
    void SetController(const AnimationController* controller);

    const AnimationController* Controller() const { return _controller; }

    void SetTrigger(ParameterId id); // stays set until a state consumes it; ignored while the object is inactive
    void ResetTrigger(ParameterId id);
    bool Bool(ParameterId id) const; // also tells whether a trigger is set
    void SetBool(ParameterId id, bool value);
    void SetInt(ParameterId id, int value);
    float Float(ParameterId id) const;
    void SetFloat(ParameterId id, float value);

    int LayerIndex(std::string_view name) const; // -1 if there is no such layer; the calls below accept that
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight); // at 0 a layer moves nothing and consumes no trigger
    bool IsInState(int layer, std::string_view name) const; // during a transition, tests the old state
    bool IsInTransition(int layer) const;

    void Play(std::string_view state, int layer = 0); // without a fade
    void Rebind(); // restarts, and restores everything that its clips have moved
    void Advance(float seconds); // 0 just applies the current parameters

    void ReplaceClip(std::string_view name, const AnimationClip* clip); // null restores the original clip

    std::span<const std::pair<std::string, const ClipMotion*>> Replaced() const { return _replaced; }

    AnimationClock RunsOn = AnimationClock::Frame;
    bool KeepsStateWhenOff = false, UsesRootMotion = false;
    float GroundSpeedShare = 1; // the share of its speed that counts as "Ground speed": 0 while it is pushed or carried
    Event<const RootMotion&> RootMoved; // if it has a listener, the animator does not move the object itself

    static void Describe(Describer<Animator>& type);
    static void AdvanceAll(AnimationClock clock, float seconds);

    void OnEnabled() override;

private:
    struct Playing {
        int State = 0;
        float Part = 0; // progress through its clips, 0 to 1
        bool HasEnded = false; // only for clips that do not loop
    };

    struct Layer {
        float Weight = 1;
        Playing Now, Next;
        float Faded = 0; // seconds since the fade to Next began
        bool IsFading = false;

        Playing& Newest() { return IsFading ? Next : Now; }
    };

    struct Mix { // the two clips between which the parameter lies
        const ControllerPlan::Clip* Clips[2]{};
        float Weights[2]{};
    };

    struct Moved {
        const PropertyTrack* Track;
        std::optional<Property> Place; // empty if the path is invalid, which has been logged
    };

    using State = ControllerPlan::State;
    using Tests = std::vector<ControllerPlan::Test>;

    void Prepare() const; // set-up that must wait until all content is loaded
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
    std::vector<int> _taken; // the triggers consumed in this update: several layers may react to one
    std::vector<std::pair<std::string, const ClipMotion*>> _replaced;
    std::vector<Ref<Object>> _bones;
    std::vector<Moved> _moved;
    Vector3 _rootWay; // the root motion of this update, in local space
    float _rootTurn = 0;
    Vector3 _lastPlace;
    float _groundSpeed = 0; // metres a second, smoothed
};

void Check(const Animator& animator, Problems& problems);

} // namespace Vantor::Platform
