#include "cameras/rig/BillboardSprite.h"

#include "cameras/rig/CameraSceneSetup.h"
#include "platform/view/Camera.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>

namespace Vantor {

void BillboardSprite::OnLateFrame() {
    auto* cameras = Services::TryGet<MainCameraService>(); // a level's parts exist before its services
    if (!cameras) return;
    const Object& camera = _forGame ? cameras->CameraTransform() : Services::Get<CameraSceneSetup>().MinimapCamera().GetObject();
    Object& sprite = GetObject();
    if (_lookAlong)
        sprite.LookAt(camera.Position(), sprite.Parent() ? sprite.Parent()->Forward() : WorldUp);
    else if (_alignNotLook)
        sprite.SetForward(camera.Forward());
    else
        sprite.LookAt(camera.Position());
    if (_nearest <= 0 && _farthest <= 0) return;
    float distance = Distance(camera.Position(), sprite.Position()), size = Share;
    if (_nearest > 0) size *= std::min(1.0f, distance / _nearest);
    if (_farthest > 0) size *= std::max(1.0f, distance / _farthest);
    bool isFilm = _forGame && !camera.Get<Camera>().IsEnabled(); // films show no names
    sprite.SetLocalScale(isFilm ? Vector3() : _scale * size);
}

} // namespace Vantor
