#include "cameras/buildings/CameraHiddenObjectUpdater.h"

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "core/geometry/DDraw.h"
#include "platform/physics/Collider.h"
#include "platform/time/Clock.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"
#include "units/feedback/CharacterOutline.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void CameraHiddenObjectUpdater::Update() {
    UpdateSilhouette();
    if (!_isEnabled) return;
    FindBetween();
    for (const Ref<IHiddenObject>& thing : _hidden)
        if (thing && !Contains(_between, thing) && thing.Get() != _tracker.EnteredBuilding()) thing->Show();
    for (const Ref<IHiddenObject>& thing : _between)
        if (!Contains(_hidden, thing)) thing->Hide();
    std::swap(_hidden, _between);
}

// Cars stay solid, so what they hide of the player shows as a silhouette.
void CameraHiddenObjectUpdater::UpdateSilhouette() {
    constexpr float ToLegs = 0.7f; // metres below the point that shots aim at
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position();
    Vector3 way = _player.HitRoot().Position() - WorldUp * ToLegs - eye;
    bool isOnFoot = !Services::Get<CharacterTransportService>().HasTransport(_player);
    bool isBehindCar = isOnFoot && DDraw::Raycast(eye, way, way.Length(), MaskOf(Layer::Cars), Triggers::Skip);
    auto& silhouette = *_player.Get<CharacterSilhouette>();
    if (isBehindCar)
        silhouette.EnableSilhouette(_config.Silhouette);
    else
        silhouette.DisableSilhouette();
}

// The line ends before its target, so a wall that somebody only runs along or stands in front of stays as it is.
static Vector3 EndBefore(Vector3 target, Vector3 eye, float radius) { return target - Normalize(target - eye) * (2 * radius); }

// Characters who attack the player are kept visible, too.
void CameraHiddenObjectUpdater::FindBeforeAttackers(Vector3 eye) {
    constexpr float reach = 20; // metres; beyond it nobody attacks
    const auto& things = Services::Get<CameraHiddenObjectsService>();
    Vector3 ahead = Services::Get<MainCameraService>().CameraTransform().Forward();
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts()) {
        if (context.IsDeathStarted() || !context.Behaviour->IsAggroed()) continue;
        Vector3 attacker = context.Character->HitRoot().Position();
        if (Distance(attacker, _player.Position()) > reach || Dot(attacker - eye, ahead) < 0) continue;
        things.FindAlong(eye, EndBefore(attacker, eye, _config.CastRadius), _config.CastRadius, _config.CastMask, _between);
    }
}

void CameraHiddenObjectUpdater::FindBetween() {
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position(), player = _player.HitRoot().Position();
    float radius = Services::Get<CharacterTransportService>().HasTransport(_player) ? _config.CastRadiusInCar : _config.CastRadius;
    Vector3 end = EndBefore(player, eye, radius);
    _between.clear();
    const auto& things = Services::Get<CameraHiddenObjectsService>();
    things.FindAlong(eye, end, radius, _config.CastMask, _between);
    things.FindAlong(eye, (eye + end) / 2, _config.CastRadiusAtCamera, _config.CastMask, _between);
    constexpr float beforeLens = 3; // metres: in a film the player may be far away
    things.FindAlong(eye, eye + Normalize(end - eye) * beforeLens, _config.CastRadiusAtLens, MaskOf(Layer::Props), _between);
    FindBeforeAttackers(eye);

    // A camera that swings round the player can pass through a house, which must be gone by then.
    constexpr float swinging = 4, foresight = 0.35f; // m/s, s
    Vector3 fromPlayer = eye - player, swing = (fromPlayer - std::exchange(_fromPlayer, fromPlayer)) / std::max(Clock::Delta(), 1e-3f);
    if (swing.Length() > swinging && swing.Length() < 10 * swinging)
        things.FindAlong(eye + swing * foresight, end, radius, _config.CastMask, _between);
    std::erase(_between, Ref<IHiddenObject>(_tracker.EnteredBuilding()));
}

} // namespace Vantor
