/*
 * Declares the kinds of step that make up a clip; a step turns a target into a tween, or sets it
 * at once. Many derive from TweenElementValue and supply Set for writing a value and Move for
 * building the tween, while the rest write the playing calls themselves. A step holds no scene
 * object: its TweenBind fields name paths, which are looked up in the TweenBindCollection handed
 * to a call. That collection must therefore have been filled with the paths from Binds before a
 * step is played, rewound or killed. The calls are const, so one step can serve many views, each
 * with its own binds.
 */
#pragma once

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Rectangle.h"
#include "platform/view/ParticleEffect.h"
#include "ui/tweening/TweenElement.h"

#include <string>
#include <vector>

namespace Vantor {

// Forward declarations are enough, since the classes below use these types only as template
// arguments and in references.
class Blink;
class TweenSequenceController;
class TweenSequenceGroupController;

// The kinds of step that clips in content files can use.

// Places and sizes ----------------------------------------------------------------------------------------------------------------------

class TweenMoveTransform final : public TweenElementValue<Rectangle, Vector3> { // its local position; not used in this city
public:
    void RewindImmediately(const TweenBindCollection& binds) const override;

private:
    void Set(Rectangle& target, const Vector3& value) const override;
    Tween Move(Rectangle& target) const override;

    // Answers with the object that holds the rectangle, not with the rectangle itself. The scale
    // step does the same, while rotate and shake keep the answer of the base class.
    const Owner& Moved(Rectangle& target) const override { return target.GetObject(); }
};

class TweenScaleTransform final : public TweenElementValue<Rectangle, Vector3> {
    void Set(Rectangle& target, const Vector3& value) const override;
    Tween Move(Rectangle& target) const override;

    const Owner& Moved(Rectangle& target) const override { return target.GetObject(); }
};

// When stopped or replayed, these two kill every tween of their object, also those of other steps.

class TweenRotateTransform final : public TweenElementValue<Rectangle, Vector3> { // degrees; not used in this city
public:
    void Kill(const TweenBindCollection& binds, bool complete) const override;

    // Has to be a member, because it takes pointers to private fields.
    static void Describe(Describer<TweenRotateTransform>& type) {
        // Inside the class the base can be named without its template arguments. Only the field
        // added here is listed; the base describes its own.
        type.Base<TweenElementValue>().Fields<&TweenRotateTransform::_rotateMode>();
    }

private:
    void Set(Rectangle& target, const Vector3& value) const override;
    Tween Move(Rectangle& target) const override;

    Turn _rotateMode = Turn::Shortest;
};

class TweenShakePositionTransform final : public TweenElementValue<Rectangle, Vector3> { // To is the strength; not used in this city
public:
    void PlayImmediately(const TweenBindCollection& binds) const override;
    void Kill(const TweenBindCollection& binds, bool complete) const override;

    static void Describe(Describer<TweenShakePositionTransform>& type) {
        type.Base<TweenElementValue>().Fields<&TweenShakePositionTransform::_vibrato, &TweenShakePositionTransform::_randomness>();
    }

private:
    void Set(Rectangle& target, const Vector3& value) const override;
    Tween Move(Rectangle& target) const override;

    int _vibrato = 10; // swings a second
    float _randomness = 90; // degrees
};

// Tweens to the size of another rectangle, along the chosen axes.
enum class SizeAxis { Horizontal = 1, Vertical = 2, Both = 3 };

// Holds what the two size steps below have in common: the bound pair, the kill, the paths and the
// choice of axes. The source is a Rectangle in both cases, and only the type of the target varies.
template <class Target> class TweenSizeSource : public TweenElement {
public:
    static void Describe(Describer<TweenSizeSource>& type) {
        // The word template is required because the type of the describer depends on Target;
        // without it, the < after Fields would be read as a comparison.
        type.template Fields<&TweenSizeSource::_target, &TweenSizeSource::_to, &TweenSizeSource::_axis>().template Base<TweenElement>();
    }

    // No starting size is kept here, so there is nothing to return to, and a rewind leaves the
    // target at the size it has.
    void RewindImmediately(const TweenBindCollection&) const override {}

    // Names this step's Id as well as the target, unlike the kill of the rotate and shake steps,
    // which reaches the tweens of other steps too.
    void Kill(const TweenBindCollection& binds, bool complete) const override { KillTweens(_target.GetComponent(binds), Id(), complete); }

    // The source is listed along with the target, because it is bound by path in the same way.
    std::vector<TweenPath> Binds() const override { return {_target.Wanted(), _to.Wanted()}; }

protected:
    // Takes each axis from source if its bit is set in _axis, and from otherwise if not. With
    // Vertical (2), a source of (100, 40) and an otherwise of (80, 60) give (80, 40). Both is 3,
    // which has the two bits set, so the values of SizeAxis can't be renumbered freely.
    Vector2 Choose(Vector2 source, Vector2 otherwise) const {
        int axes = int(_axis);
        return {axes & 1 ? source.x : otherwise.x, axes & 2 ? source.y : otherwise.y};
    }

    TweenBind<Target> _target;
    TweenBind<Rectangle> _to;
    SizeAxis _axis = SizeAxis::Both;
};

class TweenRectTransformSizeDeltaSource final : public TweenSizeSource<Rectangle> { // not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void PlayImmediately(const TweenBindCollection& binds) const override;
};

// Here the target is a layout element, while the size is still read from a rectangle.
class TweenLayoutElementPreferredSizeSource final : public TweenSizeSource<LayoutElement> { // not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void PlayImmediately(const TweenBindCollection& binds) const override;
};

// A negative value is left unchanged.
struct LayoutConfig {
    // With these defaults, a config that sets only MinWidth to 120 leaves the other five alone.
    // Zero isn't negative, so it counts as a value to apply.
    float MinWidth = -1, MinHeight = -1, PreferredWidth = -1, PreferredHeight = -1, FlexibleWidth = -1, FlexibleHeight = -1;
};

// Replaces Play and RewindImmediately besides the two hooks; the color and fade steps get by with
// Set and Move alone.
class TweenLayoutElement final : public TweenElementValue<LayoutElement, LayoutConfig> { // not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void RewindImmediately(const TweenBindCollection& binds) const override;

private:
    void Set(LayoutElement& target, const LayoutConfig& value) const override;
    Tween Move(LayoutElement& target) const override;
};

// Colors --------------------------------------------------------------------------------------------------------------------------------

class TweenColorGraphic final : public TweenElementValue<Graphic, Color> {
    // Private here, yet the base class can call it, since access to a virtual function is checked
    // against the type through which it is called.
    void Set(Graphic& target, const Color& value) const override;
    Tween Move(Graphic& target) const override;
};

class TweenFadeGraphic final : public TweenElementValue<Graphic, float> {
    void Set(Graphic& target, const float& value) const override;
    Tween Move(Graphic& target) const override;
};

class TweenFadeCanvasGroup final : public TweenElementValue<AlphaGroup, float> {
    void Set(AlphaGroup& target, const float& value) const override;
    Tween Move(AlphaGroup& target) const override;
};

class TweenColorRichText final : public TweenElementValue<Label, Color> { // rounded to 8 bits a channel; not used in this city
    void Set(Label& target, const Color& value) const override;
    Tween Move(Label& target) const override;
};

class TweenBlink final : public TweenElementValue<Blink, Vector2> { // not used in this city
    // The ease is set after the base has built the tween, so it replaces an ease that the base may
    // have given.
    Tween Play(const TweenBindCollection& binds) const override { return TweenElementValue::Play(binds).With(Ease::Default); }

    void Set(Blink& target, const Vector2& value) const override;
    Tween Move(Blink& target) const override;
};

// Effects and other clips ---------------------------------------------------------------------------------------------------------------

class PlayParticleSystem final : public ITweenElement { // not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void RewindImmediately(const TweenBindCollection& binds) const override;

    // An immediate play starts no effect. The clip kills each step before this call, so that kill
    // is all that happens to the effect then.
    void PlayImmediately(const TweenBindCollection&) const override {}

    void Kill(const TweenBindCollection& binds, bool complete) const override;

    std::vector<TweenPath> Binds() const override { return {_target.Wanted()}; }

    static void Describe(Describer<PlayParticleSystem>& type) {
        type.Fields<&PlayParticleSystem::_target, &PlayParticleSystem::_delay, &PlayParticleSystem::_ignoreTimeScale>();
    }

private:
    TweenBind<ParticleEffect> _target;
    float _delay = 0;
    bool _ignoreTimeScale = true;
};

struct ScaleProperty {
    Vector3 Value{1};
    bool IsUniform = false; // x for all axes

    // With IsUniform, y and z are ignored: (1.2, 1, 1) becomes (1.2, 1.2, 1.2). The default of 1
    // on each axis is the unscaled size.
    Vector3 Get() const { return IsUniform ? Vector3(Value.x) : Value; }
};

class TweenPunchScaleTransform final : public ITweenElement { // out, and back again
public:
    Tween Play(const TweenBindCollection& binds) const override;

    // Both scales come from the step's data and no earlier scale is remembered, so a rewind has
    // nothing to restore.
    void RewindImmediately(const TweenBindCollection&) const override {}

    void PlayImmediately(const TweenBindCollection& binds) const override;
    void Kill(const TweenBindCollection& binds, bool complete) const override;

    std::vector<TweenPath> Binds() const override { return {_target.Wanted()}; }

    static void Describe(Describer<TweenPunchScaleTransform>& type) {
        type.Fields<&TweenPunchScaleTransform::_target, &TweenPunchScaleTransform::_inScale, &TweenPunchScaleTransform::_outScale,
            &TweenPunchScaleTransform::_delay, &TweenPunchScaleTransform::_duration, &TweenPunchScaleTransform::_proportion,
            &TweenPunchScaleTransform::_inEase, &TweenPunchScaleTransform::_outEase, &TweenPunchScaleTransform::_ignoreTimeScale>();
    }

private:
    TweenBind<Rectangle> _target;
    ScaleProperty _inScale, _outScale;
    float _delay = 0, _duration = 0.1f;
    // Of a duration of 0.1, a share of 0.5 gives the first half 0.05, and a share of 0.2 gives it
    // 0.02.
    float _proportion = 0.5f; // the share of the duration for the first half
    Ease _inEase = Ease::InCirc, _outEase = Ease::OutBack;
    bool _ignoreTimeScale = true;
};

// Steps that start together, once or in a loop. Kill only stops its delay or loop; tweens that a single round has started run on.
class TweenGroup final : public ITweenElement {
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void RewindImmediately(const TweenBindCollection& binds) const override;
    void PlayImmediately(const TweenBindCollection& binds) const override;
    void Kill(const TweenBindCollection& binds, bool complete) const override;
    // The controller asks only the elements directly in a clip for their paths, so the path of a
    // nested step gets into the binds only through this list.
    std::vector<TweenPath> Binds() const override;

    static void Describe(Describer<TweenGroup>& type) {
        type.Fields<&TweenGroup::_name, &TweenGroup::_tweenElements, &TweenGroup::_delay, &TweenGroup::_loop, &TweenGroup::_loopType,
            &TweenGroup::_delayLoopCycle, &TweenGroup::_ignoreTimeScale>();
    }

private:
    // A count of 3 and an endless -1 both mean a loop; only 0 plays the group once.
    bool IsUseLoop() const { return _loop != 0; }

    // Built from the name alone: a group named Icons gets TweenGroup_Icons. Two groups with the
    // same name therefore have the same id, so names should differ where their delays or loops
    // must be told apart.
    std::string GroupId() const { return std::string("TweenGroup_").append(_name); }

    void PlayGroup(const TweenBindCollection& binds) const;
    void IndependendLoop(const TweenBindCollection& binds) const;

    std::string _name;
    // A group is an ITweenElement itself, so groups can be nested.
    std::vector<OneOf<ITweenElement>> _tweenElements;
    float _delay = 0, _delayLoopCycle = 0;
    int _loop = 0; // rounds; 0: no loop; negative: endless
    Loop _loopType = Loop::Restart;
    bool _ignoreTimeScale = true;
};

class TweenSequencePlay final : public ITweenElement { // plays a clip of another controller; not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void RewindImmediately(const TweenBindCollection& binds) const override;
    void PlayImmediately(const TweenBindCollection& binds) const override;
    void Kill(const TweenBindCollection& binds, bool complete) const override;
    std::vector<TweenPath> Binds() const override;

    static void Describe(Describer<TweenSequencePlay>& type) {
        type.Fields<&TweenSequencePlay::_bind, &TweenSequencePlay::_clipName, &TweenSequencePlay::_delay>();
    }

private:
    // Only the controller is bound here. It plays its clip with its own binds, not with those
    // passed to this step.
    TweenBind<TweenSequenceController> _bind;
    // The controller looks the name up when it is asked to play, and throws KeyNotFound if it has
    // no such clip.
    std::string _clipName;
    float _delay = 0; // seconds; delays only the tween that ends last
};

class TweenSequenceGroupPlay final : public ITweenElement { // plays one clip on many controllers, one after another; not used in this city
public:
    Tween Play(const TweenBindCollection& binds) const override;
    void RewindImmediately(const TweenBindCollection& binds) const override;
    void PlayImmediately(const TweenBindCollection& binds) const override;

    // A kill passes the controllers by: clips already started on them run on until they end or are
    // killed through their own controller.
    void Kill(const TweenBindCollection&, bool) const override {}

    std::vector<TweenPath> Binds() const override;

    static void Describe(Describer<TweenSequenceGroupPlay>& type) {
        type.Fields<&TweenSequenceGroupPlay::_target, &TweenSequenceGroupPlay::_clipName, &TweenSequenceGroupPlay::_delay,
            &TweenSequenceGroupPlay::_delayBetweenElements>();
    }

private:
    // This is the one path to bind. The controllers below it come from Controllers(), which walks
    // the active children at the moment of the call.
    TweenBind<TweenSequenceGroupController> _target;
    std::string _clipName;
    float _delay = 0, _delayBetweenElements = 0;
};

} // namespace Vantor
