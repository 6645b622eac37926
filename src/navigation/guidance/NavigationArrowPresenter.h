#pragma once

#include "core/Core.h"
#include "navigation/NavigationType.h"
#include "navigation/guidance/WayAhead.h"
#include "platform/base/Tables.h"
#include "platform/view/Renderers.h"

namespace Vantor {

class Character;
class RoadNavigationPresenter;

// The arrow that circles the player, with the distance to its target.
class NavigationArrow final : public Component {
public:
    void SetShowed(bool isShowed);
    void PointOut(); // large for a moment, also while it is hidden
    void SetDistance(float distance);
    void RefreshDistanceTextPosition();
    void LeanToward(const Object& camera); // the arrow is flat: a low camera would see only its edge

    long ShownMetres() const { return _shownMetres; }

    Vector3 Goal; // what it leads to, while it may point around a wall

    void OnPrepared() override;

    static void Describe(Describer<NavigationArrow>& type) { type.Fields<&NavigationArrow::_text, &NavigationArrow::_arrowTransform>(); }

private:
    Ref<WorldText> _text;
    Ref<Object> _arrowTransform;
    float _startTextAlpha = 1;
    Vector3 _startScale, _startTextOffset;
    bool _isShowed = true;
    long _shownMetres = -1;
};

// Moves, turns and labels the one arrow of a guidance layer. It points along the way: around walls on foot, along the route in a car.
class NavigationArrowPresenter final : public Owner {
public:
    NavigationArrowPresenter(Object& root, Character& player, RoadNavigationPresenter& route);

    void Present(NavigationType type, Object& target); // replaces the previous arrow
    void Stop();
    void SetActive(bool isActive); // also replays the arrow's entrance

    void PointOut() {
        if (_arrow) _arrow->PointOut();
    }

    const Object* Target() const { return _arrow ? _target.Get() : nullptr; }

private:
    Routine PresentRoutine();
    Object& GetBindAnchor() const;
    WayAhead FindWay(Vector3 from);
    Vector3 AsideOfPlayer(Vector3 way) const;

    Ref<Object> _root, _target;
    Ref<Character> _player;
    Ref<RoadNavigationPresenter> _route;
    OrderedMap<NavigationType, Ref<NavigationArrow>> _arrows; // made on first use
    Ref<NavigationArrow> _arrow; // the one presented
    WalkedWay _walkedWay;
    RoutineHandle _routine;
    bool _isActive = true;
};

} // namespace Vantor
