/*
 * Keeps an air level from 0 to 1 that falls in SwimState and rises outside it, and passes it on to
 * the status display. Once the air is gone, Drown deals damage at intervals.
 */
#include "player/movement/AirSystem.h"

#include "hud/feedback/StatusBar.h"
#include "player/hub/PlayerService.h"
#include "player/movement/SwimState.h"
#include "units/model/UnitService.h"

namespace Vantor {

void AirSystem::FixedUpdate(float deltaTime) {
    constexpr float full = 0.99f;
    if (_playerService.IsInMovementState<SwimState>()) {
        _airAmount = std::max(0.0f, _airAmount - _config.AirLooseSpeed * deltaTime);
        // The clamp above yields exactly 0, so the comparison is reliable.
        if (_airAmount == 0) Drown(deltaTime);
    } else {
        // Nearly full counts as full: no further progress is reported until the next dive.
        if (_airAmount >= full) return;
        _airAmount = std::min(1.0f, _airAmount + _config.AirGainSpeed * deltaTime);
        _damageTimer = _config.SwimDamageDelay; // the next dive hurts as soon as the air is gone
    }
    _playerService.SetStatusProgress(_airAmount, StatusType::Air);
}

void AirSystem::Drown(float deltaTime) {
    _damageTimer += deltaTime;
    if (_damageTimer <= _config.SwimDamageDelay) return;
    _damageTimer = 0;
    Services::Get<UnitService>().TakeDamage({_player, _player, _config.WaterDamage, DamageType::Instant, WorldUp * -5});
}

} // namespace Vantor
