/*
 * Plays the states of a controller on an object. AdvanceAll steps the animators of one clock; for
 * each, Advance chooses a state in every layer that has weight, moves its time, clears the used
 * triggers, poses the body, applies root motion and at last calls the clip events. Prepare sets up
 * the plan, the parameters and the layers on first use. All poses are summed in one shared scratch
 * memory, so one pose must be finished or set aside before another begins.
 */
#include "platform/animation/Animator.h"

#include "platform/animation/Skeleton.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/look/Camera.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Vantor::Platform {

namespace {

// Scratch memory for blending poses, shared by all animators.
struct Sums {
    // Pose holds the layers blended so far; Values and Weights hold the weighted sums of the
    // current layer. All three share one numbering.
    std::vector<float> Pose, Values, Weights;

    void Begin(size_t count) {
        // Goes first, because BeginLayer takes its size from Pose.
        Pose.assign(count, 0);
        BeginLayer();
    }

    void BeginLayer() {
        Values.assign(Pose.size(), 0);
        Weights.assign(Pose.size(), 0);
    }

    // Dividing by the summed weight gives the layer's mean, and that weight, up to 1, says how far
    // to go towards it. With a pose of 10, a value sum of 6 and a weight sum of 0.5, the mean is
    // 12 and a full layer moves the pose to 11. Numbers that no clip of the layer touches keep
    // their value.
    void LayOver(float weight) {
        for (size_t i = 0; i < Pose.size(); ++i) {
            if (Weights[i] > 0) Pose[i] += (Values[i] / Weights[i] - Pose[i]) * std::min(1.0f, Weights[i]) * weight;
        }
    }
} sums;

// Spares the bodies that are hard to see: small ones take a new pose only in every second frame, and those that no camera sees in every
// fourth, each in its turn.
struct Audience {
    struct View {
        Vector3 Eye;
        float Widening; // metres of the picture's height for each metre of distance
        std::array<Plane, 6> Planes;
        uint32_t Layers;
    };

    std::vector<View> Views;
    size_t Frame = 0, Turn = 0; // Turn: the number of the animator in this frame

    void Look() {
        ++Frame;
        Views.clear();
        for (const Camera* camera : Camera::Active())
            if (camera->BendsWorld || camera->Target()) // the others only position canvases
                Views.push_back({camera->GetObject().Position(), 2 * std::tan(camera->FieldOfView / 2 * ToRadians), camera->FrustumPlanes(),
                    camera->Layers});
    }

    // Adding the animator's turn to the frame spreads the work: in frame 8 the third animator has
    // turn 11, so it is posed only if near and in view. At a field of view of 60 degrees a metre
    // of distance widens the picture by 1.15 m, so bodies beyond about 28 m count as small.
    // Without any view, each body is posed.
    bool Awaits(const Object& body) const {
        constexpr float reach = 4; // metres: what the body holds, its shadow, and how far the ground bends
        constexpr float small = 32; // metres of the picture's height, of which a person takes an eighteenth
        size_t turn = Frame + Turn;
        return Views.empty() || turn % 4 == 0 || std::ranges::any_of(Views, [&](const View& view) {
            Vector3 place = body.Position();
            return (turn % 2 == 0 || Distance(view.Eye, place) * view.Widening < small) && 1u << body.Layer() & view.Layers &&
                   !IsOutside(view.Planes, {place, Vector3(reach)});
        });
    }
} audience;

} // namespace

// Parameters ---------------------------------------------------------------------------------------------------------------------------

void Animator::Prepare() const {
    // Readers and setters come here too, so parameters can be set before the first step.
    if (_plan || !_controller) return;
    _plan = &ControllerPlan::Of(*_controller);
    _parameters.assign(size_t(_plan->Parameters), 0);
    _layers.clear();
    for (const ControllerPlan::Layer& layer : _plan->Layers) _layers.push_back({.Weight = layer.Source->Weight});
}

void Animator::SetController(const AnimationController* controller) {
    if (controller == _controller) return;
    _controller = controller;
    _plan = nullptr;
    _layers.clear();
    // Another controller may have another body, so the bones are looked up again. The parameters
    // are renewed by Prepare, which Restart can reach through Show; hence the plan is dropped
    // before.
    _bones.clear();
    Restart();
}

// The pointer holds only until Prepare assigns the parameters anew. A name that the controller
// lacks throws, while a missing controller gives null, which reads as 0 and ignores writes.
float* Animator::Find(ParameterId id) {
    Prepare();
    if (!_plan) return nullptr; // an animator may have no controller
    int place = _plan->PlaceOf(id);
    if (place >= 0) return &_parameters[size_t(place)];
    throw KeyNotFound(Format("{0} has no parameter {1}", _controller->Id, NameOf(id)));
}

float Animator::Read(ParameterId id) const {
    const float* found = const_cast<Animator*>(this)->Find(id);
    return found ? *found : 0;
}

void Animator::SetTrigger(ParameterId id) {
    float* found = Find(id);
    // A trigger set while the object is inactive is dropped; with KeepsStateWhenOff it would
    // otherwise wait and fire once the object is back.
    if (found && IsActiveInTree()) *found = 1;
}

void Animator::ResetTrigger(ParameterId id) { SetFloat(id, 0); }

bool Animator::Bool(ParameterId id) const { return Read(id) != 0; }

void Animator::SetBool(ParameterId id, bool value) { SetFloat(id, value ? 1 : 0); }

void Animator::SetInt(ParameterId id, int value) { SetFloat(id, float(value)); }

float Animator::Float(ParameterId id) const { return Read(id); }

void Animator::SetFloat(ParameterId id, float value) {
    if (float* found = Find(id)) *found = value;
}

// A test with Least 1, Most 1 and IsInside false holds for every value but 1. An empty list holds
// as well, so Choose asks for emptiness first.
bool Animator::Holds(const Tests& tests) const {
    return std::ranges::all_of(tests, [this](const ControllerPlan::Test& test) {
        float value = _parameters[size_t(test.Parameter)];
        return (int(value >= test.Least) & int(value <= test.Most)) == int(test.IsInside); // without branches: they would be mispredicted
    });
}

// Layers and states --------------------------------------------------------------------------------------------------------------------

int Animator::LayerIndex(std::string_view name) const {
    Prepare();
    for (size_t i = 0; i < _layers.size(); ++i)
        if (_plan->Layers[i].Source->Name == name) return int(i);
    return -1;
}

float Animator::LayerWeight(int layer) const {
    Prepare();
    // The cast turns the -1 of LayerIndex into a huge number, which fails the test like any other
    // unknown layer.
    return size_t(layer) < _layers.size() ? _layers[size_t(layer)].Weight : 0;
}

void Animator::SetLayerWeight(int layer, float weight) {
    Prepare();
    if (size_t(layer) < _layers.size()) _layers[size_t(layer)].Weight = weight;
}

bool Animator::IsInState(int layer, std::string_view name) const {
    Prepare();
    // During a fade this still names the state being left.
    return size_t(layer) < _layers.size() && StateOf(size_t(layer), _layers[size_t(layer)].Now).Source->Name.Text == name;
}

bool Animator::IsInTransition(int layer) const { return size_t(layer) < _layers.size() && _layers[size_t(layer)].IsFading; }

void Animator::Play(std::string_view state, int layer) {
    Prepare();
    if (size_t(layer) >= _layers.size()) return;
    const std::vector<State>& states = _plan->Layers[size_t(layer)].States;
    auto found = std::ranges::find(states, state, [](const State& known) -> std::string_view { return known.Source->Name.Text; });
    if (found == states.end()) throw KeyNotFound(Format("{0} has no state {1}", _controller->Id, state));
    Layer& played = _layers[size_t(layer)];
    // Keeps only the weight, so a fade under way is dropped and the state starts from its
    // beginning. Show then poses it at once, without waiting for the next step.
    played = {.Weight = played.Weight, .Now = {.State = int(found - states.begin())}};
    Show();
}

void Animator::Rebind() {
    if (_plan) {
        std::ranges::fill(_parameters, 0.0f);
        // Weights set through SetLayerWeight are lost here; those of the controller return.
        for (size_t i = 0; i < _layers.size(); ++i) _layers[i] = {.Weight = _plan->Layers[i].Source->Weight};
    }
    Restart();
}

// Puts the properties that clips have moved back to their defaults, then forgets them. The place
// is taken anew, so a move made while the animator was off doesn't count as walking.
void Animator::Restart() {
    for (Moved& moved : _moved)
        if (moved.Place) moved.Place->Write(moved.Place->Default());
    _moved.clear();
    _groundSpeed = 0;
    _lastPlace = GetObject().Position();
    if (!GetObject().IsOutside()) Show();
}

void Animator::OnEnabled() {
    Listed::OnEnabled();
    // With KeepsStateWhenOff the states, their times and the parameters survive; otherwise all
    // begin anew.
    if (KeepsStateWhenOff)
        Restart();
    else
        Rebind();
}

// The old state stays in Now and is still shown while Next fades in; Move makes the swap.
void Animator::GoTo(size_t index, int state) {
    Layer& layer = _layers[index];
    layer.Next = {.State = state};
    layer.Faded = 0;
    layer.IsFading = true;
}

// Chooses the next state. Triggers interrupt anything; other changes wait for the end of a clip that does not loop.
void Animator::Choose(size_t index) {
    Layer& layer = _layers[index];
    // No trigger is taken during a fade, so it stays set until the fade ends, unless another layer
    // takes it.
    if (layer.IsFading) return;
    const std::vector<State>& states = _plan->Layers[index].States;
    const State& now = states[size_t(layer.Now.State)];
    // A state without clips or with a looping first clip can be left at any time, others only once
    // their clip has ended.
    bool mayLeave = now.Clips.empty() || layer.Now.HasEnded || MotionOf(now.Clips.front()).Clip->Loops;
    bool mayStay = !now.While.empty() && Holds(now.While);

    bool isBelow = false; // true for states listed after a current state that may stay: those have lower priority
    // The order of the states is their priority. If the second of three is current and its
    // conditions still hold, the first may take over but the third may not; once they fail, the
    // third may too.
    for (int i = 0; i < int(states.size()); ++i) {
        const State& state = states[size_t(i)];
        bool isCalled = !state.On.empty() && Holds(state.On);
        // Noted even for the current state, so a trigger that calls the state already playing is
        // used up without restarting it. States after the chosen one are not looked at, and their
        // triggers stay set.
        if (isCalled) {
            for (const ControllerPlan::Test& test : state.On)
                if (test.IsTrigger) _taken.push_back(test.Parameter);
        }
        if (i == layer.Now.State)
            isBelow = mayStay;
        else if (isCalled || (state.On.empty() && !state.While.empty() && mayLeave && !isBelow && Holds(state.While)))
            return GoTo(index, i);
    }
    if (!mayLeave) return;
    if (mayStay) {
        if (layer.Now.HasEnded) layer.Now = {.State = layer.Now.State}; // restarts the clip
    } else if (now.Then >= 0 && (layer.Now.HasEnded || !now.While.empty())) {
        GoTo(index, now.Then);
    }
}

// Time ---------------------------------------------------------------------------------------------------------------------------------

void Animator::AdvanceAll(AnimationClock clock, float seconds) {
    static std::vector<Animator*> now; // a copy, because clip events may enable and disable animators
    now.assign(Active().begin(), Active().end());
    if (clock == AnimationClock::Frame) audience.Look();
    audience.Turn = 0;
    for (Animator* animator : now) {
        ++audience.Turn;
        // The copy may still list an animator that an event of an earlier one has removed.
        if (animator->IsGone() || animator->RunsOn != clock) continue;
        // Before Advance, so that the choice of states and the pace of steps use the speed of this
        // step.
        animator->MeasureGround(seconds);
        Guarded("An animation", [&] { animator->Advance(seconds); });
    }
}

void Animator::Advance(float seconds) {
    Prepare();
    if (!_plan) return;
    std::vector<const ClipEvent*> due;
    _rootWay = {};
    _rootTurn = 0;
    _taken.clear();
    for (size_t i = 0; i < _layers.size(); ++i) {
        if (_layers[i].Weight <= 0) continue;
        // Choosing comes first, so a new state already moves in this step.
        Choose(i);
        Move(i, seconds, due);
    }
    // Cleared only after the last layer, so that one trigger can call a state in several layers.
    for (int trigger : _taken) _parameters[size_t(trigger)] = 0;
    // Only a skeleton's pose may be skipped. Without a body the clips just move properties, and
    // those are written in each step.
    bool mayRest = seconds > 0 && RunsOn == AnimationClock::Frame && _plan->Body;
    if (!mayRest || audience.Awaits(GetObject())) Show();
    if (UsesRootMotion && seconds > 0) MoveRoot();
    // Events come last, when states and root motion are settled, because the called methods may
    // change or remove this animator.
    for (const ClipEvent* event : due)
        if (!IsGone()) Guarded("A clip's event", [&] { Call(*event); });
}

// The two clips between which the parameter lies, with their weights.
Animator::Mix Animator::MixOf(const State& state) const {
    const auto& clips = state.Clips;
    if (clips.empty()) return {};
    float value = Parameter(state.MixedBy, 0);
    // Needs clips sorted by At. With clips at 0 and 4, a value of 1 gives the weights 0.75 and
    // 0.25; outside their range the nearest clip plays alone. The next clip lies strictly above
    // the value, so the division below is not by zero.
    auto next = std::ranges::upper_bound(clips, value, {}, &ControllerPlan::Clip::At);
    if (next == clips.begin() || next == clips.end()) return {{next == clips.end() ? &clips.back() : &*next}, {1}};
    float part = (value - next[-1].At) / (next->At - next[-1].At);
    return {{&next[-1], &*next}, {1 - part, part}};
}

// Choosing, timing and posing all read clips through here, so a replacement changes length, events
// and pose together.
const ClipMotion& Animator::MotionOf(const ControllerPlan::Clip& clip) const {
    for (const auto& [name, other] : _replaced)
        if (name == clip.Played->Clip->Id) return *other;
    return *clip.Played;
}

void Animator::ReplaceClip(std::string_view name, const AnimationClip* clip) {
    // Removing the old entry first keeps one for each name; a null clip thereby restores the
    // original.
    std::erase_if(_replaced, [&](const auto& known) { return known.first == name; });
    if (clip) _replaced.emplace_back(name, &ClipMotion::Of(*clip));
}

// The share of the clips that plays in a second. Blended clips share it, so they stay in step.
float Animator::RateOf(const State& state, const Mix& mix) const {
    constexpr float Slowest = 0.6f, Fastest = 1.6f; // beyond these rates, sliding feet look better than distorted steps
    float rate = 0, stride = 0;
    for (int i = 0; i < 2; ++i) {
        if (!mix.Clips[i]) continue;
        const ClipMotion& motion = MotionOf(*mix.Clips[i]);
        // A clip of 2 s at speed 1 adds 0.5 a second. Negative speeds count as 0, so clips don't
        // run backwards.
        rate += mix.Weights[i] * std::max(0.0f, Parameter(mix.Clips[i]->SpeedFrom, 1)) / motion.Clip->Length;
        // The metres that one pass of the clip covers.
        stride += mix.Weights[i] * motion.Pace * motion.Clip->Length;
    }
    rate *= std::max(0.0f, Parameter(state.SpeedFrom, 1));
    if (!state.Source->KeepsPace || stride <= 0) return rate;
    // With a rate of 0.5 and a stride of 3 m, a ground speed of 2 m/s gives 0.67; 3 m/s would give
    // 1 but is held at 0.8, and standing still gives 0.3.
    return std::clamp(_groundSpeed / stride, Slowest * rate, Fastest * rate);
}

void Animator::MeasureGround(float seconds) {
    Vector3 place = GetObject().Position();
    float way = Flat(place - _lastPlace).Length();
    _lastPlace = place;
    constexpr float Settling = 0.1f, Most = 30; // seconds; m/s, above which a move counts as a teleport
    // The exponential makes the smoothing independent of the frame rate: after 0.1 s, 63% of a
    // change has arrived. A teleport leaves the speed as it was.
    if (seconds > 0 && way < Most * seconds) _groundSpeed += (way / seconds - _groundSpeed) * (1 - std::exp(-seconds / Settling));
    static const ParameterId told = ParameterOf("Ground speed");
    // Written directly, because Find would throw for a controller without this parameter.
    if (int number = _plan ? _plan->PlaceOf(told) : -1; number >= 0) _parameters[size_t(number)] = _groundSpeed * GroundSpeedShare;
}

// Only the newest state raises events and produces root motion.
void Animator::Move(size_t index, float seconds, std::vector<const ClipEvent*>& due) {
    Layer& layer = _layers[index];
    Playing& playing = layer.Newest();
    const State& state = StateOf(index, playing);
    Mix mix = MixOf(state);
    if (mix.Clips[0]) {
        // The heavier clip of the two gives the events and decides whether the state loops.
        const AnimationClip& main = *MotionOf(*mix.Clips[mix.Weights[1] > mix.Weights[0] ? 1 : 0]).Clip;
        float sideways = IsMirrored(state) ? -1.0f : 1.0f;
        auto pass = [&](float from, float to) {
            for (const ClipEvent& event : main.Events) {
                float time = event.Time / main.Length;
                // The end is left out, so an event at 0.5 between the steps 0.4 to 0.5 and 0.5 to
                // 0.6 is raised once, in the second. At the end of the clip it is included, since
                // no later step would reach it.
                if (time >= from && (time < to || to == 1)) due.push_back(&event);
            }
            for (int i = 0; i < 2 && mix.Clips[i]; ++i) {
                const AnimationClip& clip = *MotionOf(*mix.Clips[i]).Clip;
                if (clip.Root.empty()) continue;
                RootKey before = RootAt(clip, from * clip.Length), after = RootAt(clip, to * clip.Length);
                // Turned back by the clip's own yaw, so the way is relative to where the body
                // faces; MoveRoot adds the object's rotation.
                Vector3 way = FromEuler({0, -before.Yaw, 0}) * (after.Position - before.Position) * mix.Weights[i];
                _rootWay += Vector3(way.x * sideways, way.y, way.z);
                _rootTurn += (after.Yaw - before.Yaw) * mix.Weights[i] * sideways;
            }
        };
        // A step may run past the end: from 0.9 with 0.3 left, a looping clip passes 0.9 to 1 and
        // then 0 to 0.2. Other clips stop at 1.
        for (float left = RateOf(state, mix) * seconds; left > 0 && !playing.HasEnded;) {
            float to = std::min(1.0f, playing.Part + left);
            pass(playing.Part, to);
            left -= to - playing.Part;
            playing.Part = to;
            if (to < 1) break;
            if (main.Loops)
                playing.Part = 0;
            else
                playing.HasEnded = true;
        }
    }
    if (!layer.IsFading) return;
    layer.Faded += seconds;
    // A fade of 0 ends in the very step that began it, so Show doesn't divide by it.
    if (layer.Faded < state.Source->Fade) return;
    layer.Now = layer.Next;
    layer.IsFading = false;
}

void Animator::MoveRoot() {
    Object& object = GetObject();
    Quaternion rotation = object.Rotation(), turn = FromEuler({0, _rootTurn, 0});
    RootMotion motion{rotation * _rootWay, turn, object.Position() + rotation * _rootWay, rotation * turn};
    // Listeners take over the whole movement: the object is then not moved here.
    if (RootMoved.HasListeners()) return RootMoved.Raise(motion);
    if (_rootWay == Vector3() && _rootTurn == 0) return;
    object.SetPose({motion.RootPosition, motion.RootRotation});
    // Otherwise MeasureGround would take root motion for walking in the next step.
    _lastPlace = motion.RootPosition;
}

// Calls the first component whose type has the method with this number of arguments, none or one.
// If there is none, the event passes unnoticed.
void Animator::Call(const ClipEvent& event) {
    std::span<const std::string> with(&event.Argument, event.Argument.empty() ? 0 : 1);
    for (Component* part : GetObject().Components())
        if (const Type& type = TypeOf(*part); type.HasMethod(event.Method, with.size()))
            return type.CallMethod(dynamic_cast<void*>(part), event.Method, with);
}

// Poses --------------------------------------------------------------------------------------------------------------------------------

void Animator::Show() {
    Prepare();
    if (!_plan) return;
    const Skeleton* body = _plan->Body;
    if (body && _bones.empty()) _bones = body->FindIn(GetObject());
    sums.Begin(body ? size_t(body->Count()) : 0);
    for (size_t i = 0; i < _layers.size(); ++i) {
        const Layer& layer = _layers[i];
        // A state without clips leaves the layers below as they are.
        bool isEmpty = !layer.IsFading && StateOf(i, layer.Now).Clips.empty();
        if (layer.Weight <= 0 || isEmpty) continue;
        sums.BeginLayer();
        float part = 0;
        if (layer.IsFading) {
            const State& next = StateOf(i, layer.Next);
            part = std::min(1.0f, layer.Faded / next.Source->Fade);
            // Eases the fade in and out: a quarter of the time gives a share of 0.16, half gives
            // 0.5.
            part *= part * (3 - 2 * part);
            AddPose(next, layer.Next, part);
        }
        // Properties are written, not blended, so where both states move the same one, the old
        // state's value stands until the fade ends.
        AddPose(StateOf(i, layer.Now), layer.Now, 1 - part);
        sums.LayOver(layer.Weight);
    }
    if (body) body->Apply(sums.Pose, _bones);
}

void Animator::AddPose(const State& state, const Playing& playing, float weight) {
    Mix mix = MixOf(state);
    bool isMirrored = IsMirrored(state);
    for (int i = 0; i < 2 && mix.Clips[i]; ++i) {
        float share = weight * mix.Weights[i];
        if (share <= 0) continue;
        const ClipMotion& motion = MotionOf(*mix.Clips[i]);
        float time = playing.Part * motion.Clip->Length;
        MoveProperties(*motion.Clip, time);
        for (const ClipMotion::Part& part : motion.Parts) {
            // A mirrored value goes to the opposite part's number, multiplied by its own factor.
            auto number = size_t(isMirrored ? part.Mirrored : part.Number);
            sums.Values[number] += share * part.Value.At(time) * (isMirrored ? part.MirroredBy : 1);
            sums.Weights[number] += share;
        }
    }
}

void Animator::MoveProperties(const AnimationClip& clip, float time) {
    if (clip.Tracks.empty()) return;
    Sums begun = std::exchange(sums, {}); // set aside, because an animator that a track activates poses itself at once
    for (const PropertyTrack& track : clip.Tracks) {
        auto moved = std::ranges::find(_moved, &track, &Moved::Track);
        // A track's property is looked up the first time it plays. The entry stays even if that
        // fails, so the lookup isn't repeated in each pose.
        if (moved == _moved.end()) {
            moved = _moved.insert(_moved.end(), {&track, std::nullopt});
            Guarded("An animation", [&] { moved->Place.emplace(GetObject(), track.Path, track.Property); });
        }
        if (moved->Place) moved->Place->Write(track.Value.At(time));
    }
    sums = std::move(begun);
}

void Check(const Animator& animator, Problems& problems) {
    if (!animator.Controller()) return;
    for (const ControllerPlan::Layer& layer : ControllerPlan::Of(*animator.Controller()).Layers) {
        for (const ControllerPlan::State& state : layer.States) {
            for (const ControllerPlan::Clip& clip : state.Clips) {
                for (const PropertyTrack& track : clip.Played->Clip->Tracks) {
                    try {
                        // Made only to see whether it throws, which tells that the object lacks
                        // what the track moves.
                        Property(animator.GetObject(), track.Path, track.Property);
                    } catch (const Error& error) {
                        problems.Add("Controller", Format("{0}: {1}", clip.Played->Clip->Id, error.what()));
                    }
                }
            }
        }
    }
}

} // namespace Vantor::Platform
