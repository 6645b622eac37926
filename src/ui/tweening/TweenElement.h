#pragma once

#include "platform/data/Type.h"
#include "platform/tweens/Tween.h"
#include "ui/tweening/TweenBind.h"

#include <string_view>
#include <vector>

namespace Vantor {

// One step of a clip. It is stateless: its running tweens are found again by their target and the name of the step's class.
class ITweenElement {
public:
    virtual ~ITweenElement() = default;
    virtual Tween Play(const TweenBindCollection& binds) const = 0;
    virtual void RewindImmediately(const TweenBindCollection& binds) const = 0; // jumps to its start
    virtual void PlayImmediately(const TweenBindCollection& binds) const = 0; // jumps to its end
    virtual void Kill(const TweenBindCollection& binds, bool complete) const = 0;
    virtual std::vector<TweenPath> Binds() const = 0;

    std::string_view Id() const { return TypeOf(*this).Name(); }
};

inline TimeKind ClockOf(bool ignoreTimeScale) { return ignoreTimeScale ? TimeKind::Real : TimeKind::Scaled; }

// What most steps have in common.
class TweenElement : public ITweenElement {
public:
    static void Describe(Describer<TweenElement>& type) {
        type.Fields<&TweenElement::_delay, &TweenElement::_duration, &TweenElement::_ease, &TweenElement::_ignoreTimeScale>();
    }

protected:
    Tween Arrange(Tween tween) const { return tween.With(_ease).Delayed(_delay).On(ClockOf(_ignoreTimeScale)).Named(Id()); }

    bool _ignoreTimeScale = true; // so that windows animate while the game is frozen
    float _delay = 0, _duration = 0.1f; // seconds
    Ease _ease = Ease::Linear;
};

enum class TweenFromTo { From = 1, To = 2, Both = 3 };

// Tweens one value of type V on a component. With From it first jumps to `_from`; otherwise it starts at the current value.
template <class Target, class V> class TweenElementValue : public TweenElement {
public:
    static void Describe(Describer<TweenElementValue>& type) {
        type.template Fields<&TweenElementValue::_target, &TweenElementValue::_fromTo, &TweenElementValue::_from, &TweenElementValue::_to>()
            .template Base<TweenElement>();
    }

    Tween Play(const TweenBindCollection& binds) const override {
        Target& target = _target.GetComponent(binds);
        if (IsUseFrom()) Set(target, _from);
        return Arrange(Move(target));
    }

    void RewindImmediately(const TweenBindCollection& binds) const override {
        if (IsUseFrom()) Set(_target.GetComponent(binds), _from);
    }

    void PlayImmediately(const TweenBindCollection& binds) const override { Set(_target.GetComponent(binds), _to); }

    void Kill(const TweenBindCollection& binds, bool complete) const override {
        KillTweens(Moved(_target.GetComponent(binds)), Id(), complete);
    }

    std::vector<TweenPath> Binds() const override { return {_target.Wanted()}; }

protected:
    virtual void Set(Target& target, const V& value) const = 0;
    virtual Tween Move(Target& target) const = 0; // tweens to _to

    virtual const Owner& Moved(Target& target) const { return target; } // the target that its tweens are registered under

    bool IsUseFrom() const { return _fromTo != TweenFromTo::To; }

    TweenBind<Target> _target;
    TweenFromTo _fromTo = TweenFromTo::To;
    V _from{}, _to{};
};

} // namespace Vantor
