#include "navigation/guidance/NavigationArrowPresenter.h"

#include "cameras/scripted/CameraAnchorService.h"
#include "core/services/Services.h"
#include "core/utility/TintFading.h"
#include "navigation/guidance/NavigationAssets.h"
#include "navigation/routes/RoadNavigationPresenter.h"
#include "platform/data/Content.h"
#include "platform/time/Clock.h"
#include "platform/time/Tween.h"
#include "player/movement/ParkourObject.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace Vantor {

void NavigationArrow::OnPrepared() {
    _startTextOffset = _text->GetObject().Position() - _arrowTransform->Position();
    _startScale = _arrowTransform->LocalScale();
    _startTextAlpha = _text->Tint.a;
}

void NavigationArrow::SetShowed(bool isShowed) {
    _isShowed = isShowed;
    KillTweens(*_arrowTransform);
    ScaleTo(*_arrowTransform, isShowed ? _startScale : Vector3(), 0.5f).With(isShowed ? Ease::OutElastic : Ease::Default);
    KillTweens(*_text);
    FadeTo(*_text, isShowed ? _startTextAlpha : 0, 0.6f).Delayed(0.3f);
}

void NavigationArrow::PointOut() {
    constexpr float size = 2.6f, growing = 0.2f, shrinking = 1.2f; // times its own; seconds
    Object& arrow = *_arrowTransform;
    KillTweens(arrow);
    Sequence(arrow)
        .Append(ScaleTo(arrow, _startScale * size, growing).With(Ease::OutBack))
        .Append(ScaleTo(arrow, _isShowed ? _startScale : Vector3(), shrinking).With(Ease::InOutQuad));
}

void NavigationArrow::SetDistance(float distance) {
    long metres = std::lround(distance);
    if (std::exchange(_shownMetres, metres) != metres) _text->Text = std::to_string(metres) + "m";
}

// Far from the camera the text grows, and needs more room above the arrow.
void NavigationArrow::RefreshDistanceTextPosition() {
    Object& text = _text->GetObject();
    text.SetPosition(_arrowTransform->Position() + _startTextOffset * text.LocalScale().x);
}

void NavigationArrow::LeanToward(const Object& camera) {
    constexpr float leastViewAngle = 55; // degrees above the arrow's plane
    Vector3 sight = _arrowTransform->Position() - camera.Position();
    float viewAngle = 90 - Angle(sight, -WorldUp);
    Quaternion heading = LookRotation(Flat(camera.Forward()));
    Quaternion lean = heading * FromEuler({std::min(0.0f, viewAngle - leastViewAngle), 0, 0}) * Inverse(heading);
    _arrowTransform->SetRotation(lean * GetObject().Rotation());
}

NavigationArrowPresenter::NavigationArrowPresenter(Object& root, Character& player, RoadNavigationPresenter& route)
    : _root(root), _player(player), _route(route) {}

void NavigationArrowPresenter::Present(NavigationType type, Object& target) {
    Stop();
    Ref<NavigationArrow>& arrow = _arrows[type];
    if (!arrow) arrow = Clone(*Content::Only<NavigationAssets>().GetVisualData(type).ArrowPrefab, _root.Get());
    _arrow = arrow;
    _target = target;
    SetActive(_isActive);
}

void NavigationArrowPresenter::Stop() {
    _routine.Stop();
    if (_arrow) _arrow->SetActive(false);
    _arrow = nullptr;
}

void NavigationArrowPresenter::SetActive(bool isActive) {
    _isActive = isActive;
    if (!_arrow) return;
    _arrow->SetActive(isActive);
    _routine.Stop();
    _routine = StartRoutine(PresentRoutine());
}

Object& NavigationArrowPresenter::GetBindAnchor() const {
    Car* car = Services::Get<CharacterTransportService>().TryGetTransport(*_player);
    return car ? car->CenterBottomPivot() : _player->GetObject();
}

WayAhead NavigationArrowPresenter::FindWay(Vector3 from) {
    constexpr float sameGoal = 15; // m: the route leads to the middle of all targets
    Vector3 goal = _target->Position();
    if (!IsPlayerInCar()) {
        std::optional<Vector3> down = Ladder::FindWayDown(_player->GetObject().Position(), goal);
        return down ? WayAhead{*down, Flat(goal - from).Length(), false} : _walkedWay.Look(from, goal);
    }
    std::vector<Vector3> route = _route->ShownRoute();
    bool isOurs = !route.empty() && Flat(route.back() - goal).Length() < sameGoal;
    return isOurs ? WayAhead::Along(route, from, goal) : WayAhead::Straight(from, goal);
}

// Above the head, an arrow towards the viewer would point at the player. It goes round to the ground before the feet.
Vector3 NavigationArrowPresenter::AsideOfPlayer(Vector3 way) const {
    constexpr float before = 2.6f, down = 2.2f; // m
    if (IsPlayerInCar()) return {};
    float towardsViewer = Clamp01(-Dot(way, Normalize(Flat(Services::Get<MainCameraService>().CameraTransform().Forward()))));
    return (way * before - WorldUp * down) * towardsViewer;
}

Routine NavigationArrowPresenter::PresentRoutine() {
    constexpr float hiddenWithin = 5, turning = 10; // m; the rate per second at which it turns to a new direction
    constexpr double lookEvery = 0.15; // s: on a slow phone, too, the player must not walk past the point ahead before the next look
    std::optional<bool> wasShown;
    std::optional<Quaternion> heading;
    WayAhead way;
    for (double nextLook = 0; _target; co_await NextFrame()) {
        Vector3 position = GetBindAnchor().PointToWorld({0, 0.5f, 0}), goal = _target->Position();
        if (Clock::Time() >= nextLook) {
            way = FindWay(position);
            nextLook = Clock::Time() + lookEvery;
        }
        Quaternion wanted = LookRotation(Flat((way.IsStraight ? goal : way.Next) - position));
        heading = heading ? Slerp(*heading, wanted, 1 - std::exp(-turning * Clock::Delta())) : wanted;
        _arrow->Goal = goal;
        _arrow->GetObject().SetPose({position + AsideOfPlayer(*heading * Vector3(0, 0, 1)), *heading});
        _arrow->RefreshDistanceTextPosition();
        _arrow->LeanToward(Services::Get<MainCameraService>().CameraTransform());
        float distance = Flat(goal - position).Length();
        _arrow->SetDistance(distance);
        // A wall may stand between. A car at its bay has not arrived before the arrow is gone.
        bool hasArrived = !IsPlayerInCar() && std::max(distance, way.IsStraight ? 0 : way.Length) < hiddenWithin;
        bool isShown = !hasArrived && !Services::Get<CameraAnchorService>().CameraFlying(); // from afar, the distance would hang in the air
        if (std::exchange(wasShown, isShown) != isShown) _arrow->SetShowed(isShown);
    }
    _arrow->SetActive(false); // its target was destroyed
}

} // namespace Vantor
