#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"

#include <string>
#include <vector>

namespace Vantor {

// Shows more of a widget the nearer the player comes: of its layers the first one whose distance he has reached. A part of the widget,
// which updates it every frame.
class OverheadLayersController {
public:
    static constexpr float Duration = 0.3f; // seconds of a fade

    struct Layer {
        std::string LayerID;
        Ref<AlphaGroup> CanvasGroup;
        float Distance = 0;
    };

    void Init();
    void Update();

    void SetShowTarget(const Object& target) { _showTargetTransform = const_cast<Object&>(target); } // what the player comes near to

    void SetPriorityLayer(int index) { _priorityLayerIndex = index; } // the only one that may show; below 0: all may

    int GetActiveLayerIndex() const; // by distance alone; -1: none
    bool Raycast(float height) const; // is a wall between the two?
    void SwitchState(int layerIndex);

    const std::string& GetLayerId(int layerIndex) const { return _layers.at(size_t(layerIndex)).LayerID; }

    static void Describe(Describer<OverheadLayersController>& type) {
        type.Fields<&OverheadLayersController::_layers, &OverheadLayersController::_raycast>();
    }

private:
    Vector3 PlayerPosition() const;

    std::vector<Layer> _layers;
    bool _raycast = true; // walls hide them
    Ref<Object> _showTargetTransform;
    int _activeLayerIndex = -1, _priorityLayerIndex = -1;
};

} // namespace Vantor
