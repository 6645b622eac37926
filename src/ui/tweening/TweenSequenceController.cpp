/*
 * Finds clips by name and plays them on the objects of one view. Calls that take a clip name go
 * through Begin, which fills the binds at first use, finds the clip and kills what stands in its
 * way; the clip then does the work, and Apply switches objects at its start and end. The state
 * controller sits on top and asks the controllers named in its states for exit and enter clips.
 * Check tests the same data without playing it.
 */
#include "ui/tweening/TweenSequenceController.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Facts.h"

namespace Vantor {

// In either mode, playing a clip again restarts it.
const TweenSequenceController::ClipPair& TweenSequenceController::Begin(std::string_view clipName) {
    // Done once, for the paths of all clips and not just the one asked for. If Fill throws, the
    // flag stays false and the next call tries again.
    if (!_isInitialized) {
        _binds.Fill(*this, Paths());
        _isInitialized = true;
    }
    const ClipPair* pair = FindBy(_clipPairs, clipName, &ClipPair::Name);
    // Thrown before anything is killed, so an unknown name leaves the running clip and
    // _currentClipPair as they were.
    if (!pair) throw KeyNotFound(Format("{0} has no clip {1}", GetObject().Name(), clipName));
    pair->Clip->Kill(_binds, false);
    // Must come before _currentClipPair changes, because Kill works on that pointer; afterwards it
    // would hit the new clip and leave the previous one running.
    if (pair->Mode == PlayMode::Override) Kill(false);
    _currentClipPair = pair;
    return *pair;
}

Tween TweenSequenceController::Play(std::string_view clipName) {
    const ClipPair& pair = Begin(clipName);
    TweenSequenceClip1::Played played = pair.Clip->Play(_binds);
    // The callback runs after this method has returned. That works because pair refers to an
    // element of _clipPairs, not to a local, so the vector must not change while a clip plays.
    played.First.OnStart(*this, [&pair] { Apply(pair, EventType::OnStart); });
    return played.Last.OnComplete(*this, [&pair] { Apply(pair, EventType::OnComplete); });
}

void TweenSequenceController::Play(std::string_view clipName, bool immediately) {
    if (immediately)
        PlayImmediately(clipName);
    else
        Play(clipName);
}

void TweenSequenceController::PlayImmediately(std::string_view clipName) {
    const ClipPair& pair = Begin(clipName);
    Apply(pair, EventType::OnStart);
    pair.Clip->PlayImmediately(_binds);
    // Applied last, so an object switched on at the start and off at completion ends up off.
    Apply(pair, EventType::OnComplete);
}

void TweenSequenceController::RewindImmediately(std::string_view clipName) {
    const ClipPair& pair = Begin(clipName);
    Apply(pair, EventType::OnStart);
    pair.Clip->RewindImmediately(_binds);
    Apply(pair, EventType::OnComplete);
}

void TweenSequenceController::Kill(bool complete) {
    // The pointer is null until a clip has been begun. In Additive mode, clips begun earlier may
    // still run, and this doesn't reach them.
    if (_currentClipPair) _currentClipPair->Clip->Kill(_binds, complete);
}

void TweenSequenceController::Apply(const ClipPair& pair, EventType event) {
    // Entries are applied in list order, so the last one wins if an object is listed twice for the
    // same event.
    for (const SceneObjectState& state : pair.SceneObjectStates)
        if (state.Event == event) state.SceneObject->SetActive(state.IsActive);
}

std::vector<TweenPath> TweenSequenceController::Paths() const {
    std::vector<TweenPath> paths;
    for (const ClipPair& pair : _clipPairs) {
        for (const auto& element : pair.Clip->TweenElements) {
            std::vector<TweenPath> own = element->Binds();
            paths.insert(paths.end(), own.begin(), own.end());
        }
    }
    return paths;
}

void Check(const TweenSequenceController& controller, Problems& problems) {
    std::vector<std::string_view> names;
    for (const auto& pair : controller._clipPairs) {
        // Begin finds a single clip for a name, so a second one with that name could not be
        // reached.
        if (Contains(names, pair.Name)) problems.Add("clipPairs", Format("there is a second {0}", pair.Name));
        names.push_back(pair.Name);
        bool startsAtOnce = false; // objects are switched by the start of an element without delay
        // A delay that is absent from the facts counts as 0, and thus as a start at once.
        for (size_t i = 0; i < pair.Clip->TweenElements.size(); ++i)
            startsAtOnce |= FactOf(*pair.Clip, Format("TweenElements.{0}.delay", i)).value_or(0.0) == Fact(0.0);
        if (!startsAtOnce && Contains(pair.SceneObjectStates, TweenSequenceController::EventType::OnStart,
                                 &TweenSequenceController::SceneObjectState::Event))
            problems.Add("clipPairs", Format("{0} switches objects at its start, and needs an element without delay", pair.Name));
    }
    try {
        // Fills a temporary collection just as Begin would, only to learn whether the paths can be
        // resolved; a failure becomes a problem in the list instead of an exception.
        TweenBindCollection().Fill(const_cast<TweenSequenceController&>(controller), controller.Paths());
    } catch (const InvalidData& error) {
        problems.Add("clipPairs", error.what());
    }
}

// States -------------------------------------------------------------------------------------------------------------------------------

const TweenSequenceStateController::State* TweenSequenceStateController::FindState(std::string_view name) const {
    // The current name is empty before the first state is played, so no exit clip is found then.
    return name.empty() ? nullptr : FindBy(_states, name, &State::Name);
}

Tween TweenSequenceStateController::Play(std::string_view nameState) {
    // The flag tells "nothing played yet" from a state with an empty name: the first Play("") goes
    // through, and a second returns an empty tween.
    if (_isAnyState && nameState == _currentStateName) return {};
    Tween last;
    auto play = [&](const State* state, std::string State::* clip) {
        if (!state) return;
        if (DeveloperSwitch::IsOn()) Log(Format("[{0}] Play: {1} : {2}", GetObject().Name(), state->Name, state->*clip), this);
        last = state->Controller->Play(state->*clip);
    };
    play(FindState(_currentStateName), &State::ExitClipName);
    // Played second, so its tween is the one returned; if the new state is unknown, the exit
    // clip's tween is returned instead. If both states share a controller, an enter clip in
    // Override mode stops the exit clip just begun.
    play(FindState(nameState), &State::EnterClipName);
    _currentStateName = nameState;
    _isAnyState = true;
    return last;
}

void TweenSequenceStateController::Play(std::string_view nameState, bool immediately) {
    if (immediately)
        PlayImmediately(nameState);
    else
        Play(nameState);
}

void TweenSequenceStateController::PlayImmediately(std::string_view nameState) {
    // Goes through all states, not just the old and the new, so the result doesn't depend on what
    // was played before.
    for (const State& state : _states)
        state.Controller->PlayImmediately(state.Name == nameState ? state.EnterClipName : state.ExitClipName);
    _currentStateName = nameState;
    _isAnyState = true;
}

// Uses the children's own active flags, because the view itself may be inactive while a clip is played.
static void CollectControllers(const Object& parent, std::vector<TweenSequenceController*>& into) {
    for (const Object* child : parent.Children()) {
        // Skips the whole branch below an inactive child, even if objects in it are active
        // themselves.
        if (!child->IsActiveSelf()) continue;
        if (auto* controller = child->Find<TweenSequenceController>()) into.push_back(controller);
        CollectControllers(*child, into);
    }
}

std::vector<TweenSequenceController*> TweenSequenceGroupController::Controllers() const {
    std::vector<TweenSequenceController*> all;
    CollectControllers(GetObject(), all);
    return all;
}

} // namespace Vantor
