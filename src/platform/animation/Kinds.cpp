#include "platform/animation/Kinds.h"

#include "platform/animation/Animator.h"
#include "platform/animation/LimbRig.h"
#include "platform/animation/Timeline.h"
#include "platform/data/Describe.h"
#include "platform/scene/Frame.h"
#include "platform/time/Clock.h"

namespace Vantor::Platform {

void Animator::Describe(Describer<Animator>& type) {
    type.Field("Controller", &Animator::_controller, true);
    type.Fields<&Animator::RunsOn, &Animator::KeepsStateWhenOff, &Animator::UsesRootMotion>();
}

void LimbRig::Describe(Describer<LimbRig>& type) { type.Fields<&LimbRig::Weight, &LimbRig::Holds>(); }

void TimelinePlayer::Describe(Describer<TimelinePlayer>& type) {
    type.Field("Timeline", &TimelinePlayer::_timeline).Methods<&TimelinePlayer::Play, &TimelinePlayer::Stop>();
}

// Limb rigs run last, because they correct the poses of the clips.
static void Animate() {
    Animator::AdvanceAll(AnimationClock::Frame, Clock::Delta());
    Animator::AdvanceAll(AnimationClock::Unscaled, Clock::RealDelta());
    // A copy, because their calls may enable and disable players.
    static std::vector<TimelinePlayer*> players;
    players.assign(TimelinePlayer::Active().begin(), TimelinePlayer::Active().end());
    for (TimelinePlayer* player : players)
        if (!player->IsGone()) Guarded("A timeline", [&] { player->Advance(Clock::Delta()); });
    for (LimbRig* rig : LimbRig::Active()) rig->Apply();
}

void AddAnimationKinds() {
    AddKinds<Component, Animator, LimbRig, TimelinePlayer>();
    AddKinds<Content, AnimationClip, AnimationController>();
    AddFrameWork(FramePlace::Animation, Animate);
    AddFrameWork(FramePlace::Step, [] { Animator::AdvanceAll(AnimationClock::PhysicsStep, Clock::FixedStep()); });
}

} // namespace Vantor::Platform
