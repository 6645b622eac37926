#include "cameras/buildings/CameraHiddenObjectUpdater.h"

#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "core/utility/Helper.h"
#include "units/character/Character.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void CameraHiddenObjectUpdater::Update() {
    if (!_isEnabled) return;
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position();
    _between.clear();
    Services::Get<CameraHiddenObjectsService>().FindAlong(
        eye, _player.HitRoot().Position(), _config.CastRadius, _config.CastMask, _between);
    std::erase(_between, Ref<IHiddenObject>(_tracker.EnteredBuilding()));
    for (const Ref<IHiddenObject>& thing : _hidden)
        if (thing && !Contains(_between, thing) && thing.Get() != _tracker.EnteredBuilding()) thing->Show();
    for (const Ref<IHiddenObject>& thing : _between)
        if (!Contains(_hidden, thing)) thing->Hide();
    std::swap(_hidden, _between);
}

} // namespace Vantor
