/*
 * Binds the animation types to the data layer. The Describe functions name the members and methods
 * that each component exposes, and AddAnimationKinds registers the components under Component, and
 * clips and controllers under Content.
 */
#include "platform/animation/Kinds.h"

#include "platform/animation/Animator.h"
#include "platform/animation/LimbRig.h"
#include "platform/animation/Timeline.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor::Platform {

void Animator::Describe(Describer<Animator>& type) {
    type.Field("Controller", &Animator::_controller, true);
    type.Fields<&Animator::RunsOn, &Animator::KeepsStateWhenOff, &Animator::UsesRootMotion>();
}

void LimbRig::Describe(Describer<LimbRig>& type) { type.Fields<&LimbRig::Weight, &LimbRig::Holds>(); }

void TimelinePlayer::Describe(Describer<TimelinePlayer>& type) {
    // _timeline is private, so only a member such as this one can take its address.
    type.Field("Timeline", &TimelinePlayer::_timeline).Methods<&TimelinePlayer::Play, &TimelinePlayer::Stop>();
}

void AddAnimationKinds() {
    AddKinds<Component, Animator, LimbRig, TimelinePlayer>();
    AddKinds<Content, AnimationClip, AnimationController>();
}

} // namespace Vantor::Platform
