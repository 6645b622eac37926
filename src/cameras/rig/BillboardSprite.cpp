/*
 * Turns the sprite in the late frame step towards the camera that it is meant for.
 */
#include "cameras/rig/BillboardSprite.h"

#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void BillboardSprite::OnLateFrame() {
    auto* cameras = Services::TryGet<MainCameraService>(); // a level's parts exist before its services
    if (!cameras) return;
    // The minimap's setup is looked up only for sprites that are not for the game view.
    const Object& camera = _forGame ? cameras->CameraTransform() : Services::Get<CameraSceneSetup>().MinimapCamera().GetObject();
    Object& sprite = GetObject();
    // This mode comes first, so it overrides _alignNotLook. A sprite without a parent uses the
    // world's up axis.
    if (_lookAlong)
        sprite.LookAt(camera.Position(), sprite.Parent() ? sprite.Parent()->Forward() : WorldUp);
    else if (_alignNotLook)
        sprite.SetForward(camera.Forward());
    else
        sprite.LookAt(camera.Position());
}

} // namespace Vantor
