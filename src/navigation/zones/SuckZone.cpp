/*
 * Turns raw trigger contacts into events about the player or the player's car, and scales an
 * optional visual as they cross the border. OnPrepared connects the collider, Init finds the
 * player and the resting scale, and contacts then pass through Validate before an event is raised.
 * Until Init has found a player, Validate refuses every collider.
 */
#include "navigation/zones/SuckZone.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "platform/tweens/Tween.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

#include <algorithm>
#include <array>

namespace Vantor {

static constexpr float ZoneScaleTime = 0.5f; // s

void SuckZone::OnPrepared() {
    auto& trigger = GetObject().Get<Collider>();
    // The scales are read when the trigger fires, not when it is subscribed, so Init can still set
    // the resting scale afterwards.
    trigger.TriggerEntered.Subscribe(*this, [this](Collider& other) { OnCrossed(TriggerEntered, other, _scaleUp); });
    trigger.TriggerExited.Subscribe(*this, [this](Collider& other) { OnCrossed(TriggerExited, other, _initialScale); });
    trigger.TriggerStays.Subscribe(*this, [this](Collider& other) {
        if (TriggerStay.HasListeners() && Validate(other)) TriggerStay.Raise(other);
    });
}

void SuckZone::Init() {
    if (auto* player = Services::TryGet<Player>()) _player = *player;
    // Taken before any tween has changed the visual, since leaving the zone and appearing both
    // return to this scale.
    if (_suckZone) _initialScale = _suckZone->LocalScale();
}

bool SuckZone::Validate(const Collider& collider) const {
    if (!_player) return false;
    // While the player has a transport, a car zone is decided by that car alone. Without one, the
    // check falls through to the player on foot, which also needs _forPlayerOnly.
    if (_forPlayerCar) {
        if (Car* car = Services::Get<CharacterTransportService>().TryGetTransport(*_player))
            return collider.GetObject().FindUp<Car>(Inactive::Include) == car;
    }
    return _forPlayerOnly && collider.GetObject().FindUp<Player>(Inactive::Include) == _player.Get();
}

void SuckZone::OnCrossed(Event<Collider&>& event, Collider& other, Vector3 scale) {
    // With no listener for this event, the visual does not react either.
    if (!IsEnabled() || !event.HasListeners() || !Validate(other)) return;
    if (_suckZone) {
        KillTweens(*_suckZone);
        ScaleTo(*_suckZone, scale, ZoneScaleTime);
    }
    event.Raise(other);
}

void SuckZone::Appear(bool instantly) {
    SetEnabled(true);
    if (!_suckZone) return;
    _suckZone->SetActive(true);
    if (instantly) return;
    KillTweens(*_suckZone);
    ScaleTo(*_suckZone, _initialScale, ZoneScaleTime).With(Ease::OutBounce);
}

void SuckZone::Disappear(bool instantly) {
    if (!_suckZone) return;
    if (instantly) return _suckZone->SetActive(false);
    // The visual stays active until the tween completes, or the animation would not be seen.
    ScaleTo(*_suckZone, _initialScale, ZoneScaleTime).With(Ease::OutCirc).OnComplete(*this, [this] { _suckZone->SetActive(false); });
}

bool SuckZone::ShouldStopCar(Car* car) const {
    return car && ShouldStopNow(car->GetPosition(), Normalize(car->Velocity()), Services::Get<TransportService>().CalcBreakLength(*car));
}

// Looks along the direction of travel for this zone's own object among all hits. With a stop
// length of 20 the ray is 23 long, but the zone counts only if it is hit nearer than 19.
bool SuckZone::ShouldStopNow(Vector3 positionFrom, Vector3 direction, float stopLength) const {
    std::array<Hit, 64> buffer;
    auto hits =
        DDraw::RaycastAllNonAlloc(positionFrom, direction, buffer, 1.15f * stopLength, LayerMasks::Obstacles | LayerMasks::Characters);
    return std::ranges::any_of(
        hits, [&](const Hit& hit) { return &hit.What->GetObject() == &GetObject() && hit.Distance < 0.95f * stopLength; });
}

} // namespace Vantor
