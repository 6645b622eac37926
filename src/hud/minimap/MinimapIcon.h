#pragma once

#include "core/Core.h"
#include "platform/look/Camera.h"
#include "platform/view/Renderers.h"

#include <memory>

namespace Vantor {

// Marks a place on the minimap. An icon with a circle floats above it at a constant size and fades at the map's rim. A clamped icon stays
// at the rim when its place is off the map.
class MinimapIcon final : public Component {
public:
    void Show() { SetRenderersEnabled(true); }

    void Hide() { SetRenderersEnabled(false); }

    void SetSprite(std::shared_ptr<const Sprite> sprite) { _icon->Shown = std::move(sprite); }

    int IconSortingOrder() const { return _icon->Order; } // not used in this city

    void SetIconSortingOrder(int order) { _icon->Order = order; } // not used in this city

    bool ClampToViewportEdge() const { return _clampToViewportEdge; } // not used in this city

    void SetClampToViewportEdge(bool clamps);
    void SetBouncing(bool isBouncing);

    void OnPrepared() override;
    void OnLateFrame() override;

    static void Describe(Describer<MinimapIcon>& type) {
        using Icon = MinimapIcon;
        type.Fields<&Icon::_iconSize, &Icon::_iconShiftY, &Icon::_icon, &Icon::_clampToViewportEdge, &Icon::_viewportEdgeOffsetScale>();
        type.Optional<&Icon::_circle>();
    }

private:
    void SetRenderersEnabled(bool isEnabled);
    void RideOnCircle(const Camera& camera);
    void ClampToEdge(const Camera& camera, Vector3 player);

    float _iconSize = 0.04f, _iconShiftY = 0; // shares of the map; the size is half the width
    Ref<SpriteRenderer> _icon, _circle;
    bool _clampToViewportEdge = false;
    Curve _viewportEdgeOffsetScale{{{0, 1, -0.25f, -0.25f}, {1, 0.75f, -0.25f, -0.25f}}};
    Vector3 _iconLocalPositionBackup, _iconLocalScaleBackup;
    bool _fading = false, _isBouncing = false;
};

} // namespace Vantor
