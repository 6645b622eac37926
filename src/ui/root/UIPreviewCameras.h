#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/Camera.h"

#include <memory>

namespace Vantor {

// How a weapon stands on a workbench and in the inventory.
struct WeaponViewWorkbenchConfig {
    Ref<Object> Pivot; // the point of the model that comes to stand there; none: its origin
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
    Object& RotateContainer() const { return *_rotateContainer; } // the skin stands in it, the window turns it

    Ref<Object> Skin;
    void SetCharacterSkin(Object& characterSkin); // in place of the old one, which goes

    static void Describe(Describer<UICharacterCamera>& type) {
        type.Base<UIPreviewCamera>().Fields<&UICharacterCamera::_rotateContainer>();
    }

private:
    Ref<Object> _rotateContainer;
};

// Takes a single picture of the player, which then stays.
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

    Object& Anchor() const { return *_anchor; } // the weapon hangs in it

    void SetWeaponView(Object* weaponView, const WeaponViewWorkbenchConfig& config = {}); // none: shows nothing

    static void Describe(Describer<UIWeaponCamera>& type) {
        type.Base<UIPreviewCamera>().Fields<&UIWeaponCamera::_rotateContainer, &UIWeaponCamera::_anchor>();
    }

private:
    Ref<Object> _rotateContainer, _anchor, _weaponView;
};

} // namespace Vantor
