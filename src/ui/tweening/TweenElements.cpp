/*
 * Implements the steps of a clip. A step looks its target up in the binds; Play starts a tween on
 * it, while RewindImmediately and PlayImmediately write the start or end values directly. Simple
 * value steps supply just Set and Move and leave the rest to TweenElementValue, whereas layout,
 * effect, punch and group steps arrange more of it themselves. Kill has to use the owner and name
 * under which Play registered the tween. Several callbacks hold references to the step, its target
 * or the binds, so these must outlive the running tweens.
 */
#include "ui/tweening/TweenElements.h"

#include "core/utility/DeveloperSwitch.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/Blink.h"

#include <array>
#include <cmath>

namespace Vantor {

// Places and sizes ----------------------------------------------------------------------------------------------------------------------

void TweenMoveTransform::RewindImmediately(const TweenBindCollection& binds) const {
    // This line is logged even if the step has no From, in which case the call below moves
    // nothing.
    if (DeveloperSwitch::IsOn()) Log(Format("RewindImmediately: {0} to: {1}, {2}, {3}", _target.Path, _from.x, _from.y, _from.z));
    TweenElementValue::RewindImmediately(binds);
}

void TweenMoveTransform::Set(Rectangle& target, const Vector3& value) const { target.GetObject().SetLocalPosition(value); }

Tween TweenMoveTransform::Move(Rectangle& target) const { return MoveLocalTo(target, _to, _duration); }

void TweenScaleTransform::Set(Rectangle& target, const Vector3& value) const { target.GetObject().SetLocalScale(value); }

Tween TweenScaleTransform::Move(Rectangle& target) const { return ScaleTo(target, _to, _duration); }

void TweenRotateTransform::Set(Rectangle& target, const Vector3& value) const { target.GetObject().SetLocalRotation(FromEuler(value)); }

Tween TweenRotateTransform::Move(Rectangle& target) const { return TurnLocalTo(target, _to, _duration, _rotateMode); }

void TweenRotateTransform::Kill(const TweenBindCollection& binds, bool complete) const {
    // Looks under the widget's object and passes no step name, where the base class passes Moved()
    // and Id().
    KillTweens(_target.GetComponent(binds).GetObject(), {}, complete);
}

void TweenShakePositionTransform::Set(Rectangle& target, const Vector3& value) const { target.GetObject().SetLocalPosition(value); }

Tween TweenShakePositionTransform::Move(Rectangle& target) const { return ShakePosition(target, _to, _duration, _vibrato, _randomness); }

// For a shake `_to` is the strength and not a place, so the end is the resting place `_from`.
void TweenShakePositionTransform::PlayImmediately(const TweenBindCollection& binds) const { Set(_target.GetComponent(binds), _from); }

void TweenShakePositionTransform::Kill(const TweenBindCollection& binds, bool complete) const {
    KillTweens(_target.GetComponent(binds).GetObject(), {}, complete);
}

Tween TweenRectTransformSizeDeltaSource::Play(const TweenBindCollection& binds) const {
    auto& target = _target.GetComponent(binds);
    // The source's size is read once, when the step starts, so later changes to it are not
    // followed. An axis that is left out keeps the target's own size.
    Vector2 size = Choose(_to.GetComponent(binds).SizeDelta(), target.SizeDelta());
    return Arrange(To(target, &Rectangle::SizeDelta, &Rectangle::SetSizeDelta, size, _duration));
}

void TweenRectTransformSizeDeltaSource::PlayImmediately(const TweenBindCollection& binds) const {
    auto& target = _target.GetComponent(binds);
    target.SetSizeDelta(Choose(_to.GetComponent(binds).SizeDelta(), target.SizeDelta()));
}

static void SetPreferred(LayoutElement& target, Vector2 size) {
    // Changes a copy and hands it back whole, so the minimum and flexible sizes stay as they were.
    LayoutWishes wishes = target.Wishes();
    wishes.Preferred = size;
    target.SetWishes(wishes);
}

// An axis that is left out tweens to -1, which means no preference.
Tween TweenLayoutElementPreferredSizeSource::Play(const TweenBindCollection& binds) const {
    auto& target = _target.GetComponent(binds);
    // The tween works on the layout wish and not on the rectangle itself, so the size on the
    // screen is left to the layout.
    return Arrange(To<Vector2>(
        target, [&target] { return target.Wishes().Preferred; }, [&target](Vector2 size) { SetPreferred(target, size); },
        Choose(_to.GetComponent(binds).SizeDelta(), Vector2(-1)), _duration));
}

void TweenLayoutElementPreferredSizeSource::PlayImmediately(const TweenBindCollection& binds) const {
    auto& target = _target.GetComponent(binds);
    SetPreferred(target, Choose(_to.GetComponent(binds).SizeDelta(), target.Wishes().Preferred));
}

// Maps each setting to its field in LayoutWishes.
struct LayoutSide {
    float LayoutConfig::* Setting;
    Vector2 LayoutWishes::* Wish;
    // Wish picks the pair and Axis the half of it: PreferredHeight is the y of Preferred.
    float Vector2::* Axis;
};

// The tweens made in TweenLayoutElement::Move keep references to these entries, so the table must
// be static and not a local of that method.
static constexpr std::array<LayoutSide, 6> LayoutSides{{
    {&LayoutConfig::MinWidth, &LayoutWishes::Minimum, &Vector2::x},
    {&LayoutConfig::MinHeight, &LayoutWishes::Minimum, &Vector2::y},
    {&LayoutConfig::PreferredWidth, &LayoutWishes::Preferred, &Vector2::x},
    {&LayoutConfig::PreferredHeight, &LayoutWishes::Preferred, &Vector2::y},
    {&LayoutConfig::FlexibleWidth, &LayoutWishes::Flexible, &Vector2::x},
    {&LayoutConfig::FlexibleHeight, &LayoutWishes::Flexible, &Vector2::y},
}};

static void SetWish(LayoutElement& target, const LayoutSide& side, float value) {
    LayoutWishes wishes = target.Wishes();
    // Writes one number only, so tweens of several sides can run on the same element without
    // undoing each other.
    wishes.*side.Wish.*side.Axis = value;
    target.SetWishes(wishes);
}

Tween TweenLayoutElement::Play(const TweenBindCollection& binds) const {
    // Jumps to `_from` whatever `_fromTo` says, unlike the base class, which asks IsUseFrom first.
    RewindImmediately(binds);
    return Arrange(Move(_target.GetComponent(binds)));
}

void TweenLayoutElement::RewindImmediately(const TweenBindCollection& binds) const { Set(_target.GetComponent(binds), _from); }

void TweenLayoutElement::Set(LayoutElement& target, const LayoutConfig& value) const {
    // A negative setting leaves its side alone. With PreferredWidth 200 and the others at -1, only
    // the x of Preferred changes; 0 is a real value and is written.
    for (const LayoutSide& side : LayoutSides)
        if (value.*side.Setting >= 0) SetWish(target, side, value.*side.Setting);
}

Tween TweenLayoutElement::Move(LayoutElement& target) const {
    Sequence all(target);
    for (const LayoutSide& side : LayoutSides) {
        if (_to.*side.Setting < 0) continue;
        // Every side starts at 0, so they all change together over the same duration. If all
        // settings are negative, the sequence stays empty.
        all.Insert(0, To<float>(
                          target, [&target, &side] { return target.Wishes().*side.Wish.*side.Axis; },
                          [&target, &side](float value) { SetWish(target, side, value); }, _to.*side.Setting, _duration)
                          .With(_ease));
    }
    return all;
}

// Colors --------------------------------------------------------------------------------------------------------------------------------

void TweenColorGraphic::Set(Graphic& target, const Color& value) const { target.SetColor(value); }

Tween TweenColorGraphic::Move(Graphic& target) const { return TintTo(target, _to, _duration); }

void TweenFadeGraphic::Set(Graphic& target, const float& value) const { target.SetAlpha(value); }

Tween TweenFadeGraphic::Move(Graphic& target) const { return FadeTo(target, _to, _duration); }

void TweenFadeCanvasGroup::Set(AlphaGroup& target, const float& value) const { target.SetAlpha(value); }

Tween TweenFadeCanvasGroup::Move(AlphaGroup& target) const { return FadeTo(target, _to, _duration); }

void TweenColorRichText::Set(Label& target, const Color& value) const {
    // Limits a channel to 0 to 1 and rounds it to a 255th: 0.5 becomes 128 / 255, about 0.502.
    auto inSteps = [](float channel) { return std::round(Clamp01(channel) * 255) / 255; };
    target.SetColor({inSteps(value.r), inSteps(value.g), inSteps(value.b), inSteps(value.a)});
}

Tween TweenColorRichText::Move(Label& target) const {
    // Writes through Set, so the colors in between are rounded as well. The callback holds this
    // step as well as the label.
    return To<Color>(target, [&target] { return target.GetColor(); }, [this, &target](Color color) { Set(target, color); }, _to, _duration);
}

void TweenBlink::Set(Blink& target, const Vector2& value) const { target.SetPosition(value); }

Tween TweenBlink::Move(Blink& target) const { return target.DoPosition(_to, _duration); }

// Effects and other clips ---------------------------------------------------------------------------------------------------------------

Tween PlayParticleSystem::Play(const TweenBindCollection& binds) const {
    auto& effect = _target.GetComponent(binds);
    // The delay is the timer's own length, so Arrange isn't used, and the step's duration and ease
    // have no effect. The name lets Kill find a start that is still waiting.
    return After(effect, _delay, [&effect] { effect.Play(); }).On(ClockOf(_ignoreTimeScale)).Named(Id());
}

void PlayParticleSystem::RewindImmediately(const TweenBindCollection& binds) const { _target.GetComponent(binds).Stop(); }

void PlayParticleSystem::Kill(const TweenBindCollection& binds, bool complete) const {
    // This reaches the waiting start and not the effect itself; RewindImmediately is what stops
    // one that plays.
    KillTweens(_target.GetComponent(binds), Id(), complete);
}

Tween TweenPunchScaleTransform::Play(const TweenBindCollection& binds) const {
    Object& target = _target.GetComponent(binds).GetObject();
    // The proportion divides the duration between the two halves: 0.4 s at 0.25 gives 0.1 s to the
    // first scale and 0.3 s to the second. It must lie between 0 and 1, or one half gets a
    // negative time.
    return Sequence(target)
        .Append(ScaleTo(target, _inScale.Get(), _duration * _proportion).With(_inEase))
        .Append(ScaleTo(target, _outScale.Get(), _duration * (1 - _proportion)).With(_outEase))
        .Delayed(_delay)
        .On(ClockOf(_ignoreTimeScale))
        .Named(Id());
}

void TweenPunchScaleTransform::PlayImmediately(const TweenBindCollection& binds) const {
    // The first scale is only passed through, so the end state is the second one.
    _target.GetComponent(binds).GetObject().SetLocalScale(_outScale.Get());
}

void TweenPunchScaleTransform::Kill(const TweenBindCollection& binds, bool complete) const {
    KillTweens(_target.GetComponent(binds).GetObject(), Id(), complete);
}

Tween TweenGroup::Play(const TweenBindCollection& binds) const {
    // The returned tween covers the delay alone. The members start when it ends, and whoever waits
    // for it doesn't wait for them. The callbacks keep a reference to the binds, which must still
    // exist by then.
    Tween wait = IsUseLoop() ? After(binds.Player(), _delay, [this, &binds] { IndependendLoop(binds); }).On(ClockOf(_ignoreTimeScale))
                             : After(binds.Player(), _delay, [this, &binds] { PlayGroup(binds); }).On(TimeKind::Real);
    return wait.Named(GroupId());
}

void TweenGroup::PlayGroup(const TweenBindCollection& binds) const {
    // The members run as separate tweens, each with its own delay, clock and name.
    for (const auto& element : _tweenElements) element->Play(binds);
}

void TweenGroup::IndependendLoop(const TweenBindCollection& binds) const {
    Sequence all(binds.Player());
    // Play runs once per member while the cycle is built, so a jump to its From happens here and
    // is not called again for each round.
    for (const auto& element : _tweenElements) all.Insert(0, element->Play(binds));
    // The pause follows the longest member: members of 0.3 s and 0.5 s with a pause of 0.2 s make
    // a cycle of 0.7 s. The sign of the setting doesn't matter.
    all.Interval(std::abs(_delayLoopCycle)).Looped(_loop, _loopType).On(ClockOf(_ignoreTimeScale)).Named(GroupId());
}

void TweenGroup::PlayImmediately(const TweenBindCollection& binds) const {
    for (const auto& element : _tweenElements) element->PlayImmediately(binds);
    // A loop has no final state to rest in, so it is started here too, at once and without the
    // group's delay.
    if (IsUseLoop()) IndependendLoop(binds);
}

void TweenGroup::RewindImmediately(const TweenBindCollection& binds) const {
    for (const auto& element : _tweenElements) element->RewindImmediately(binds);
}

// The wait and the loop are both registered under the player with this name, so one call finds
// either.
void TweenGroup::Kill(const TweenBindCollection& binds, bool complete) const { KillTweens(binds.Player(), GroupId(), complete); }

std::vector<TweenPath> TweenGroup::Binds() const {
    std::vector<TweenPath> all;
    for (const auto& element : _tweenElements) {
        std::vector<TweenPath> own = element->Binds();
        // A group inside a group adds its members' paths the same way. Repeated paths may stay,
        // since Fill just stores the same component again.
        all.insert(all.end(), own.begin(), own.end());
    }
    return all;
}

// The other controller plays the clip with its own targets; this step only adds its delay.
Tween TweenSequencePlay::Play(const TweenBindCollection& binds) const { return _bind.GetComponent(binds).Play(_clipName).Delayed(_delay); }

void TweenSequencePlay::RewindImmediately(const TweenBindCollection& binds) const {
    _bind.GetComponent(binds).RewindImmediately(_clipName);
}

void TweenSequencePlay::PlayImmediately(const TweenBindCollection& binds) const { _bind.GetComponent(binds).PlayImmediately(_clipName); }

// No clip name is passed, so the call isn't limited to the clip that this step started.
void TweenSequencePlay::Kill(const TweenBindCollection& binds, bool complete) const { _bind.GetComponent(binds).Kill(complete); }

// Only the controller is named here, because the paths inside its clip start from that controller.
std::vector<TweenPath> TweenSequencePlay::Binds() const { return {_bind.Wanted()}; }

Tween TweenSequenceGroupPlay::Play(const TweenBindCollection& binds) const {
    auto& group = _target.GetComponent(binds);
    Sequence all(group);
    float at = 0;
    for (TweenSequenceController* controller : group.Controllers()) {
        // The starts are staggered: with 0.1 s between them, three controllers begin at 0, 0.1 and
        // 0.2 s. An empty group gives an empty sequence.
        all.Insert(at, controller->Play(_clipName));
        at += _delayBetweenElements;
    }
    return all.Delayed(_delay).On(TimeKind::Real); // the same clock as its clips
}

void TweenSequenceGroupPlay::RewindImmediately(const TweenBindCollection& binds) const {
    // All controllers jump at once; the stagger applies to Play alone.
    for (TweenSequenceController* controller : _target.GetComponent(binds).Controllers()) controller->RewindImmediately(_clipName);
}

void TweenSequenceGroupPlay::PlayImmediately(const TweenBindCollection& binds) const {
    for (TweenSequenceController* controller : _target.GetComponent(binds).Controllers()) controller->PlayImmediately(_clipName);
}

std::vector<TweenPath> TweenSequenceGroupPlay::Binds() const { return {_target.Wanted()}; }

} // namespace Vantor
