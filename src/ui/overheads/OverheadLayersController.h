#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"

#include <string>
#include <vector>

namespace Vantor {

// Shows more of an overhead widget as the player comes nearer: the first layer whose distance the player is within. The widget owns it and
// updates it every frame.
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

    void SetShowTarget(const Object& target) { _showTargetTransform = const_cast<Object&>(target); } // distances are measured to it

    void SetPriorityLayer(int index) { _priorityLayerIndex = index; } // only this layer may show; below 0: any

    int GetActiveLayerIndex() const; // by distance alone; -1: none
    bool Raycast(float height) const; // whether a wall is between the player and the target
    void SwitchState(int layerIndex);

    const std::string& GetLayerId(int layerIndex) const { return _layers.at(size_t(layerIndex)).LayerID; }

    static void Describe(Describer<OverheadLayersController>& type) {
        type.Fields<&OverheadLayersController::_layers, &OverheadLayersController::_raycast>();
    }

private:
    Vector3 PlayerPosition() const;

    std::vector<Layer> _layers;
    std::vector<bool> _takeTouches; // for each layer, while it is shown
    bool _raycast = true; // whether walls hide the layers
    Ref<Object> _showTargetTransform;
    int _activeLayerIndex = -1, _priorityLayerIndex = -1;
};

} // namespace Vantor
