#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// A ring on the ground that can be given any radius.
class CircleAreaView final : public Component {
public:
    void SetRadius(float radius) {
        for (size_t i = 0; i < _scaleRoots.size(); ++i) _scaleRoots[i]->SetLocalScale(_localScaleBackups[i] * (radius / _referenceRadius));
    }

    void OnPrepared() override {
        for (const Ref<Object>& root : _scaleRoots) _localScaleBackups.push_back(root->LocalScale());
    }

    static void Describe(Describer<CircleAreaView>& type) {
        type.Fields<&CircleAreaView::_referenceRadius, &CircleAreaView::_scaleRoots>();
    }

private:
    float _referenceRadius = 1; // m, as the template is modelled
    std::vector<Ref<Object>> _scaleRoots;
    std::vector<Vector3> _localScaleBackups;
};

} // namespace Vantor
