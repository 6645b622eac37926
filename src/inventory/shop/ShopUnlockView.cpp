/*
 * Switches a shop between its locked and open look, either at once with SetUnlocked or as a staged
 * scene with UnlockRoutine. In the scene the camera flight is awaited step by step, while the
 * colour change and the swap of decorations run beside it.
 */
#include "inventory/shop/ShopUnlockView.h"

#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "core/utility/NumberExt.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "platform/tweens/Tween.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void ShopUnlockView::SetColor(Color color) {
    static const PropertyId colorId = PropertyOf("_Color");
    for (const auto& renderer : _toChangeMaterial) renderer->Overrides().Set(colorId, color);
}

void ShopUnlockView::SetUnlocked(bool isUnlocked) {
    SetColor(isUnlocked ? _unlockedColor : _lockedColor);
    _lockedState->SetActive(!isUnlocked);
    _unlockStartState->SetActive(isUnlocked);
    if (_unlockEndState) _unlockEndState->SetActive(isUnlocked);
}

// The camera swings to the mirror image of its anchor, across the shop's front.
Routine ShopUnlockView::UnlockRoutine() {
    auto& camera = Services::Get<CameraAnchorService>(); // it also holds the player, and wakes a shop that is far away
    co_await camera.LookGranularRoutine(_unlockCameraPositionAnchor->GetPose());
    UISystem::Get<UIAnnouncerPanel>().ShowShopUnlock(_title);
    // Not awaited, so the swap, the colour change and the camera swing below overlap.
    StartRoutine(StatesUnlockAnimationRoutine(1.3f));
    To<Color>(*this, [this] { return _lockedColor; }, [this](Color color) { SetColor(color); }, _unlockedColor, 1.5f);

    Vector3 pivot = _unlockCameraRotatePivot->Position();
    // The angle of the anchor from the shop's front, wrapped to a half turn either way. With the
    // anchor at 350 and the front at 20 the difference is 330, which becomes -30; turning by +60
    // ends at +30, the mirror image. Unwrapped, it would turn by -660.
    float angle = To180(Yaw(_unlockCameraPositionAnchor->Position() - pivot) - Yaw(GetObject().Forward()));
    co_await Services::Get<CameraMover>().RotateAbout(pivot, -2 * angle, 1.5f, Ease::OutSine);
    co_await Seconds(0.5f);
    co_await camera.ReturnRoutine();
}

Routine ShopUnlockView::StatesUnlockAnimationRoutine(float duration) {
    // The locked look is hidden only after its decorations have shrunk, and the open look is
    // switched on before its own grow.
    co_await ScaleTargetsRoutine(_lockScaleTargetsParent, Scaling::Shrink, duration / 2);
    _lockedState->SetActive(false);
    _unlockStartState->SetActive(true);
    co_await ScaleTargetsRoutine(_unlockScaleTargetsParent, Scaling::Grow, duration / 2);
    if (_unlockEndState) _unlockEndState->SetActive(true);
}

// The starts are spread over the duration.
Routine ShopUnlockView::ScaleTargetsRoutine(Ref<Object> targetsParent, Scaling scaling, float duration) {
    constexpr float SecondsEach = 0.3f;
    auto targets = targetsParent->Children();
    if (targets.empty()) co_return;
    Sequence sequence(*this);
    for (float index = 0; Object * target : targets) {
        // The full size has to be read before the next line sets the scale to zero.
        Vector3 end = scaling == Scaling::Grow ? target->LocalScale() : Vector3();
        if (scaling == Scaling::Grow) target->SetLocalScale({});
        // Four targets over 0.65 s start at 0, 0.16, 0.33 and 0.49 s. The last one ends near 0.79
        // s, so the sequence can outlast the given duration.
        sequence.Insert(index++ * duration / float(targets.size()), ScaleTo(*target, end, SecondsEach));
    }
    co_await sequence;
}

} // namespace Vantor
