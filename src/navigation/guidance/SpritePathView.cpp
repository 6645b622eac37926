/*
 * Lays marks along a path and tints them. SetPoints works out the places, adds sprites until there
 * are enough, poses the used ones and paints them last, because new clones and a changed number of
 * places both alter the tints. Paint indexes the sprites by place, so it relies on SetPoints
 * having made at least as many sprites as places.
 */
#include "navigation/guidance/SpritePathView.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "platform/content/Content.h"

#include <cmath>

namespace Vantor {

void Check(const SpritePathView& view, Problems& problems) {
    // A negative interval would keep the inner loop of Distribute running for ever, and zero turns
    // its fmod into NaN, which yields no marks.
    if (view._spritesInterval <= 0) problems.Add("spritesInterval", "must be more than 0");
}

void SpritePathView::SetPoints(std::span<const Vector3> points, float culledPathLength) {
    Distribute(points, culledPathLength);
    while (_sprites.size() < _places.size()) _sprites.emplace_back(Clone(*_spriteRendererPrefab, &GetObject()));
    for (size_t i = 0; i < _sprites.size(); ++i) {
        Object& sprite = _sprites[i]->GetObject();
        sprite.SetActive(i < _places.size());
        if (i >= _places.size()) continue;
        // The first mark has none before it, so it takes the direction to the second; each later
        // one takes the direction from its predecessor.
        size_t to = std::max<size_t>(i, 1);
        Vector3 ahead = _places.size() > 1 ? _places[to] - _places[to - 1] : Vector3();
        sprite.SetPose({_places[i], LookRotation(ahead) * FromEuler({90, 0, 0})});
    }
    Paint();
}

void SpritePathView::Distribute(std::span<const Vector3> points, float culledPathLength) {
    _places.clear();
    float walked = std::fmod(culledPathLength, _spritesInterval), next = 0; // backwards, from the last mark behind
    for (size_t i = points.size(); i-- > 1;) {
        Vector3 back = points[i - 1] - points[i];
        float length = back.Length();
        // With an interval of 2 and 2.5 m culled, walked starts at 0.5: mark 0 is clamped to the
        // shown end, and the next lies 1.5 m before it.
        for (; next <= walked + length; next += _spritesInterval)
            _places.push_back(AboveGround(points[i] + back * (length > 0 ? Clamp01((next - walked) / length) : 0)));
        walked += length;
    }
    std::ranges::reverse(_places);
}

// Puts a point on the ground. A point under a bridge is lifted onto the bridge.
Vector3 SpritePathView::AboveGround(Vector3 point) const {
    constexpr float margin = 0.1f, sky = 1000; // m
    if (_aboveGroundDistance <= 0) return point;
    std::optional<Hit> hit = DDraw::Raycast(point - WorldUp * margin, WorldUp, sky, LayerMasks::Ground);
    if (!hit) hit = DDraw::Raycast(point + WorldUp * margin, -WorldUp, _aboveGroundDistance + margin, LayerMasks::Ground);
    return hit ? hit->Point + WorldUp * _aboveGroundDistance : point;
}

void SpritePathView::SetColorRgb(Color color) {
    _color = color;
    Paint();
}

void SpritePathView::SetAlpha(float alpha) {
    _alpha = alpha;
    Paint();
}

void SpritePathView::Paint() {
    for (size_t i = 0; i < _places.size(); ++i) {
        float place = _places.size() > 1 ? static_cast<float>(i) / static_cast<float>(_places.size() - 1) : 0;
        _sprites[i]->Tint = _color.WithAlpha(_alphaCurve.At(place) * _alpha);
    }
}

} // namespace Vantor
