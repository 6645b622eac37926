#include "playtest/player/Walker.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/input/RawInput.h"
#include "playtest/words/PlayerWords.h"

namespace Vantor {

void Walker::Towards(Vector3 goal) {
    constexpr float passed = 0.25f, stuckAfter = 1.5f, sidestepTime = 0.7f; // m, s, s
    if (!_finger.IsDown() && !Services::Get<RawInput>().CanSteer()) return;
    Vector3 here = ThePlayer().GetObject().Position();
    double now = Clock::Time();
    if (!_finger.IsDown() || Distance(here, _lastPlace) > 0.7f) {
        _lastPlace = here;
        _movedAt = now;
    } else if (now - _movedAt > stuckAfter) {
        _movedAt = _sidestepEnd = now + sidestepTime;
        _sidestepAngle = std::fmod(_sidestepAngle + 137, 360.f); // another way each time
    }

    auto onGround = [](Vector3 point) { return Navigation::Nearest(point, 4).value_or(point); };
    if (Navigation::FindPath(onGround(here), onGround(goal), {}, _corners) == PathStatus::Invalid) _corners.clear();
    auto next = std::ranges::find_if(_corners, [&](Vector3 corner) { return Distance(ToXZ(corner), ToXZ(here)) > passed; });
    bool isAtEnd = next == _corners.end() || Distance(ToXZ(_corners.back()), ToXZ(here)) < 2 * passed;
    Vector2 way = ToXZ((isAtEnd ? goal : *next) - here);
    _finger.Hold(StickTowards(now < _sidestepEnd ? Rotate(way, _sidestepAngle) : way));
}

void Walker::Stand() { _finger.Hold({}); }

} // namespace Vantor
