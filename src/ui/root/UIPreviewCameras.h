#pragma once

#include "core/Core.h"
#include "platform/look/Camera.h"
#include "platform/scene/Object.h"

#include <memory>

namespace Vantor {

// How a weapon stands on a workbench and in the inventory.
struct WeaponViewWorkbenchConfig {
    Ref<Object> Pivot; // the point of the model that is put on the anchor; null: its origin
    Vector3 Rotation; // degrees
    float Scale = 1;
};

// A camera that draws into a picture of its own, for a CameraImage in a window.
class UIPreviewCamera : public Component {
public:
    std::shared_ptr<RenderImage> Picture() const { return _camera->Target(); }

    void OnPrepared() override;

    static void Describe(Describer<UIPreviewCamera>& type) { type.Fields<&UIPreviewCamera::_camera, &UIPreviewCamera::_size>(); }

protected:
    Ref<Camera> _camera;

private:
    Vector2 _size{768}; // pixels
};

// Shows a character in a window.
class UICharacterCamera : public UIPreviewCamera {
public:
    Object& RotateContainer() const { return *_rotateContainer; } // the skin's parent, which the window turns

    Ref<Object> Skin;
    void SetCharacterSkin(Object& characterSkin); // destroys the previous skin

    static void Describe(Describer<UICharacterCamera>& type) {
        type.Base<UIPreviewCamera>().Fields<&UICharacterCamera::_rotateContainer>();
    }

private:
    Ref<Object> _rotateContainer;
};

// Renders the player's portrait once, on request.
class UIPortraitCharacterCamera final : public UICharacterCamera {
public:
    void UpdateTexture();

private:
    Routine UpdateTextureRoutine();
};

// Shows a weapon in a window.
class UIWeaponCamera final : public UIPreviewCamera {
public:
    Object& RotateContainer() const { return *_rotateContainer; }

    Object& Anchor() const { return *_anchor; } // the weapon's parent

    void SetWeaponView(Object* weaponView, const WeaponViewWorkbenchConfig& config = {}); // null shows nothing

    static void Describe(Describer<UIWeaponCamera>& type) {
        type.Base<UIPreviewCamera>().Fields<&UIWeaponCamera::_rotateContainer, &UIWeaponCamera::_anchor>();
    }

private:
    Ref<Object> _rotateContainer, _anchor, _weaponView;
};

} // namespace Vantor
