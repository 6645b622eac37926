#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <span>
#include <vector>

namespace Vantor {

// Marks along a way, flat on the ground and evenly spaced.
class SpritePathView final : public Component {
public:
    // The first part of a way, and how much of it lies behind that: from there the marks are counted, so that they stay where they are
    // while the part gets shorter.
    void SetPoints(std::span<const Vector3> points, float culledPathLength);
    void SetColorRgb(Color color);
    void SetAlpha(float alpha);

    float Alpha() const { return _alpha; }

    static void Describe(Describer<SpritePathView>& type) {
        type.Fields<&SpritePathView::_spriteRendererPrefab, &SpritePathView::_alphaCurve, &SpritePathView::_spritesInterval,
            &SpritePathView::_aboveGroundDistance>();
    }

private:
    friend void Check(const SpritePathView& view, Problems& problems);
    void Distribute(std::span<const Vector3> points, float culledPathLength);
    Vector3 AboveGround(Vector3 point) const;
    void Paint();

    const SpriteRenderer* _spriteRendererPrefab = nullptr; // its upper side leads on
    Curve _alphaCurve; // from its begin, 0, to its end, 1
    float _spritesInterval = 1; // m
    float _aboveGroundDistance = 0.1f; // m; 0: as high as the way itself

    std::vector<Vector3> _places;
    std::vector<Ref<SpriteRenderer>> _sprites; // one a place; those behind are off
    Color _color{1, 1, 1, 1};
    float _alpha = 1;
};

void Check(const SpritePathView& view, Problems& problems);

} // namespace Vantor
