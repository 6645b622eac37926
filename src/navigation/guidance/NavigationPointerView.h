#pragma once

#include "core/Core.h"
#include "platform/view/ParticleEffect.h"

#include <vector>

namespace Vantor {

// Marks a destination in the world: an entry effect, a looping marker and an exit effect.
class NavigationPointerView final : public Component {
public:
    Routine ShowRoutine();
    Routine HideRoutine();
    void SetAreaRadius(float radius); // not used in this city
    void SetPointerYOffset(float yOffset); // raises the marker, in metres; not used in this city

    bool IsShown() const { return _loopFx->IsActiveInTree(); }

    void OnPrepared() override;

    static void Describe(Describer<NavigationPointerView>& type) {
        using View = NavigationPointerView;
        type.Optional<&View::_inFx, &View::_outFx>();
        type.Fields<&View::_loopFx, &View::_pointerItem, &View::_inDuration, &View::_outDuration, &View::_areaScaleRoots>();
    }

private:
    Ref<ParticleEffect> _inFx, _outFx;
    Ref<Object> _loopFx, _pointerItem;
    float _inDuration = 0, _outDuration = 0; // s
    std::vector<Ref<Object>> _areaScaleRoots; // made for a diameter of 1 m
    std::vector<Vector3> _areasScaleBackup;
    bool _isHidden = false;
};

} // namespace Vantor
