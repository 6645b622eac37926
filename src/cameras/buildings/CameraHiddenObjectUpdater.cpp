#include "cameras/buildings/CameraHiddenObjectUpdater.h"

#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "platform/physics/Collider.h"
#include "platform/time/Clock.h"
#include "units/character/Character.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void CameraHiddenObjectUpdater::Update() {
    constexpr int framesApart = 3; // nobody sees it: fading takes three times as long
    if (!_isEnabled || Clock::Frame() % framesApart != 0) return;
    FindBetween();
    for (const Ref<IHiddenObject>& thing : _hidden)
        if (thing && !Contains(_between, thing) && thing.Get() != _tracker.EnteredBuilding()) thing->Show();
    for (const Ref<IHiddenObject>& thing : _between)
        if (!Contains(_hidden, thing)) thing->Hide();
    std::swap(_hidden, _between);
}

// Of the walls that he runs along none is in the way. Trees and parasols are touched at their trunk, and hide more than that.
void CameraHiddenObjectUpdater::FindBetween() {
    _between.clear();
    FindBetween(LayerMasks::Walls, 0.28f);
    FindBetween(LayerMasks::Props, 1);
}

void CameraHiddenObjectUpdater::FindBetween(LayerMask layers, float radius) {
    constexpr size_t most = 100;
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position();
    Vector3 way = _player.HitRoot().Position() - eye;
    Shape line = Shape::Capsule({}, way - Normalize(way) * radius, radius); // what is behind him stays as it is
    std::array<Ref<Collider>, most> buffer;
    for (const Ref<Collider>& collider : Physics::Overlap(line, {eye}, layers, buffer)) {
        auto* thing = collider->Find<IHiddenObject>();
        if (thing && thing != _tracker.EnteredBuilding() && !Contains(_between, thing)) _between.emplace_back(thing);
    }
}

} // namespace Vantor
