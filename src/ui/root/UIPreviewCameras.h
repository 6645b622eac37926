#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/Camera.h"

namespace Vantor {

// How a weapon stands on a workbench and in the inventory.
struct WeaponViewWorkbenchConfig {
    Ref<Object> Pivot; // the point of the model that comes to stand there; none: its origin
    Vector3 Rotation; // degrees
    float Scale = 1;
};

// Shows a character in a window.
class UICharacterCamera : public Component {
public:
    Object& RotateContainer() const { return *_rotateContainer; } // the skin stands in it, the window turns it

    Ref<Object> Skin;
    void SetCharacterSkin(Object& characterSkin); // in place of the old one, which goes

    static void Describe(Describer<UICharacterCamera>& type) { type.Fields<&UICharacterCamera::_rotateContainer>(); }

private:
    Ref<Object> _rotateContainer;
};

// Takes a single picture of the player, which then stays.
class UIPortraitCharacterCamera final : public UICharacterCamera {
public:
    void UpdateTexture();

    void OnPrepared() override { _camera->SetEnabled(false); }

    static void Describe(Describer<UIPortraitCharacterCamera>& type) {
        type.Base<UICharacterCamera>().Fields<&UIPortraitCharacterCamera::_camera>();
    }

private:
    Routine UpdateTextureRoutine();

    Ref<Camera> _camera;
};

// Shows a weapon in a window.
class UIWeaponCamera final : public Component {
public:
    Object& RotateContainer() const { return *_rotateContainer; }

    Object& Anchor() const { return *_anchor; } // the weapon hangs in it

    void SetWeaponView(Object* weaponView, const WeaponViewWorkbenchConfig& config = {}); // none: shows nothing

    static void Describe(Describer<UIWeaponCamera>& type) { type.Fields<&UIWeaponCamera::_rotateContainer, &UIWeaponCamera::_anchor>(); }

private:
    Ref<Object> _rotateContainer, _anchor, _weaponView;
};

} // namespace Vantor
