#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/Renderers.h"

#include <string>
#include <vector>

namespace Vantor {

// The locked and the open look of a shop, and the animation that unlocks it.
class ShopUnlockView final : public Component {
public:
    void SetUnlocked(bool isUnlocked);
    Routine UnlockRoutine(); // flies the camera there and back, and announces the shop

    static void Describe(Describer<ShopUnlockView>& type) {
        using View = ShopUnlockView;
        type.Fields<&View::_title, &View::_lockedColor, &View::_unlockedColor, &View::_lockScaleTargetsParent,
            &View::_unlockScaleTargetsParent, &View::_lockedState, &View::_unlockStartState, &View::_unlockCameraPositionAnchor,
            &View::_unlockCameraRotatePivot, &View::_toChangeMaterial>();
        type.Optional<&View::_unlockEndState>();
    }

private:
    enum class Scaling { Shrink, Grow };

    void SetColor(Color color);
    Routine StatesUnlockAnimationRoutine(float duration);
    Routine ScaleTargetsRoutine(Ref<Object> targetsParent, Scaling scaling, float duration);

    std::string _title;
    Color _lockedColor, _unlockedColor;
    Ref<Object> _lockScaleTargetsParent, _unlockScaleTargetsParent; // their children are the decorations
    Ref<Object> _lockedState, _unlockStartState, _unlockEndState;
    Ref<Object> _unlockCameraPositionAnchor, _unlockCameraRotatePivot;
    std::vector<Ref<MeshRenderer>> _toChangeMaterial;
};

} // namespace Vantor
