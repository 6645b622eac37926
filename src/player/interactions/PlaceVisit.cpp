/*
 * Turns a regularly reported inside flag into a visit, which ends with the first call that reports
 * the player outside.
 */
#include "player/interactions/PlaceVisit.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"

#include <utility>

namespace Vantor {

static bool IsPlayerStanding() {
    constexpr float slow = 0.5f; // m/s
    return Flat(Services::Get<PlayerService>().Player().PhysicsBody()->Velocity()).Length() < slow;
}

bool PlaceVisit::Refresh(bool isInside) {
    constexpr double moment = 1.1; // s: running across a mark takes one
    if (!std::exchange(_isInside, isInside)) _enteredAt = Clock::Time();
    // A visit that has begun lasts while the player moves about inside. Someone who enters at 10 s
    // and keeps running becomes a visitor at about 11.1 s.
    _isVisiting = isInside && (_isVisiting || Clock::Time() - _enteredAt >= moment || IsPlayerStanding());
    return _isVisiting;
}

} // namespace Vantor
