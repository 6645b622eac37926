/*
 * Gives each preview camera a picture to draw into and swaps the models that stand before it. The
 * portrait camera runs only for a few frames per request, then switches itself and its skin off.
 */
#include "ui/root/UIPreviewCameras.h"

namespace Vantor {

void UIPreviewCamera::OnPrepared() { _camera->SetTarget(std::make_shared<RenderImage>(int(_size.x), int(_size.y))); }

void UICharacterCamera::SetCharacterSkin(Object& characterSkin) {
    if (Skin) Skin->Destroy();
    Skin = characterSkin;
}

void UIPortraitCharacterCamera::UpdateTexture() {
    SetActive(true);
    // Ends an unfinished run, which would otherwise switch the camera and skin off in the middle
    // of this one.
    StopRoutines();
    StartRoutine(UpdateTextureRoutine());
}

// Waits two frames, so that the skin is posed before it is drawn.
Routine UIPortraitCharacterCamera::UpdateTextureRoutine() {
    _camera->SetEnabled(false);
    Skin->SetActive(true);
    co_await Frames(2);
    _camera->SetEnabled(true);
    co_await Frames(2);
    _camera->SetEnabled(false);
    Skin->SetActive(false);
    SetActive(false);
}

void UIWeaponCamera::SetWeaponView(Object* weaponView, const WeaponViewWorkbenchConfig& config) {
    if (_weaponView) _weaponView->Destroy();
    _weaponView = weaponView;
    if (!weaponView) return;
    // A pivot at (0, 1, 0) moves the model to (0, -1, 0), which brings the pivot to the anchor.
    if (config.Pivot) weaponView->SetLocalPosition(-config.Pivot->LocalPosition());
    _anchor->SetRotation(FromEuler(config.Rotation)); // however the last one was turned
    _anchor->SetLocalScale(Vector3(config.Scale));
}

} // namespace Vantor
