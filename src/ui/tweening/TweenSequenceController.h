#pragma once

#include "platform/content/Content.h"
#include "ui/tweening/TweenSequenceClip1.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Plays the clips of a view by name: "Show", "Hide" and whatever else the view is asked for.
class TweenSequenceController final : public Component {
public:
    enum class PlayMode { Additive, Override }; // Override stops the previous clip first
    enum class EventType { OnStart, OnComplete };

    struct SceneObjectState { // an object that a clip switches on or off
        Ref<Object> SceneObject;
        bool IsActive = true;
        EventType Event = EventType::OnStart;
    };

    struct ClipPair {
        std::string Name;
        const TweenSequenceClip1* Clip = nullptr;
        PlayMode Mode = PlayMode::Additive;
        std::vector<SceneObjectState> SceneObjectStates;
    };

    // Returns the tween that ends last, for chaining: Play("Hide").OnComplete(...). Throws KeyNotFound for an unknown clip.
    Tween Play(std::string_view clipName);
    void Play(std::string_view clipName, bool immediately);
    void PlayImmediately(std::string_view clipName); // jumps to its end
    void RewindImmediately(std::string_view clipName); // jumps to its start, but switches the objects as at its end
    void Kill(bool complete); // the clip played last

    static void Describe(Describer<TweenSequenceController>& type) { type.Fields<&TweenSequenceController::_clipPairs>(); }

private:
    friend void Check(const TweenSequenceController& controller, Problems& problems);
    const ClipPair& Begin(std::string_view clipName);
    static void Apply(const ClipPair& pair, EventType event);
    std::vector<TweenPath> Paths() const;

    std::vector<ClipPair> _clipPairs;
    TweenBindCollection _binds;
    const ClipPair* _currentClipPair = nullptr;
    bool _isInitialized = false;
};

// Takes a view from one named state to another: the old one's exit clip and the new one's enter clip begin together.
class TweenSequenceStateController final : public Component {
public:
    struct State {
        std::string Name;
        Ref<TweenSequenceController> Controller;
        std::string EnterClipName, ExitClipName;
    };

    Tween Play(std::string_view nameState); // does nothing if it is the current state
    void Play(std::string_view nameState, bool immediately);
    void PlayImmediately(std::string_view nameState);

    static void Describe(Describer<TweenSequenceStateController>& type) { type.Fields<&TweenSequenceStateController::_states>(); }

private:
    const State* FindState(std::string_view name) const;

    std::vector<State> _states;
    std::string _currentStateName;
    bool _isAnyState = false; // whether a state has been played yet
};

// Gathers the controllers among its children, for TweenSequenceGroupPlay. Not used in this city.
class TweenSequenceGroupController final : public Component {
public:
    std::vector<TweenSequenceController*> Controllers() const; // the active ones, in hierarchy order

    static void Describe(Describer<TweenSequenceGroupController>&) {}
};

} // namespace Vantor
