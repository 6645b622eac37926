#pragma once

#include "core/Core.h"
#include "core/geometry/VectorExtensions.h"
#include "platform/view/Renderers.h"

#include <memory>

namespace Vantor {

// The aim line of a sniper rifle, the player's or a bandit's: a mesh one metre long that is stretched along +z.
class SniperLineView final : public Component {
public:
    void ShowWarning() { Show(_warningMaterial); }

    void ShowRedWarning() { Show(_attackMaterial); }

    void Hide() { _lineRenderer->SetActive(false); }

    bool IsRed() const { return _lineRenderer->IsActiveSelf() && Contains(_lineRenderer->Materials(), _attackMaterial); }

    void SetLength(float length) { GetObject().SetLocalScale(SetZ(GetObject().LocalScale(), length)); }

    static void Describe(Describer<SniperLineView>& type) {
        type.Fields<&SniperLineView::_lineRenderer, &SniperLineView::_warningMaterial, &SniperLineView::_attackMaterial>();
    }

private:
    void Show(const std::shared_ptr<Material>& material) {
        if (!Contains(_lineRenderer->Materials(), material)) _lineRenderer->SetMaterial(material);
        _lineRenderer->SetActive(true);
    }

    Ref<MeshRenderer> _lineRenderer;
    std::shared_ptr<Material> _warningMaterial, _attackMaterial;
};

} // namespace Vantor
