#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/view/Renderers.h"
#include "units/character/Character.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

// The arrow that floats above the player and points at a target, with the distance to it.
class NavigationArrow final : public Component {
public:
    void SetShowed(bool isShowed);
    void SetDistance(float distance);
    void RefreshDistanceTextPosition();

    long ShownMetres() const { return _shownMetres; }

    void OnPrepared() override;

    static void Describe(Describer<NavigationArrow>& type) { type.Fields<&NavigationArrow::_text, &NavigationArrow::_arrowTransform>(); }

private:
    Ref<WorldText> _text;
    Ref<Object> _arrowTransform;
    float _startTextAlpha = 1;
    Vector3 _startScale, _startTextOffset;
    long _shownMetres = -1;
};

// Moves, turns and labels the one arrow of a guidance layer.
class NavigationArrowPresenter final : public Owner {
public:
    NavigationArrowPresenter(Object& root, Character& player) : _root(root), _player(player) {}

    void Present(NavigationType type, Object& target); // replaces the previous arrow
    void Stop();
    void SetActive(bool isActive); // also replays the arrow's entrance

    const Object* Target() const { return _arrow ? _target.Get() : nullptr; }

private:
    Routine PresentRoutine();
    Vector3 CalculatePosition() const;

    Ref<Object> _root, _target;
    Ref<Character> _player;
    OrderedMap<NavigationType, Ref<NavigationArrow>> _arrows; // made on first use
    Ref<NavigationArrow> _arrow; // the one presented
    RoutineHandle _routine;
    bool _isActive = true;
};

} // namespace Vantor
