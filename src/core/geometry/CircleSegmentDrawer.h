#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// A flat, growing sector on the ground, such as the blast area of a grenade.
class CircleSegmentDrawer final : public Component {
public:
    void Initialize(float angle, int segmentCount) { CreateCircleSegment(1, angle, segmentCount); } // its scale is its radius

    void CreateCircleSegment(float radius, float angle, int segmentCount); // at least two segments; degrees, half to each side

    void LerpToRadius(float radius, float time);
    void SetRadius(float radius); // not used in this city

    float Radius() const { return GetObject().LocalScale().x; }

    void Disable();

    void DisableMaterial(); // not used in this city
    void EnableMaterial(); // not used in this city

    void OnCreated() override;
    void OnFrame() override;

    static void Describe(Describer<CircleSegmentDrawer>&) {}

private:
    Ref<MeshRenderer> _renderer;
    std::shared_ptr<Mesh> _mesh;
    float _finalRadius = 0, _lerpTime = 0, _elapsedTime = 0;
    MaterialList _defaultMaterials;
};

} // namespace Vantor
