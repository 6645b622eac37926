#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

#include <span>
#include <vector>

namespace Vantor {

// Marks along a path, flat on the ground and evenly spaced.
class SpritePathView final : public Component {
public:
    // Takes the shown part of a path and the length cut off after it. The marks are spaced from the path's far end, so they keep their
    // places while the shown part changes.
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

    const SpriteRenderer* _spriteRendererPrefab = nullptr; // its top edge points along the path
    Curve _alphaCurve; // 0 at the first mark, 1 at the last
    float _spritesInterval = 1; // m
    float _aboveGroundDistance = 0.1f; // m; 0: at the height of the path

    std::vector<Vector3> _places;
    std::vector<Ref<SpriteRenderer>> _sprites; // one for each place; the surplus is inactive
    Color _color{1, 1, 1, 1};
    float _alpha = 1;
};

void Check(const SpritePathView& view, Problems& problems);

} // namespace Vantor
