/*
 * Measures the loop once at start, then derives each frame's place from the level clock alone, so
 * no error adds up over time.
 */
#include "playtest/show/ShowWalk.h"

#include "platform/time/Clock.h"

#include <cmath>

namespace Vantor {

void ShowWalk::OnStarted() {
    for (size_t i = 0; i < _points.size(); ++i) _length += Distance(_points[i], _points[(i + 1) % _points.size()]);
}

Vector3 ShowWalk::PlaceAt(float way) const {
    // The added lap keeps places just behind the start positive: on a loop of 20, -1 becomes 19.
    way = std::fmod(way + _length, _length);
    for (size_t i = 0;; i = (i + 1) % _points.size()) {
        Vector3 from = _points[i], to = _points[(i + 1) % _points.size()];
        float length = Distance(from, to);
        // With sides of 5, a way of 12 leaves 7, then 2, which is 40% along the third side. The
        // minimum avoids a division by zero where two points coincide.
        if (way <= length) return Lerp(from, to, way / std::max(length, 0.001f));
        way -= length;
    }
}

void ShowWalk::OnFrame() {
    if (_length <= 0) return;
    constexpr float WheelRadius = 0.35f; // metres
    float way = _start + static_cast<float>(Clock::LevelTime()) * _speed;
    Object& object = GetObject();
    object.SetPosition(PlaceAt(way));
    if (!_keepsTurn) {
        float reach = 0.3f + _speed * 0.25f; // corners are cut, not turned on the spot
        object.SetForward(PlaceAt(way + reach) - PlaceAt(way - reach));
        object.SetPosition((PlaceAt(way + reach) + PlaceAt(way - reach) + PlaceAt(way) * 2) / 4);
    }
    for (const Ref<Object>& wheel : _wheels) wheel->SetLocalRotation(FromEuler({way / WheelRadius * ToDegrees, 0, 0}));
}

} // namespace Vantor
