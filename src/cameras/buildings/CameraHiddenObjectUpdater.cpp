/*
 * Collects what blocks the line from the camera to the player's chest and compares it with the
 * previous frame's list. Show and Hide are called only for things that leave or join the list.
 */
#include "cameras/buildings/CameraHiddenObjectUpdater.h"

#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "core/geometry/DDraw.h"
#include "core/utility/Helper.h"
#include "units/character/Character.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

static IHiddenObject* FindBelow(Vector3 chest) {
    constexpr float reach = 1.5f; // metres
    auto ground = DDraw::Raycast(chest, -WorldUp, reach, LayerMasks::Walls, Triggers::Skip);
    return ground ? ground->Find<IHiddenObject>() : nullptr;
}

void CameraHiddenObjectUpdater::Update() {
    // What was hidden when this was disabled stays hidden until a later enabled update.
    if (!_isEnabled) return;
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position(), chest = _player.HitRoot().Position();
    _between.clear();
    Services::Get<CameraHiddenObjectsService>().FindAlong(eye, chest, _config.CastRadius, _config.CastMask, _between);
    std::erase(_between, Ref<IHiddenObject>(_tracker.EnteredBuilding()));
    // The ray for the building underfoot is cast only when there is something it could remove.
    if (!_between.empty()) std::erase(_between, Ref<IHiddenObject>(FindBelow(chest)));
    // The entered building is left out, since Show would make its roof solid again while
    // BuildingVisibilityUpdater keeps it uncovered.
    for (const Ref<IHiddenObject>& thing : _hidden)
        if (thing && !Contains(_between, thing) && thing.Get() != _tracker.EnteredBuilding()) thing->Show();
    for (const Ref<IHiddenObject>& thing : _between)
        if (!Contains(_hidden, thing)) thing->Hide();
    // This frame's list becomes the previous one, and the old storage is reused after the clear.
    std::swap(_hidden, _between);
}

} // namespace Vantor
