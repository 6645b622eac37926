/*
 * Picks one layer of an overhead widget by the player's distance and fades over to it. Init has to
 * run before Update, because SwitchState reads the touch flags that Init saves. Update acts only
 * when the chosen index changes, so a fade in progress is not started again on the next frame.
 */
#include "ui/overheads/OverheadLayersController.h"

#include "core/utility/Layers.h"
#include "platform/tweens/Movement.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void OverheadLayersController::Init() {
    _takeTouches.clear();
    for (const Layer& layer : _layers) {
        // Read before touches are switched off below, so that SwitchState can give them back to
        // the layers that had them.
        _takeTouches.push_back(layer.CanvasGroup->BlocksPointer());
        layer.CanvasGroup->SetAlpha(0);
        layer.CanvasGroup->SetBlocksPointer(false);
    }
}

Vector3 OverheadLayersController::PlayerPosition() const { return UISystem::Get<UIOverheadSystem>().PlayerBodyPosition(); }

int OverheadLayersController::GetActiveLayerIndex() const {
    float distance = Distance(_showTargetTransform->Position(), PlayerPosition());
    // The first match wins, so smaller limits must come first: with limits 3 and 10, a distance of
    // 2 gives layer 0, 5 gives layer 1 and 10 gives none.
    for (int i = 0; i < int(_layers.size()); ++i) {
        bool mayShow = _priorityLayerIndex < 0 || i == _priorityLayerIndex;
        if (mayShow && distance < _layers[size_t(i)].Distance) return i;
    }
    return -1;
}

bool OverheadLayersController::Raycast(float height) const {
    Vector3 from = PlayerPosition() + WorldUp * height, way = _showTargetTransform->Position() + WorldUp * height - from;
    return Physics::CastRay({from, way}, way.Length(), MaskOf(Vantor::Layer::Walls)).has_value();
}

void OverheadLayersController::Update() {
    int index = GetActiveLayerIndex();
    if (index >= 0 && _raycast && Raycast(0.1f)) index = -1;
    if (index == _activeLayerIndex) return;
    _activeLayerIndex = index;
    SwitchState(index);
}

void OverheadLayersController::SwitchState(int layerIndex) {
    for (int i = 0; i < int(_layers.size()); ++i) {
        AlphaGroup& group = *_layers[size_t(i)].CanvasGroup;
        bool isShown = i == layerIndex;
        FadeTo(group, isShown ? 1.0f : 0.0f, Duration).On(TimeKind::Scaled);
        group.SetBlocksPointer(isShown && _takeTouches[size_t(i)]);
    }
}

} // namespace Vantor
