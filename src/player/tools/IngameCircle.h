#pragma once

#include "core/Core.h"
#include "core/utility/LayerMasks.h"
#include "platform/data/Type.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// A thin ring around its owner that shows how far a weapon reaches.
class IngameCircle final : public Component {
public:
    void Init(float distance, bool isFlowSurface); // isFlowSurface: the ring follows the ground
    void ShowEnabled();
    void ShowDisabled(); // greyed out

    void Hide() { _meshRenderer->SetEnabled(false); }

    void OnCreated() override { ShowEnabled(); }

    void OnLateFrame() override;

    static void Describe(Describer<IngameCircle>& type) {
        type.Fields<&IngameCircle::_sides, &IngameCircle::_rayCastDistance, &IngameCircle::_yOffset, &IngameCircle::_meshRenderer,
            &IngameCircle::_defaultMaterial, &IngameCircle::_disabledMaterial>();
    }

private:
    void Show(const std::shared_ptr<Material>& material);
    void RefreshDistance();

    float InnerRadius() const { return _distance - 0.075f; }

    int _sides = 40;
    float _rayCastDistance = 50, _yOffset = 0.2f; // m: how far down the ground is looked for, and how high above it the ring lies
    Ref<MeshRenderer> _meshRenderer;
    std::shared_ptr<Material> _defaultMaterial, _disabledMaterial;

    std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
    float _distance = 0;
    bool _isUpdated = false;
};

} // namespace Vantor
