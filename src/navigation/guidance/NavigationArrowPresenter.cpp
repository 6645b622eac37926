/*
 * Keeps an arrow at the player, or at the vehicle the player rides in, turned towards a target and
 * labelled with the distance in metres. Present picks the arrow of a guidance type, and SetActive
 * starts the routine that drives it once per frame: pose first, then the text's position and
 * number, then the choice to show or hide it. The routine ends by itself when the target is gone;
 * Stop ends it earlier.
 */
#include "navigation/guidance/NavigationArrowPresenter.h"

#include "core/services/Services.h"
#include "core/utility/TintFading.h"
#include "navigation/guidance/NavigationAssets.h"
#include "platform/content/Content.h"
#include "platform/tweens/Tween.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"

#include <cmath>
#include <optional>
#include <utility>

namespace Vantor {

void NavigationArrow::OnPrepared() {
    // A plain difference of positions: RefreshDistanceTextPosition adds it back unrotated, so the
    // text does not swing round as the arrow turns.
    _startTextOffset = _text->GetObject().Position() - _arrowTransform->Position();
    _startScale = _arrowTransform->LocalScale();
    _startTextAlpha = _text->Tint.a;
}

void NavigationArrow::SetShowed(bool isShowed) {
    // A tween left over from the last switch would pull the scale against the new one.
    KillTweens(*_arrowTransform);
    ScaleTo(*_arrowTransform, isShowed ? _startScale : Vector3(), 0.5f).With(isShowed ? Ease::OutElastic : Ease::Default);
    KillTweens(*_text);
    FadeTo(*_text, isShowed ? _startTextAlpha : 0, 0.6f).Delayed(0.3f);
}

void NavigationArrow::SetDistance(float distance) {
    long metres = std::lround(distance);
    // The text is rebuilt only when the rounded number changes: 12.4 and 11.6 both give "12m". The
    // initial -1 lets a first distance of 0 through.
    if (std::exchange(_shownMetres, metres) != metres) _text->Text = std::to_string(metres) + "m";
}

void NavigationArrow::RefreshDistanceTextPosition() { _text->GetObject().SetPosition(_arrowTransform->Position() + _startTextOffset); }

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

Vector3 NavigationArrowPresenter::CalculatePosition() const {
    const Car* car = Services::Get<CharacterTransportService>().TryGetTransport(*_player);
    return (car ? car->CenterBottomPivot() : _player->GetObject()).PointToWorld({0, 0.5f, 0});
}

Routine NavigationArrowPresenter::PresentRoutine() {
    constexpr float shownFrom = 5; // m
    // An empty optional differs from both true and false, so the first frame calls SetShowed in
    // either case; later frames do so only when the distance crosses 5 m.
    for (std::optional<bool> wasShown; _target; co_await NextFrame()) {
        Vector3 position = CalculatePosition(), way = Flat(_target->Position() - position);
        _arrow->GetObject().SetPose({position, LookRotation(way)});
        _arrow->RefreshDistanceTextPosition();
        _arrow->SetDistance(way.Length());
        bool isShown = way.Length() >= shownFrom;
        if (std::exchange(wasShown, isShown) != isShown) _arrow->SetShowed(isShown);
    }
    _arrow->SetActive(false); // its target was destroyed
}

} // namespace Vantor
