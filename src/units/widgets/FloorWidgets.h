#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// An arrow on the ground that grows along the path of an enemy's dash.
class ArrowFloorWidget final : public Component {
public:
    void Appear();
    void Disappear();
    void Grow(float range, float duration); // m, s
    void Reset();

    static void Describe(Describer<ArrowFloorWidget>&) {}
};

// A warning circle on the ground where an attack will land.
class CircleFloorWidget final : public Component {
public:
    void SetColor(Color color) { _circle->Tint = color; }

    void Show(float time); // s until it has its full size
    void Hide();

    void OnPrepared() override { _fullScale = _circle->GetObject().LocalScale(); }

    static void Describe(Describer<CircleFloorWidget>& type) { type.Fields<&CircleFloorWidget::_circle>(); }

private:
    Ref<SpriteRenderer> _circle;
    Vector3 _fullScale;
};

} // namespace Vantor
